using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace LanternTiles.Engine;

/// <summary>
/// A font that ships with the game, in one size; those of the system are never used. Its letters stand as close as their
/// designer wanted: the "o" of "To" reaches below the "T".
/// </summary>
internal sealed class ScaledFont : IDisposable
{
    private readonly SKShaper? shaper;
    private readonly SKFont font;
    private readonly float boldness; // of the size

    public ScaledFont(string name, float size, float boldness = 0)
    {
        shaper = Assets.Load<SKShaper>(name);
        font = new(shaper?.Typeface ?? SKTypeface.Empty, size) { Subpixel = true, Hinting = SKFontHinting.None };
        this.boldness = boldness;
    }

    public bool Has(int sign) => font.ContainsGlyph(sign);

    public float Measure(string text) => shaper?.Shape(text, font).Width ?? 0;

    /// <param name="y">The line that the letters stand on.</param>
    /// <returns>How far they reach.</returns>
    public float Write(string text, float x, float y, SKCanvas canvas, SKPaint paint)
    {
        if (shaper?.Shape(text, font) is not { Codepoints.Length: > 0 } letters)
            return 0;
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(Array.ConvertAll(letters.Codepoints, static letter => (ushort)letter), font, letters.Points);
        using var line = builder.Build();
        using var bold = boldness > 0 ? Bolder(paint) : null;
        canvas.DrawText(line, x, y, bold ?? paint);
        return letters.Width;
    }

    public void Dispose() => font.Dispose();

    private SKPaint Bolder(SKPaint paint)
    {
        var bolder = paint.Clone();
        bolder.Style = SKPaintStyle.StrokeAndFill;
        bolder.StrokeWidth += font.Size * boldness;
        return bolder;
    }
}
