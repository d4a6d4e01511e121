namespace LanternTiles.Engine;

/// <summary>A line of text that the player types while the field is selected.</summary>
public sealed class TextField : Control, IPress, IUpdate
{
    private string text = "";

    public string Text
    {
        get => text;
        set
        {
            if (text == value)
                return;
            text = value;
            Tell(Changed, value);
        }
    }

    /// <summary>0: as many as there are.</summary>
    public int MaxLength { get; set; }

    /// <summary>Who is told of each change. Null clears the list.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Who is told when the player is done: with Enter, or by a press elsewhere.</summary>
    public Action<string>? Finished { get; set; }

    public void Press(PointerEvent pointer) { }
    public void Release(PointerEvent pointer) { }

    public override void Select() => Input.IsTyping = Reacts;

    public override void Deselect()
    {
        Input.IsTyping = false;
        Tell(Finished, text);
    }

    // TODO: caret, label and placeholder
    public void Update()
    {
        if (Input.Selected != Node)
            return;
        var typed = text + Input.Typed;
        if (Input.WasPressed(Key.Backspace) && typed.Length > 0)
            typed = typed[..^1];
        Text = MaxLength > 0 && typed.Length > MaxLength ? typed[..MaxLength] : typed;
        if (Input.WasPressed(Key.Enter))
            Input.Selected = null;
    }
}
