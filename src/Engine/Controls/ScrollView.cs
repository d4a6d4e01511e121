using System.Numerics;

namespace LanternTiles.Engine;

public enum ScrollLimit
{
    /// <summary>The content goes anywhere.</summary>
    None,
    /// <summary>It can be pulled past its end and springs back.</summary>
    Elastic,
    Clamped,
}

/// <summary>Moves its content, a child, under the pointer and by the wheel. The node's rectangle is the view.</summary>
public class ScrollView : Behaviour, IDrag, IWheel, ILateUpdate
{
    private const float KeptPerSecond = 0.135f; // of the speed, while it rolls out
    private const float SlowestSpeed = 1;
    private const float SpringRate = 12;
    private const float WheelRate = 18;

    private Vector2 grip; // from the pointer to the content
    private Vector2 pulled; // where the content would be without the spring
    private Vector2 wheelWay; // still to go
    private Vector2 lastPosition;
    private Vector2 lastHidden;

    public Node? Content { get; set; }
    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; } = true;
    public ScrollLimit Limit { get; set; } = ScrollLimit.Elastic;

    /// <summary>Design pixels for one notch of the wheel.</summary>
    public float WheelStep { get; set; } = 100;

    /// <summary>Design pixels a second.</summary>
    public Vector2 Speed { get; set; }

    public bool IsDragged { get; private set; }

    /// <summary>Who is told that the content has moved, with the normalised position. Null clears the list.</summary>
    public Action<Vector2>? Moved { get; set; }

    /// <summary>(0,0) shows the lower left end of the content, (1,1) the upper right one.</summary>
    public Vector2 NormalisedPosition
    {
        get
        {
            var (place, hidden) = (Node.Rect.Min - ContentRect.Min, Hidden);
            return new Vector2(hidden.X > 0 ? place.X / hidden.X : 0, hidden.Y > 0 ? place.Y / hidden.Y : 0);
        }
        set
        {
            StopMovement();
            MoveContent(Node.Rect.Min - value * Hidden - ContentRect.Min);
        }
    }

    public void StopMovement()
    {
        Speed = wheelWay = Vector2.Zero;
        StopTween();
    }

    public virtual bool BeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !Content.Exists())
            return false;
        StopMovement();
        IsDragged = true;
        pulled = Content.Position;
        grip = pulled - Node.ToLocal(pointer.Position);
        return true;
    }

    public virtual void Drag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !IsDragged || !Content.Exists())
            return;
        pulled = Allowed(Node.ToLocal(pointer.Position) + grip - Content.Position) + Content.Position;
        MoveContent(pulled - Content.Position);
        var gap = Gap;
        if (Limit == ScrollLimit.Elastic)
            MoveContent(gap - new Vector2(Stretch(gap.X, Node.Size.X), Stretch(gap.Y, Node.Size.Y)));
        else if (Limit == ScrollLimit.Clamped)
            MoveContent(gap);
    }

    public virtual void EndDrag(PointerEvent pointer) => IsDragged &= pointer.Button != PointerButton.Left;

    public virtual void Wheel(PointerEvent pointer)
    {
        Speed = Vector2.Zero;
        StopTween();
        var way = pointer.Wheel * WheelStep;
        wheelWay += IsVertical ? new Vector2(0, -way) : new Vector2(way, 0);
    }

    public virtual void LateUpdate()
    {
        if (!Content.Exists())
            return;
        var seconds = Time.UnscaledDelta;
        if (IsDragged)
            MeasureSpeed(seconds);
        else
            Roll(seconds);
        if (Content.Position == lastPosition && Hidden == lastHidden)
            return;
        lastPosition = Content.Position;
        lastHidden = Hidden;
        Guard.Call(Moved, NormalisedPosition, this);
    }

    protected override void Started()
    {
        lastPosition = Content?.Position ?? default;
        lastHidden = Hidden;
    }

    protected override void Disabled()
    {
        IsDragged = false;
        StopMovement();
    }

    /// <summary>The game may move the content too, until the player takes hold of it.</summary>
    private void StopTween()
    {
        if (Content.Exists())
            Tweens.Kill(Content.PlaceTarget());
    }

    private void MeasureSpeed(float seconds)
    {
        if (seconds > 0)
            Speed = Vector2.Lerp(Speed, (Content!.Position - lastPosition) / seconds, Math.Min(1, seconds * 10));
    }

    private void Roll(float seconds)
    {
        var step = wheelWay * (1 - MathF.Exp(-seconds * WheelRate));
        wheelWay = (wheelWay - step).Length() < 0.5f ? Vector2.Zero : wheelWay - step;
        Speed = Speed.Length() > SlowestSpeed ? Speed * MathF.Pow(KeptPerSecond, seconds) : Vector2.Zero;
        MoveContent(step + Speed * seconds);
        var gap = Gap;
        if (gap == Vector2.Zero)
            return;
        wheelWay = Vector2.Zero;
        if (Limit == ScrollLimit.Elastic && gap.Length() > 0.5f)
        {
            Speed *= MathF.Exp(-seconds * SpringRate * 2);
            MoveContent(gap * (1 - MathF.Exp(-seconds * SpringRate)));
        }
        else
        {
            Speed = Vector2.Zero;
            MoveContent(gap);
        }
    }

    /// <summary>How much of the content doesn't fit into the view.</summary>
    private Vector2 Hidden => ContentRect.Size - Node.Size;

    /// <summary>Seen from the view. Content that is smaller counts as large as the view, and keeps to the side of its pivot.</summary>
    private Rect ContentRect
    {
        get
        {
            if (!Content.Exists())
                return Node.Rect;
            var size = Content.Size * Content.Scale;
            var room = Vector2.Max(Node.Size - size, Vector2.Zero);
            return new Rect(Content.Position - Content.Pivot * (size + room), size + room);
        }
    }

    /// <summary>What the content must move so that it covers the view.</summary>
    private Vector2 Gap
    {
        get
        {
            if (Limit == ScrollLimit.None)
                return Vector2.Zero;
            var (view, content) = (Node.Rect, ContentRect);
            return Allowed(Vector2.Min(view.Min - content.Min, Vector2.Zero) + Vector2.Max(view.Max - content.Max, Vector2.Zero));
        }
    }

    private Vector2 Allowed(Vector2 way) => new(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);

    private void MoveContent(Vector2 way)
    {
        if (Content.Exists() && way != Vector2.Zero)
            Content.Position += way;
    }

    /// <summary>The further it is pulled past its end, the less it follows.</summary>
    private static float Stretch(float gap, float view) =>
        view > 0 ? Math.Sign(gap) * view * (1 - 1 / (Math.Abs(gap) * 0.55f / view + 1)) : 0;
}
