using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Shows a picture in the rectangle of its node; without a picture, its plain colour.</summary>
public sealed class Image : Visual
{
    private Picture? picture;
    private Vector2 stretchX;
    private Vector2 stretchY;
    private Fill fill;
    private float fillAmount = 1;

    public Image() => IsHittable = true;

    /// <summary>A node without a size takes that of the picture.</summary>
    public Picture? Picture
    {
        get => picture;
        set
        {
            if (Change(ref picture, value) && Node is { } && Node.Size == Vector2.Zero)
                UseNativeSize();
        }
    }

    /// <summary>The part of the picture, from its left, that grows with the node. All else keeps its size. (0,0): the whole grows.</summary>
    public Vector2 StretchX
    {
        get => stretchX;
        set => Change(ref stretchX, value);
    }

    /// <summary>The same from top to bottom.</summary>
    public Vector2 StretchY
    {
        get => stretchY;
        set => Change(ref stretchY, value);
    }

    public Fill Fill
    {
        get => fill;
        set => Change(ref fill, value);
    }

    /// <summary>How much is shown, 0 to 1, when <see cref="Fill"/> is set.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, Math.Clamp(value, 0, 1));
    }

    public void UseNativeSize()
    {
        if (picture is not null)
            Node.Size = picture.Size;
    }

    protected override void Created()
    {
        if (Node.Size == Vector2.Zero)
            UseNativeSize();
    }

    public override void Draw(Painter painter)
    {
        // TODO: stretched parts and fills
        var place = painter.Flipped(Node.Rect);
        if (picture is null)
            painter.DrawRect(place, Colour);
        else
            painter.Draw(picture, place, Colour);
    }
}

/// <summary>How a picture appears by and by.</summary>
public enum Fill
{
    None,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,

    /// <summary>From the top, clockwise.</summary>
    Radial,
    RadialCounterClockwise,
}
