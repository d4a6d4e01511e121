/*
 * Paints a picture, or a plain colour without one, over the node's rectangle, and only a part of
 * it while a fill is set. Draw flips the rectangle to y down, then paints it whole or under a
 * clip, so a partial fill cuts the picture off instead of squeezing it. Setting a picture or
 * joining a node also sizes that node, but only while its size is (0,0).
 */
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
            // Node is still null when an object initializer sets the picture; Created then does
            // the sizing.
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
        var whole = Painter.Flipped(Node.Rect);
        // A full amount skips the clip, so even Bar then shows its square corners; zero draws
        // nothing.
        if (fill == Fill.None || fillAmount >= 1)
        {
            DrawInto(whole, painter);
        }
        else if (fillAmount > 0)
        {
            var canvas = painter.Canvas;
            canvas.Save();
            ClipTo(whole, canvas);
            DrawInto(whole, painter);
            canvas.Restore();
        }
    }

    private void DrawInto(SKRect whole, Painter painter)
    {
        if (picture is null)
            painter.DrawRect(whole, Colour);
        else
            painter.Draw(picture, whole, Colour, stretchX, stretchY);
    }

    private void ClipTo(SKRect whole, SKCanvas canvas)
    {
        if (fill is Fill.Radial or Fill.RadialCounterClockwise)
        {
            using var edge = new SKPathBuilder();
            // The longer side reaches beyond every corner: for 60 by 80 the corners are 50 from
            // the middle, the radius is 80.
            var radius = MathF.Max(whole.Width, whole.Height);
            edge.MoveTo(whole.MidX, whole.MidY);
            // Angles start at the right and grow clockwise, so -90 is the top; an amount of 0.25
            // sweeps 90 degrees, to the right edge. Draw lets no full circle come here.
            edge.ArcTo(
                SKRect.Create(whole.MidX - radius, whole.MidY - radius, 2 * radius, 2 * radius),
                -90, fill == Fill.Radial ? 360 * fillAmount : -360 * fillAmount, forceMoveTo: false);
            using var wedge = edge.Detach();
            canvas.ClipPath(wedge, antialias: true);
            return;
        }
        var (width, height) = (whole.Width * fillAmount, whole.Height * fillAmount);
        if (fill == Fill.Bar)
        {
            using var bar = new SKRoundRect(whole with { Right = whole.Left + width }, whole.Height / 2);
            canvas.ClipRoundRect(bar, antialias: true);
            return;
        }
        // The edge where the fill starts stays put: FromRight at 0.3 of a width of 200 moves Left
        // to 60 before Right.
        canvas.ClipRect(fill switch
        {
            Fill.FromLeft => whole with { Right = whole.Left + width },
            Fill.FromRight => whole with { Left = whole.Right - width },
            Fill.FromTop => whole with { Bottom = whole.Top + height },
            _ => whole with { Top = whole.Bottom - height },
        });
    }
}
