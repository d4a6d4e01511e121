using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace LanternTiles.Engine;

/// <summary>
/// A font that ships with the game, in one size; those of the system are never used. Its letters stand as close as their
/// designer wanted: the "o" of "To" reaches below the "T".
/// </summary>
internal sealed class ScaledFont(string name, float size) : IDisposable
{
    private readonly SKFont font = new(Assets.Load<SKTypeface>(name) ?? SKTypeface.Empty, size) { Subpixel = true, Hinting = SKFontHinting.None };
    private readonly Font? shaper = Assets.Load<Font>(name);

    public bool Has(int sign) => font.ContainsGlyph(sign);

    public float Measure(string text) => Arrange(text, out _, out _);

    /// <param name="y">The line that the letters stand on.</param>
    /// <returns>How far they reach.</returns>
    public float Write(string text, float x, float y, SKCanvas canvas, SKPaint paint)
    {
        var width = Arrange(text, out var letters, out var places);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(letters, font, places);
        using var line = builder.Build();
        if (line is not null) // nothing but spaces
            canvas.DrawText(line, x, y, paint);
        return width;
    }

    public void Dispose() => font.Dispose();

    private float Arrange(string text, out ushort[] letters, out SKPoint[] places)
    {
        letters = [];
        places = [];
        if (shaper is null)
            return 0;
        using var buffer = new Buffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        shaper.Shape(buffer);
        letters = [.. buffer.GlyphInfos.Select(letter => (ushort)letter.Codepoint)];
        places = new SKPoint[letters.Length];
        shaper.GetScale(out var unit, out _);
        var (scale, x) = (size / unit, 0f);
        foreach (var (i, place) in buffer.GlyphPositions.Index())
        {
            places[i] = new SKPoint(x + place.XOffset * scale, -place.YOffset * scale);
            x += place.XAdvance * scale;
        }
        return x;
    }
}
