using System.Globalization;
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A line of text that the player types while the field is selected.</summary>
public sealed class TextField : Control, IPress, IUpdate
{
    private string text = "";
    private int caret;
    private bool isAllChosen;
    private bool isFirstPress;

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

    /// <summary>A child of the label that lies over the chosen text.</summary>
    public Node? Choice { get; set; }

    /// <summary>Shown while the player types.</summary>
    public Node? Frame { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Node? Placeholder { get; set; }

    /// <summary>Who is told of each change. Null clears the list.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Who is told when the player is done: with Enter, or by a press elsewhere.</summary>
    public Action<string>? Finished { get; set; }

    private bool IsSelected => Input.Selected == Node;

    private int Chosen => isAllChosen ? text.Length : 0;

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
        Input.IsTyping = Reacts;
        caret = text.Length;
        isAllChosen = ChoosesAll;
        isFirstPress = true;
        Show();
    }

    public override void Deselect()
    {
        Input.IsTyping = false;
        Show();
        Guard.Call(Finished, text, this);
    }

    public void Update()
    {
        if (!IsSelected || !Reacts)
            return;
        if (Input.Typed != "")
            Replace(Chosen, 0, string.Concat(Input.Typed.Where(sign => !char.IsControl(sign)))); // pasted text may have several lines
        if (Input.WasPressed(Key.Backspace))
            Replace(Math.Max(Chosen, caret - SignBefore), 0, "");
        if (Input.WasPressed(Key.Delete))
            Replace(Chosen, SignAfter - caret, "");
        MoveCaret();
        if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.KeypadEnter))
            Input.Selected = null;
    }

    protected override void Created() => Show();

    protected override void Disabled()
    {
        if (!IsSelected)
            return;
        Input.Selected = null; // tells only what runs, so not this
        Input.IsTyping = false;
        Show();
    }

    /// <summary>The ends of the signs beside the caret. An emoji is one sign, though it counts as several letters.</summary>
    private int SignBefore => StringInfo.ParseCombiningCharacters(text).LastOrDefault(start => start < caret);
    private int SignAfter => caret + StringInfo.GetNextTextElementLength(text, caret);

    /// <summary>So many letters of a text at most, and only whole signs.</summary>
    private static string Begin(string text, int most)
    {
        var length = 0;
        while (length < text.Length && StringInfo.GetNextTextElementLength(text, length) is var next && length + next <= most)
            length += next;
        return text[..length];
    }

    private void MoveCaret()
    {
        int? place = null;
        if (Input.WasPressed(Key.Left))
            place = SignBefore;
        if (Input.WasPressed(Key.Right))
            place = SignAfter;
        if (Input.WasPressed(Key.Home))
            place = 0;
        if (Input.WasPressed(Key.End))
            place = text.Length;
        if (place is null)
            return;
        caret = Math.Clamp(place.Value, 0, text.Length);
        isAllChosen = false;
        Show();
    }

    /// <summary>Puts something in the place of the letters around the caret, as far as there is room.</summary>
    private void Replace(int before, int after, string with)
    {
        var start = Math.Max(0, caret - before);
        var end = Math.Min(text.Length, caret + after);
        if (MaxLength > 0)
            with = Begin(with, MaxLength - text.Length + end - start);
        var changed = text[..start] + with + text[end..];
        caret = start + with.Length;
        isAllChosen = false;
        Text = changed;
    }

    private void Show()
    {
        var isInUse = IsSelected && Input.IsTyping;
        foreach (var part in (Node?[])[Cursor, Frame])
        {
            if (part.Exists())
                part.IsActive = isInUse;
        }
        if (Placeholder.Exists())
            Placeholder.IsActive = text == "" && !isInUse;
        if (!Label.Exists())
            return;
        Label.Value = text;
        if (Choice.Exists())
            ShowChoice(Choice, isInUse && isAllChosen ? Label.WidthOf(text.Length) : 0);
        if (Cursor.Exists() && isInUse)
            Cursor.Position = new Vector2(Label.Node.Rect.Min.X + Label.WidthOf(caret), 0);
    }

    private void ShowChoice(Node choice, float width)
    {
        choice.IsActive = width > 0;
        choice.Size = choice.Size with { X = width };
        choice.Position = new Vector2(Label!.Node.Rect.Min.X + width / 2, 0);
    }
}
