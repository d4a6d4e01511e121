namespace LanternTiles;

/// <summary>A picture, or the frame for one, that can be moved up and down.</summary>
public class ScreenShotView : DragView, IDrag
{
    private bool isDragLocked;
    private float minY = float.NegativeInfinity, maxY = float.PositiveInfinity;

    public void setDragLocked(bool isLocked) => isDragLocked = isLocked;

    /// <summary>How far its lower and its upper edge may go, seen from its parent.</summary>
    public void setLimitY(float min, float max) => (minY, maxY) = (min, max);

    public override void OnDrag(PointerEvent pointer)
    {
        if (isDragLocked)
            return;
        var (y, half) = (Node.Position.Y + pointer.Movement.Y, Node.Size.Y / 2);
        if (y + half > maxY)
            y = maxY - half;
        else if (y - half < minY)
            y = minY + half;
        Node.Position = Node.Position with { Y = y };
    }

    public bool BeginDrag(PointerEvent pointer) => true;
    public void Drag(PointerEvent pointer) => OnDrag(pointer);
    public void EndDrag(PointerEvent pointer) { }
}
