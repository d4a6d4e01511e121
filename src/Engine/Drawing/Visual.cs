using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Something to see on a node: a picture, a text, a puppet. It is drawn in the order of the tree.</summary>
public abstract class Visual : Behaviour
{
    private SKColor colour = SKColors.White;
    private bool isGrey;
    private Matrix3x2 place;
    private int drawnIn;

    /// <summary>Multiplied into what is drawn; white changes nothing.</summary>
    public SKColor Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }

    /// <summary>That of <see cref="Colour"/>, 0 to 1.</summary>
    public float Alpha
    {
        get => colour.Alpha / 255f;
        set => Colour = colour.WithAlpha((byte)MathF.Round(Math.Clamp(value, 0, 1) * 255));
    }

    /// <summary>Drawn without its colours, as what cannot be used now.</summary>
    public bool IsGrey
    {
        get => isGrey;
        set => Change(ref isGrey, value);
    }

    /// <summary>Takes the touches at its place, whatever its alpha.</summary>
    public bool IsHittable { get; set; }

    /// <summary>Where it was in the picture before, to know whether it moves.</summary>
    internal Matrix3x2 LastPlace { get; private set; }

    /// <summary>Draws itself about the node's pivot, y down.</summary>
    public abstract void Draw(Painter painter);

    /// <summary>Is the point, seen from the node's pivot and y up, a part of this?</summary>
    public virtual bool Covers(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Tells where it is now; a frame may be drawn twice.</summary>
    internal void PlaceAt(Matrix3x2 now, int frame)
    {
        if (drawnIn != frame)
            (LastPlace, drawnIn) = (place, frame);
        place = now;
    }

    /// <summary>Sets a field that is seen.</summary>
    protected bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        Redraw.Request(Node);
        return true;
    }
}
