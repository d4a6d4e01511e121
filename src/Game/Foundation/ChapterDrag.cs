namespace LanternTiles;

/// <summary>Tells others of drags on its node. It takes nothing over: a scroll view beside it goes on scrolling.</summary>
public class ChapterDrag : Behaviour, IDrag
{
    public event Action<PointerEvent>? EOnBeginDrag, EOnDrag, EOnEndDrag;

    public bool BeginDrag(PointerEvent pointer)
    {
        EOnBeginDrag?.Invoke(pointer);
        return false;
    }

    public void Drag(PointerEvent pointer) => EOnDrag?.Invoke(pointer);
    public void EndDrag(PointerEvent pointer) => EOnEndDrag?.Invoke(pointer);
}

/// <summary>Something that moves along while a <see cref="ZoomScrollView"/> is dragged.</summary>
public abstract class DragView : Behaviour
{
    public virtual void OnBeginDrag(PointerEvent pointer) { }
    public virtual void OnDrag(PointerEvent pointer) { }
    public virtual void OnEndDrag(PointerEvent pointer) { }
}
