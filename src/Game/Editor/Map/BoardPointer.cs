namespace LanternTiles;

/// <summary>
/// Tells what the pointer does on a part of the screen in this frame, to be asked in an update. What it does on a panel,
/// a list or a dialog before that part doesn't count.
/// </summary>
public sealed class BoardPointer : Behaviour, IHover, IPress, IWheel, IUpdate
{
    private readonly Dictionary<PointerButton, int> pressed = [], released = []; // the frame in which it was
    private bool isListOpen, isClosingList;

    /// <summary>The pointer is there, and nothing is before it.</summary>
    public bool IsOver { get; private set; }

    private int turned;
    private float notches;

    /// <summary>Notches that the wheel has turned.</summary>
    public float Wheel => turned == Time.Frame ? notches : 0;

    public bool WasPressed(PointerButton button) => pressed.GetValueOrDefault(button) == Time.Frame;

    /// <summary>The button came up here, where it also went down.</summary>
    public bool WasReleased(PointerButton button) => released.GetValueOrDefault(button) == Time.Frame;

    public void Enter(PointerEvent pointer) => IsOver = true;
    public void Exit(PointerEvent pointer) => IsOver = false;

    /// <summary>A press beside an open list only closes it.</summary>
    public void Press(PointerEvent pointer)
    {
        isClosingList = isListOpen;
        if (!isClosingList)
            pressed[pointer.Button] = Time.Frame;
    }

    public void Release(PointerEvent pointer)
    {
        if (!isClosingList && pointer.Over?.IsBelow(Node) == true)
            released[pointer.Button] = Time.Frame;
    }

    void IWheel.Wheel(PointerEvent pointer)
    {
        notches = Wheel + pointer.Wheel;
        turned = Time.Frame;
    }

    public void Update() => isListOpen = Input.Selected?.Get<ChoiceList>()?.Sheet is { IsActive: true };

    protected override void Disabled() => IsOver = false;
}
