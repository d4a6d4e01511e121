using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Measures and writes lines in one font; signs that it lacks come from the Chinese one.</summary>
internal sealed class Letters : IDisposable
{
    private const string FontOfOtherSigns = "ZCOOLKuaiLe-Regular";
    private const float SizeOfOtherSigns = 1.12f; // Chinese needs a little more to be read as well
    private const float BoldnessOfOtherSigns = 0.022f; // of the size: that font has only thin strokes

    private readonly string fontName;
    private readonly float size;
    private readonly ScaledFont font;
    private readonly Dictionary<string, float> widths; // of what was measured so far, for letters of size 1
    private ScaledFont? other;

    public Letters(string fontName, float size) : this(fontName, size, [])
    {
    }

    private Letters(string fontName, float size, Dictionary<string, float> widths) =>
        (this.fontName, this.size, this.widths, font) = (fontName, size, widths, new ScaledFont(fontName, size));

    public float Size => size;

    /// <summary>The same letters larger or smaller, which are as much wider or narrower: they needn't be measured again.</summary>
    public Letters Of(float size) => new(fontName, size, widths);

    public float Measure(string text)
    {
        if (!widths.TryGetValue(text, out var width))
        {
            foreach (var (part, from) in Split(text))
                width += from.Measure(part) / size;
            widths[text] = width;
        }
        return width * size;
    }

    /// <param name="y">The line that the letters stand on.</param>
    public void Write(string text, float x, float y, SKCanvas canvas, SKPaint paint)
    {
        foreach (var (part, from) in Split(text))
        {
            using var bold = from == other ? Bolder(paint) : null;
            x += from.Write(part, x, y, canvas, bold ?? paint);
        }
    }

    private SKPaint Bolder(SKPaint paint)
    {
        var bolder = paint.Clone();
        bolder.Style = SKPaintStyle.StrokeAndFill;
        bolder.StrokeWidth += size * BoldnessOfOtherSigns;
        return bolder;
    }

    public void Dispose()
    {
        font.Dispose();
        other?.Dispose();
    }

    private IEnumerable<(string Part, ScaledFont Font)> Split(string text)
    {
        var start = 0;
        var from = font;
        for (var i = 0; i < text.Length; i++)
        {
            var sign = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
            var next = font.Has(sign) ? font : other ??= new ScaledFont(FontOfOtherSigns, size * SizeOfOtherSigns);
            if (next != from && i > start)
            {
                yield return (text[start..i], from);
                start = i;
            }
            from = next;
            if (sign > char.MaxValue)
                i++;
        }
        if (start < text.Length)
            yield return (text[start..], from);
    }
}
