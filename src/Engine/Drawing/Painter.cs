using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// What a <see cref="Visual"/> draws with. Coordinates count from the pivot of its node, y down like the art.
/// The alpha of all groups above, and grey, come into every picture by themselves.
/// </summary>
public sealed class Painter
{
    private readonly SKPaint paint = new() { IsAntialias = true };
    private SKCanvas canvas = null!;
    private Matrix3x2 toWindow;
    private Matrix3x2 place;
    private float alpha;

    /// <summary>Window pixels for one unit of the node.</summary>
    public float Scale => MathF.Sqrt(MathF.Abs(place.GetDeterminant()));

    /// <summary>The canvas itself, placed at the node's pivot, for what has no method here. Put back what you change.</summary>
    public SKCanvas Canvas
    {
        get
        {
            canvas.SetMatrix(ToSkia(place));
            return canvas;
        }
    }

    /// <summary>A rectangle that counts y up, as it is drawn.</summary>
    public SKRect Flipped(Rect rect) => new(rect.Min.X, -rect.Max.Y, rect.Max.X, -rect.Min.Y);

    /// <summary>A colour as it is to be drawn: with the alpha of the groups above.</summary>
    public SKColor Lit(SKColor colour) => colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha));

    public void Draw(Picture picture, SKRect to, SKColor colour) => Draw(
        picture,
        Matrix3x2.CreateScale(to.Width / picture.Size.X, to.Height / picture.Size.Y) * Matrix3x2.CreateTranslation(to.Left, to.Top),
        colour);

    /// <summary>Draws a picture from its upper left corner, placed by a matrix of its own.</summary>
    public void Draw(Picture picture, Matrix3x2 at, SKColor colour)
    {
        canvas.SetMatrix(ToSkia(at * place));
        using var tint = SKColorFilter.CreateBlendMode(Lit(colour), SKBlendMode.Modulate);
        paint.ColorFilter = tint;
        paint.Color = SKColors.White;
        picture.Draw(canvas, paint);
        paint.ColorFilter = null;
    }

    public void DrawRect(SKRect rect, SKColor colour)
    {
        paint.Color = Lit(colour);
        Canvas.DrawRect(rect, paint);
    }

    internal void DrawText(string text, float x, float y, SKFont font, SKColor colour)
    {
        paint.Color = Lit(colour);
        Canvas.DrawText(text, x, y, SKTextAlign.Center, font, paint);
    }

    internal void Begin(SKCanvas target, Matrix3x2 worldToWindow)
    {
        canvas = target;
        toWindow = worldToWindow;
    }

    internal void Draw(Visual visual, float groupAlpha)
    {
        alpha = groupAlpha;
        place = Matrix3x2.CreateScale(1, -1) * visual.Node.WorldTransform * toWindow;
        Guard.Call(visual.Draw, this, visual);
    }

    private static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
