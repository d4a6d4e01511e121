using System.Globalization;
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A line of text that the player types while the field is selected.</summary>
public sealed class TextField : Control, IPress, IUpdate
{
    private string text = "";
    private int caret;

    public string Text
    {
        get => text;
        set
        {
            var fitted = MaxLength > 0 ? Begin(value, MaxLength) : value;
            if (text == fitted)
                return;
            text = fitted;
            caret = Math.Min(caret, text.Length);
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

    /// <summary>Shown while the player types.</summary>
    public Node? Frame { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Node? Placeholder { get; set; }

    /// <summary>Who is told of each change. Null clears the list.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Who is told when the player is done: with Enter, or by a press elsewhere.</summary>
    public Action<string>? Finished { get; set; }

    private bool IsSelected => Input.Selected == Node;

    // Takes the press, so that nothing below gets it.
    public void Press(PointerEvent pointer) { }
    public void Release(PointerEvent pointer) { }

    public override void Select()
    {
        Input.IsTyping = Reacts;
        caret = text.Length;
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
            Replace(0, 0, string.Concat(Input.Typed.Where(sign => !char.IsControl(sign)))); // pasted text may have several lines
        if (Input.WasPressed(Key.Backspace))
            Replace(caret - SignBefore, 0, "");
        if (Input.WasPressed(Key.Delete))
            Replace(0, SignAfter - caret, "");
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
        var place = caret;
        if (Input.WasPressed(Key.Left))
            place = SignBefore;
        if (Input.WasPressed(Key.Right))
            place = SignAfter;
        if (Input.WasPressed(Key.Home))
            place = 0;
        if (Input.WasPressed(Key.End))
            place = text.Length;
        if (place == caret)
            return;
        caret = Math.Clamp(place, 0, text.Length);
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
        if (Cursor.Exists() && isInUse)
            Cursor.Position = new Vector2(Label.Node.Rect.Min.X + Label.WidthOf(caret), 0);
    }
}
