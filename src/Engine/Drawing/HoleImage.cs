using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// Covers the rectangle of its node with a colour, except where its parent node lies: what the parent frames stays bright
/// and can be touched, all around is dimmed and takes the touches.
/// </summary>
public sealed class HoleImage : Visual
{
    private const float Radius = 24;
    private const float SoftEdge = 12;
    private const int Rings = 6; // the edge darkens in so many steps

    public HoleImage()
    {
        IsHittable = true;
        Colour = SKColors.Black;
    }

    public override bool Covers(Vector2 point) => Node.Rect.Contains(point) && Node.Parent?.Contains(Node.ToWorld(point)) != true;

    public override void Draw(Painter painter)
    {
        var whole = Painter.Flipped(Node.Rect);
        if (Node.Parent is not { } parent)
        {
            painter.DrawRect(whole, Colour);
            return;
        }
        var corner = Node.ToLocal(parent.ToWorld(parent.Rect.Min));
        var hole = Painter.Flipped(new Rect(corner, Node.ToLocal(parent.ToWorld(parent.Rect.Max)) - corner));
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = SoftEdge / Rings };
        for (var ring = 0; ring < Rings; ring++)
        {
            var by = (ring + 0.5f) * paint.StrokeWidth;
            paint.Color = painter.Lit(Colour.WithAlpha((byte)(Colour.Alpha * (ring + 1) / (Rings + 1))));
            painter.Canvas.DrawRoundRect(SKRect.Inflate(hole, by, by), Radius + by, Radius + by, paint);
        }
        paint.Style = SKPaintStyle.Fill;
        paint.Color = painter.Lit(Colour);
        using var inside = new SKRoundRect(SKRect.Inflate(hole, SoftEdge, SoftEdge), Radius + SoftEdge);
        using var outside = new SKRoundRect(SKRect.Union(whole, inside.Rect));
        painter.Canvas.DrawRoundRectDifference(outside, inside, paint);
    }
}
