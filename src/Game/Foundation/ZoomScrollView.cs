/*
 * Turns the wheel into steps of scale and passes drags on to other views. With zooming on, Wheel
 * goes through ZoomBy to Zoom, which ends in ReLocate because a new scale changes how far the
 * content may lie from the middle. ReLocate and MoveTo both get their place from wrapPosition.
 * Drags reach the registered views before the scroll view's own handling.
 */
using System.Numerics;

namespace LanternTiles;

/// <summary>A scroll view whose wheel makes the content larger and smaller. The content stands on its middle.</summary>
public class ZoomScrollView : ScrollView
{
    public const float DEFAULT_ZOOM_MIN = 0.1f, DEFAULT_ZOOM_MAX = 16;
    private const float ACCEAPT_DIFF = 0.001f;
    private const float ZoomOfNotch = 0.1f;

    private readonly List<DragView> dragDelegates = [];

    public bool IsSupportZoom;
    public float ZoomMin = DEFAULT_ZOOM_MIN, ZoomMax = DEFAULT_ZOOM_MAX, ZoomRate = 1;

    public event Action<PointerEvent>? EOnDrag;

    public float CurrentScale => Content?.Scale.X ?? 1;
    public bool IsMaxScale => CurrentScale >= ZoomMax - ACCEAPT_DIFF;
    public bool IsMinScale => CurrentScale <= ZoomMin + ACCEAPT_DIFF;

    public void Zoom(float scale)
    {
        if (!IsSupportZoom || !Content.Exists())
            return;
        Content.Scale = new Vector2(Math.Clamp(scale, ZoomMin, ZoomMax));
        ReLocate();
    }

    public void ZoomBy(float delta)
    {
        // A step beyond a limit already reached, within ACCEAPT_DIFF, is dropped; a step back from
        // it still passes.
        if (delta < 0 && !IsMinScale || delta > 0 && !IsMaxScale)
            Zoom(CurrentScale + delta);
    }

    /// <summary>Brings a clamped content back over the view.</summary>
    public void ReLocate()
    {
        if (Content.Exists())
            Content.Position = wrapPosition(Content.Position);
    }

    public void MoveTo(Vector2 localPosition, float dur)
    {
        StopMovement();
        if (Content.Exists())
            Play(Content.MoveTo(wrapPosition(localPosition), dur));
    }

    /// <summary>Also tells a view of the drags here, as long as it exists.</summary>
    public void addDragDelegateObject(DragView view) => dragDelegates.Add(view);

    private Vector2 wrapPosition(Vector2 place)
    {
        if (Limit != ScrollLimit.Clamped)
            return place;
        // Half of what overhangs the view, per axis: content 1000 wide at scale 2 in a view of 800
        // may move 600 either way. Content smaller than the view gives a negative number, raised
        // to 0, which holds it in the middle.
        var room = Vector2.Max((CurrentScale * Content!.Size - Node.Size) / 2, Vector2.Zero);
        return Vector2.Clamp(place, -room, room);
    }

    public override void Wheel(PointerEvent pointer)
    {
        if (IsSupportZoom)
            ZoomBy(pointer.Wheel * ZoomOfNotch * ZoomRate);
        else
            base.Wheel(pointer);
    }

    public override bool BeginDrag(PointerEvent pointer)
    {
        Tell(view => view.OnBeginDrag(pointer));
        return base.BeginDrag(pointer);
    }

    public override void Drag(PointerEvent pointer)
    {
        Tell(view => view.OnDrag(pointer));
        EOnDrag?.Invoke(pointer);
        base.Drag(pointer);
    }

    public override void EndDrag(PointerEvent pointer)
    {
        Tell(view => view.OnEndDrag(pointer));
        base.EndDrag(pointer);
    }

    private void Tell(Action<DragView> call)
    {
        dragDelegates.RemoveAll(static view => !view.Exists());
        // Goes through a copy, so a view may register another one during its call without breaking
        // the loop.
        foreach (var view in dragDelegates.ToArray())
            call(view);
    }
}
