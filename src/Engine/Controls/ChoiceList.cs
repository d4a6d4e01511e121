using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Shows what is chosen and, when clicked, the list to choose from.</summary>
public sealed class ChoiceList : Control, IClick
{
    private readonly List<string> options = [];
    private int chosen;
    private float longest; // of the view on the list
    private Vector2 below; // where the list hangs

    public IReadOnlyList<string> Options => options;

    /// <summary>The place of the option. Whoever changes it, the player or the game, the handlers are told.</summary>
    public int Chosen
    {
        get => chosen;
        set
        {
            if (chosen == value)
                return;
            chosen = value;
            Show();
            Guard.Call(Changed, value, this);
        }
    }

    /// <summary>Who is told of the new choice. Null clears the list.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Shows what is chosen.</summary>
    public Text? Label { get; set; }

    /// <summary>Everything that is seen only while the list is open. It is no higher than the options need.</summary>
    public Node? Sheet { get; set; }

    public bool IsOpen => Sheet.Exists() && Sheet.IsActive;

    /// <summary>Copied for each option. Its text shows the option, a node "now" marks the chosen one.</summary>
    public ChoiceRow? Row { get; set; }

    public void Add(params IEnumerable<string> more)
    {
        options.AddRange(more);
        Show();
    }

    public void Clear()
    {
        options.Clear();
        chosen = 0;
        Show();
    }

    public void Click(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left && Reacts && Sheet.Exists())
            Open(!Sheet.IsActive);
    }

    public override void Deselect() => Open(false);

    internal void Choose(int option)
    {
        Open(false);
        Chosen = option;
    }

    protected override void Created()
    {
        Show();
        below = Sheet?.Position ?? default;
        longest = Row?.Node.GetAbove<ScrollView>()?.Node.Size.Y ?? 0;
        Open(false);
    }

    private void Show()
    {
        if (Label.Exists())
            Label.Value = chosen >= 0 && chosen < options.Count ? options[chosen] : "";
    }

    private void Open(bool isOpen)
    {
        if (!Sheet.Exists() || !Row.Exists())
            return;
        Sheet.IsActive = isOpen;
        Row.Node.IsActive = false;
        var list = Row.Node.Parent!;
        foreach (var row in list.Children)
        {
            if (row != Row.Node)
                row.Destroy();
        }
        if (!isOpen)
            return;
        for (var i = 0; i < options.Count; i++)
            Row.Node.Copy(list).Get<ChoiceRow>()!.Show(this, i);
        if (list.GetAbove<ScrollView>() is { } view)
            Fit(view, list);
        Sheet.Position = below;
        if (Sheet.ToWorld(Sheet.Rect.Min).Y < 0) // no room below the field: the list stands above it
            Sheet.Position = below with { Y = Sheet.Size.Y - below.Y };
    }

    /// <summary>The sheet is no higher than the options need, and shows the chosen one.</summary>
    private void Fit(ScrollView view, Node list)
    {
        var edge = Sheet!.Size.Y - view.Node.Size.Y;
        view.Node.Size = view.Node.Size with { Y = Math.Min(longest, list.Size.Y) };
        Sheet.Size = Sheet.Size with { Y = view.Node.Size.Y + edge };
        view.NormalisedPosition = new Vector2(0, 1 - chosen / Math.Max(1f, options.Count - 1));
    }
}

/// <summary>One option of an open <see cref="ChoiceList"/>.</summary>
public sealed class ChoiceRow : Behaviour, IClick
{
    private ChoiceList? list;
    private int option;

    public void Click(PointerEvent pointer) => list?.Choose(option);

    internal void Show(ChoiceList owner, int place)
    {
        list = owner;
        option = place;
        Node.GetBelow<Text>()!.Value = owner.Options[place];
        if (Node.Find("now") is { } mark)
            mark.IsActive = place == owner.Chosen;
    }
}
