using System.Globalization;
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A line of text that the player types while the field is selected.</summary>
public sealed partial class TextField : Control, IPress, IUpdate
{
    private string text = "";
    private int caret;
    private bool isAllChosen;
    private bool isFirstPress;
    private string unfinished = ""; // as the input method had it when it was last shown

    public string Text
    {
        get => text;
        set
        {
            var fitted = MaxLength > 0 ? Begin(value, MaxLength) : value;
            if (text == fitted)
                return;
            text = fitted;
            caret = Begin(text, caret).Length;
            Show();
            Guard.Call(Changed, text, this);
        }
    }

    /// <summary>0: as many as there are.</summary>
    public int MaxLength { get; set; }

    /// <summary>Shows the text, from its left edge.</summary>
    public Text? Label { get; set; }

    /// <summary>A child of the label that stands where the next letter goes.</summary>
    public Node? Cursor { get; set; }

    /// <summary>The whole text is chosen at first: what the player types takes its place. A second press ends that.</summary>
    public bool ChoosesAll { get; set; }

    /// <summary>A child of the label that lies over the chosen text, and over letters that an input method still works on.</summary>
    public Node? Choice { get; set; }

    /// <summary>Shown while the player types.</summary>
    public Node? Frame { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Node? Placeholder { get; set; }

    /// <summary>Who is told of each change. Null clears the list.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Who is told when the player is done: with Enter, or by a press elsewhere.</summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Where the next letter goes, on the screen.</summary>
    internal Rect CaretPlace
    {
        get
        {
            var caret = Cursor.Exists() ? Cursor : Node;
            var corner = caret.ToWorld(caret.Rect.Min);
            return new Rect(corner, caret.ToWorld(caret.Rect.Max) - corner);
        }
    }

    private bool IsSelected => Input.Selected == Node;

    // Takes the press, so that nothing below gets it.
    public void Press(PointerEvent pointer)
    {
        isAllChosen &= isFirstPress;
        isFirstPress = false;
        Show();
    }

    public void Release(PointerEvent pointer) { }

    public override void Select()
    {
        Input.TakeTyped(); // what came before isn't meant for this field
        Input.Field = Reacts ? this : null;
        caret = text.Length;
        isAllChosen = ChoosesAll;
        isFirstPress = true;
        Show();
    }

    public override void Deselect()
    {
        if (Input.Field == this)
        {
            TakeTyped();
            Write(Input.Unfinished); // letters that an input method hasn't finished stay as they are seen
            Input.Field = null;
        }
        Show();
        Guard.Call(Finished, text, this);
    }

    public void Update()
    {
        if (!IsSelected || !Reacts)
            return;
        TakeTyped();
        if (isAllChosen && Input.Unfinished != "")
            Replace(Chosen, 0, "");
        if (unfinished != Input.Unfinished)
            Show();
    }

    protected override void Created() => Show();

    protected override void Disabled()
    {
        if (!IsSelected)
            return;
        Input.Selected = null; // deselecting tells only running behaviours, so this field does the rest itself
        Input.Field = null;
        Show();
    }

    /// <summary>So many letters of a text at most, and only whole signs.</summary>
    private static string Begin(string text, int most)
    {
        var length = 0;
        while (length < text.Length && StringInfo.GetNextTextElementLength(text, length) is var next && length + next <= most)
            length += next;
        return text[..length];
    }

    private void Show()
    {
        var isInUse = IsSelected && Input.Field == this;
        unfinished = isInUse ? Input.Unfinished : "";
        foreach (var part in (Node?[])[Cursor, Frame])
        {
            if (part.Exists())
                part.IsActive = isInUse;
        }
        if (Placeholder.Exists())
            Placeholder.IsActive = text == "" && !isInUse;
        if (Label.Exists())
            ShowText(Label, isInUse);
    }

    /// <summary>While the player types, the part around the cursor is seen of a text that is too long.</summary>
    private void ShowText(Text label, bool isInUse)
    {
        label.Value = text.Insert(caret, unfinished);
        label.IsShortened = !isInUse;
        var end = label.WidthOf(caret + unfinished.Length);
        var (room, width) = (label.Node.Size.X, label.WidthOf(label.Value.Length));
        var hidden = Math.Clamp(Math.Clamp(label.Hidden ?? 0, end - room, end), 0, Math.Max(0, width - room));
        label.Hidden = isInUse ? hidden : null;
        var left = label.Node.Rect.Min.X - hidden;
        if (Cursor.Exists())
            Cursor.Position = new Vector2(left + end, 0);
        if (!Choice.Exists())
            return;
        var (from, to) = isAllChosen ? (0, width) : (label.WidthOf(caret), end);
        Choice.IsActive = isInUse && to > from;
        Choice.Size = Choice.Size with { X = Math.Min(to - from, room) };
        Choice.Position = new Vector2(Math.Max(left + from, label.Node.Rect.Min.X) + Choice.Size.X / 2, 0);
    }
}
