namespace LanternTiles.Engine;

/// <summary>A value between two ends, set by pressing or dragging along its node.</summary>
public sealed class Slider : Control, IPress, IDrag
{
    private float wanted; // as it was given: its ends may be named later

    public float Min { get; set => Change(ref field, value); }
    public float Max { get; set => Change(ref field, value); } = 1;
    public bool IsWhole { get; set => Change(ref field, value); }

    public float Value
    {
        get => Math.Max(Min, Math.Min(Max, IsWhole ? MathF.Round(wanted) : wanted));
        set
        {
            var before = Value;
            wanted = value;
            if (Value == before)
                return;
            Show();
            Guard.Call(Changed, Value, this);
        }
    }

    /// <summary>Who is told of the new value. Null clears the list.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>Stands at the value.</summary>
    public Node? Knob { get; set; }

    /// <summary>Is full up to the value.</summary>
    public Image? Fill { get; set; }

    public void Press(PointerEvent pointer) => Follow(pointer);
    public void Release(PointerEvent pointer) { }
    public bool BeginDrag(PointerEvent pointer) => false;
    public void Drag(PointerEvent pointer) => Follow(pointer);
    public void EndDrag(PointerEvent pointer) { }

    protected override void Created() => Show();

    private void Follow(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left && Reacts)
            Value = Min + (Max - Min) * Math.Clamp((Node.ToLocal(pointer.Position).X - Node.Rect.Min.X) / Node.Size.X, 0, 1);
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        Show();
    }

    private void Show()
    {
        if (Node is null)
            return;
        var part = Max > Min ? (Value - Min) / (Max - Min) : 0;
        if (Knob.Exists())
            Knob.Position = Knob.Position with { X = Node.Rect.Min.X + part * Node.Size.X };
        if (Fill.Exists())
            Fill.FillAmount = part;
    }
}
