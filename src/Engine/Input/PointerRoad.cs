/*
 * Turns presses, releases, moves and wheel turns into calls on behaviours. Input stores the new
 * pointer position first and then calls in here, since the hit tests read Input.Pointer. Nearest
 * climbs from the node hit to one with a running handler, and Tell calls the handlers there
 * through Guard. A press leaves a Hold that fixes its receivers until the release, so moves and
 * the release in between go by that record rather than by what lies under the pointer by then.
 * Hovering and selection are kept apart from the holds, as one node each.
 */
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Brings what the pointer does to the behaviours that handle it.</summary>
internal static class PointerRoad
{
    private const double DoubleClickTime = 0.5;

    /// <summary>A button that is down, and who was told of it.</summary>
    private sealed class Hold
    {
        public required PointerButton Button { get; init; }
        public required Vector2 From { get; init; }
        public double Since { get; } = Time.UnscaledNow;
        public required Node? Hit { get; init; }
        /// <summary>
        /// Set to null, together with Clickable, once a drag has taken the press over, so that the
        /// release does not reach the handler twice.
        /// </summary>
        public Node? Pressed { get; set; }
        public required Node? PressedFirst { get; init; }
        public Node? Clickable { get; set; }
        public Node? Draggable { get; init; }
        public bool IsDragged { get; set; }
    }

    private static readonly List<Hold> holds = [];
    /// <summary>
    /// Outlives its release, because the next press is compared with it to detect a double click.
    /// </summary>
    private static Hold? last;
    private static Node? hovered;
    private static bool isSomewhere; // false before the pointer's first move, as nobody knows where it is

    public static Node? Selected { get; private set; }

    public static void Press(PointerButton button)
    {
        Life.StartNew(); // a dialog that a click in the same frame has opened must be there to take this press
        var hit = Renderer.HitTest(Input.Pointer);
        // Selection changes before the press is told. A hit without a running ISelect at or above
        // it gives null, which clears the selection.
        Select(Nearest<ISelect>(hit));
        var pressed = Nearest<IPress>(hit);
        var hold = new Hold
        {
            Button = button,
            From = Input.Pointer,
            Hit = hit,
            Pressed = pressed,
            PressedFirst = IsDoubleClick(button) ? last!.PressedFirst : pressed,
            Clickable = Nearest<IClick>(hit),
            Draggable = Nearest<IDrag>(hit),
        };
        holds.Add(last = hold);
        Tell<IPress>(hold.Pressed, Event(hold, hit), static (handler, pointer) => handler.Press(pointer));
    }

    public static void Release(PointerButton button)
    {
        if (holds.Find(hold => hold.Button == button) is not { } hold)
            return;
        holds.Remove(hold);
        // Tested before any handler runs, so that what Release changes on the screen does not
        // decide whether this counts as a click.
        var over = Renderer.HitTest(Input.Pointer);
        var pointer = Event(hold, over);
        Tell<IPress>(hold.Pressed, pointer, static (handler, pointer) => handler.Release(pointer));
        if (hold.Clickable is not null && hold.Clickable == Nearest<IClick>(over))
            Tell<IClick>(hold.Clickable, pointer, static (handler, pointer) => handler.Click(pointer));
        if (hold.IsDragged)
            Tell<IDrag>(hold.Draggable, pointer, static (handler, pointer) => handler.EndDrag(pointer));
    }

    /// <summary>The picture has changed under the pointer: what it is over may have come or gone.</summary>
    public static void Look()
    {
        if (!isSomewhere)
            return;
        var over = Renderer.HitTest(Input.Pointer);
        Hover(Nearest<IHover>(over), over);
    }

    public static void Move(Vector2 movement)
    {
        isSomewhere = true;
        var over = Renderer.HitTest(Input.Pointer);
        Hover(Nearest<IHover>(over), over);
        Tell<IMove>(Nearest<IMove>(over), Event(null, over) with { Movement = movement }, static (handler, pointer) => handler.Move(pointer));
        // Walks a copy, as the handlers called on the way may change the list, which would break
        // the loop.
        foreach (var hold in holds.ToArray())
            Drag(hold, Event(hold, over) with { Movement = movement });
    }

    public static void Turn(float notches)
    {
        var over = Renderer.HitTest(Input.Pointer);
        Tell<IWheel>(Nearest<IWheel>(over), Event(null, over) with { Wheel = notches }, static (handler, pointer) => handler.Wheel(pointer));
    }

    public static void Select(Node? node)
    {
        if (node == Selected)
            return;
        var before = Selected;
        // Set before the calls, so that a handler that asks for the selected node gets the new
        // one.
        Selected = node;
        Tell<ISelect>(before, static handler => handler.Deselect());
        Tell<ISelect>(node, static handler => handler.Select());
    }

    public static void Reset()
    {
        holds.Clear();
        last = null;
        hovered = Selected = null;
        isSomewhere = false;
    }

    /// <summary>A press now follows the last one soon enough, and where that was.</summary>
    private static bool IsDoubleClick(PointerButton button) =>
        last?.Button == button && Time.UnscaledNow - last.Since < DoubleClickTime && Vector2.Distance(last.From, Input.Pointer) <= Input.DragDistance;

    private static void Drag(Hold hold, PointerEvent pointer)
    {
        if (!hold.IsDragged)
        {
            // Exactly 10 pixels is still no drag. Beyond this check the distance is above zero, so
            // Normalize below has a direction to work with.
            if (hold.Draggable is null || Vector2.Distance(hold.From, pointer.Position) <= Input.DragDistance)
                return;
            hold.IsDragged = true;
            var isTaken = false;
            // Begins where the distance was reached, so that nothing of a fast first move is lost.
            var begin = pointer with { Position = hold.From + Vector2.Normalize(pointer.Position - hold.From) * Input.DragDistance };
            // Each running handler on the node is asked, even after one has said true. If none
            // takes the press, the drag goes on all the same and a click remains possible.
            Tell<IDrag>(hold.Draggable, handler => isTaken |= handler.BeginDrag(begin));
            if (isTaken)
                GiveUp(hold, pointer);
        }
        // Also reached in the move that begins the drag: pressed at (0, 0) and moved to (30, 0),
        // BeginDrag gets (10, 0) and Drag then gets (30, 0).
        Tell<IDrag>(hold.Draggable, pointer, static (handler, pointer) => handler.Drag(pointer));
    }

    /// <summary>A scroll view has taken the press: the button under it comes up without a click.</summary>
    private static void GiveUp(Hold hold, PointerEvent pointer)
    {
        Tell<IPress>(hold.Pressed, pointer, static (handler, pointer) => handler.Release(pointer));
        hold.Pressed = hold.Clickable = null;
    }

    private static void Hover(Node? node, Node? over)
    {
        if (node == hovered)
            return;
        var before = hovered;
        // Stored before the calls, so that a look from inside Exit or Enter compares with the new
        // node and does not repeat them.
        hovered = node;
        var pointer = Event(null, over);
        Tell<IHover>(before, pointer, static (handler, pointer) => handler.Exit(pointer));
        Tell<IHover>(node, pointer, static (handler, pointer) => handler.Enter(pointer));
    }

    /// <summary>
    /// Without a hold the button reads as Left, the default, so it means nothing in hover, move and
    /// wheel events.
    /// </summary>
    private static PointerEvent Event(Hold? hold, Node? over) =>
        new() { Button = hold?.Button ?? default, Position = Input.Pointer, Pressed = hold?.Hit, PressedFirst = hold?.PressedFirst, Over = over };

    private static Node? Nearest<T>(Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
        {
            foreach (var behaviour in node.Behaviours)
            {
                if (behaviour is T && behaviour.IsRunning)
                    return node;
            }
        }
        return null;
    }

    private static void Tell<T>(Node? node, PointerEvent pointer, Action<T, PointerEvent> call) where T : class =>
        Tell<T>(node, handler => call(handler, pointer));

    private static void Tell<T>(Node? node, Action<T> call) where T : class
    {
        foreach (var behaviour in node?.Behaviours ?? [])
        {
            // Checked right before each call, so a behaviour that an earlier handler has switched
            // off is passed over.
            if (behaviour is T handler && behaviour.IsRunning)
                Guard.Call(call, handler, behaviour);
        }
    }
}
