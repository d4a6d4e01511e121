using System.Text;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Measures and writes lines in one font; words that it can't write come from others.</summary>
internal sealed class Letters : IDisposable
{
    private readonly string fontName;
    private readonly float size;
    private readonly List<ScaledFont> fonts; // the own one, and those of the others that were needed
    private readonly Dictionary<string, float> widths; // of what was measured so far, for letters of size 1

    // The last one is for what players type: it has the letters of most languages, also rare Chinese ones.
    private static readonly Func<float, ScaledFont>[] others =
    [
        static size => new ScaledFont("ZCOOLKuaiLe-Regular", size * 1.12f, 0.45f / size), // small Chinese fades without half a pixel more
        static size => new ScaledFont("WenQuanYiMicroHei", size, 0.05f),
    ];

    public Letters(string fontName, float size) : this(fontName, size, [])
    {
    }

    private Letters(string fontName, float size, Dictionary<string, float> widths) =>
        (this.fontName, this.size, this.widths, fonts) = (fontName, size, widths, [new ScaledFont(fontName, size)]);

    public float Size => size;

    /// <summary>The same letters larger or smaller, which are as much wider or narrower: they needn't be measured again.</summary>
    public Letters Of(float size) => new(fontName, size, widths);

    public float Measure(string text)
    {
        if (!widths.TryGetValue(text, out var width))
        {
            foreach (var (part, font) in Split(text))
                width += font.Measure(part) / size;
            widths[text] = width;
        }
        return width * size;
    }

    /// <param name="y">The line that the letters stand on.</param>
    public void Write(string text, float x, float y, SKCanvas canvas, SKPaint paint)
    {
        foreach (var (part, font) in Split(text))
            x += font.Write(part, x, y, canvas, paint);
    }

    public void Dispose() => fonts.ForEach(static font => font.Dispose());

    /// <summary>The parts as they stand from left to right: of one font and one direction each.</summary>
    internal List<(string Part, ScaledFont Font)> Split(string text)
    {
        var parts = new List<(string Part, ScaledFont Font)>();
        var (start, font, isLeftward) = (0, fonts[0], false);
        bool? beginsLeftward = null;
        for (int word = 0, end; word < text.Length; word = end)
        {
            end = Words.End(text, word);
            var next = FontFor(text.AsSpan(word, end - word));
            var way = Words.IsLeftward(text, word);
            beginsLeftward ??= way;
            if (word > start && (next != font || way == !isLeftward))
            {
                parts.Add((text[start..word], font));
                start = word;
            }
            (font, isLeftward) = (next, way ?? isLeftward);
        }
        if (start < text.Length)
            parts.Add((text[start..], font));
        if (beginsLeftward == true)
            parts.Reverse();
        return parts;
    }

    /// <summary>The first font that has the whole word, else the one that lacks the least of it.</summary>
    private ScaledFont FontFor(ReadOnlySpan<char> word)
    {
        var (best, least) = (fonts[0], int.MaxValue);
        for (var i = 0; i <= others.Length && least > 0; i++)
        {
            if (i == fonts.Count)
                fonts.Add(others[i - 1](size));
            var lacking = 0;
            foreach (var sign in word.EnumerateRunes())
                lacking += fonts[i].Has(sign.Value) ? 0 : 1;
            if (lacking < least)
                (best, least) = (fonts[i], lacking);
        }
        return best;
    }
}
