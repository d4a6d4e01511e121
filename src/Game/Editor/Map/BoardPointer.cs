using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Tells what the pointer does on a part of the screen in this frame, to be asked in an update. What it does on a panel,
/// a list or a dialog before that part doesn't count.
/// </summary>
public sealed class BoardPointer : Behaviour, IHover, IPress, IWheel, IUpdate
{
    /// <summary>A button went down, or came up where it also went down. The pointer may be elsewhere by now.</summary>
    public readonly record struct Stroke(PointerButton Button, bool IsDown, Vector2 Place);

    private readonly List<Stroke> strokes = [];
    private int struck;
    private bool isListOpen, isForAnother;

    /// <summary>The pointer is there, and nothing is before it.</summary>
    public bool IsOver { get; private set; }

    private int turned;
    private float notches;

    /// <summary>Notches that the wheel has turned.</summary>
    public float Wheel => turned == Time.Frame ? notches : 0;

    /// <summary>All of this frame: quick clicks come several at a time.</summary>
    public IReadOnlyList<Stroke> Strokes => struck == Time.Frame ? strokes : [];

    public void Enter(PointerEvent pointer) => IsOver = true;
    public void Exit(PointerEvent pointer) => IsOver = false;

    /// <summary>A press beside an open list only closes it. The second half of a double click is meant for what was there before.</summary>
    public void Press(PointerEvent pointer)
    {
        isForAnother = isListOpen || pointer.PressedFirst != Node;
        if (!isForAnother)
            Note(pointer, isDown: true);
    }

    public void Release(PointerEvent pointer)
    {
        if (!isForAnother && pointer.Over?.IsBelow(Node) == true)
            Note(pointer, isDown: false);
    }

    private void Note(PointerEvent pointer, bool isDown)
    {
        if (struck != Time.Frame)
            strokes.Clear();
        struck = Time.Frame;
        strokes.Add(new(pointer.Button, isDown, pointer.Position));
    }

    void IWheel.Wheel(PointerEvent pointer)
    {
        notches = Wheel + pointer.Wheel;
        turned = Time.Frame;
    }

    public void Update() => isListOpen = Input.Selected?.Get<ChoiceList>()?.Sheet is { IsActive: true };

    protected override void Disabled() => IsOver = false;
}
