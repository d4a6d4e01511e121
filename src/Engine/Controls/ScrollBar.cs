using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Shows which part of a scroll view is to be seen, from top to bottom, and moves it. Not seen itself when all is.</summary>
// Not a Control: a press would select it, and that closes a list that stands open, also the one that this bar scrolls.
public sealed class ScrollBar : Behaviour, IPress, IClick, IDrag, ILateUpdate
{
    private const float ShortestThumb = 48;

    public ScrollView? View { get; set; }

    /// <summary>A child that runs along the bar.</summary>
    public Node? Thumb { get; set; }

    public void Press(PointerEvent pointer) => Follow(pointer);
    public void Release(PointerEvent pointer) { }
    public void Click(PointerEvent pointer) { } // takes the click, which would otherwise reach the list above in the tree and close it
    public bool BeginDrag(PointerEvent pointer) => false;
    public void Drag(PointerEvent pointer) => Follow(pointer);
    public void EndDrag(PointerEvent pointer) { }

    public void LateUpdate()
    {
        if (!View.Exists() || !View.Content.Exists() || !Thumb.Exists())
            return;
        var shown = View.Node.Size.Y / Math.Max(1, View.Content.Size.Y * View.Content.Scale.Y);
        Node.Alpha = shown < 1 ? 1 : 0;
        Thumb.Size = Thumb.Size with { Y = Math.Max(ShortestThumb, Node.Size.Y * shown) };
        var way = Node.Size.Y - Thumb.Size.Y;
        var place = Math.Clamp(View.NormalisedPosition.Y, 0, 1);
        Thumb.Position = new Vector2(Thumb.Position.X, Node.Rect.Min.Y + place * way + Thumb.Pivot.Y * Thumb.Size.Y);
    }

    private void Follow(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !Node.IsInteractableInTree || !View.Exists() || !Thumb.Exists())
            return;
        var way = Node.Size.Y - Thumb.Size.Y;
        var place = Node.ToLocal(pointer.Position).Y - Node.Rect.Min.Y - Thumb.Size.Y / 2;
        if (way > 0)
            View.NormalisedPosition = View.NormalisedPosition with { Y = Math.Clamp(place / way, 0, 1) };
    }
}
