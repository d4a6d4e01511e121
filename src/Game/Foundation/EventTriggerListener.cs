namespace LanternTiles;

/// <summary>Tells others what the pointer does on a node that has no button. Each callback has one place: a new one replaces the old.</summary>
public class EventTriggerListener : Behaviour, IClick, IPress, IHover
{
    public Action<Node>? onClick, onDown, onUp, onEnter, onExit;
    public Action<PointerEvent>? onPointClicked;

    /// <summary>The listener of a node, added when it has none.</summary>
    public static EventTriggerListener Get(Node node) => node.Get<EventTriggerListener>() ?? node.Add<EventTriggerListener>();

    public void Click(PointerEvent pointer)
    {
        onClick?.Invoke(Node);
        onPointClicked?.Invoke(pointer);
    }

    public void Press(PointerEvent pointer) => onDown?.Invoke(Node);
    public void Release(PointerEvent pointer) => onUp?.Invoke(Node);
    public void Enter(PointerEvent pointer) => onEnter?.Invoke(Node);
    public void Exit(PointerEvent pointer) => onExit?.Invoke(Node);
}
