/*
 * Gives out one shared paint that is changed in place when another colour or grey is asked for, so
 * it must be used before the next call. Alpha goes into the paint's own colour, tint and grey into
 * a cached filter.
 */
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>The paint for pictures: their alpha, tint and grey.</summary>
internal sealed class Ink
{
    private const float ColourLeftInGrey = 0.2f;
    private const int MostFilters = 256; // a colour tween makes one a frame

    private readonly Dictionary<(SKColor Tint, bool IsGrey), SKColorFilter> filters = [];
    /// <summary>
    /// Matches the paint as it is created, so even the first call may return early.
    /// </summary>
    private (SKColor Colour, bool IsGrey) now = (SKColors.White, false);

    public SKPaint Paint { get; } = new() { Color = SKColors.White };

    public SKPaint For(SKColor colour, bool isGrey)
    {
        if (now == (colour, isGrey))
            return Paint;
        now = (colour, isGrey);
        // Without alpha in the key, a picture that fades keeps one filter.
        var tint = colour.WithAlpha(255);
        Paint.Color = SKColors.White.WithAlpha(colour.Alpha);
        Paint.ColorFilter = tint == SKColors.White && !isGrey ? null : FilterFor(tint, isGrey);
        return Paint;
    }

    private SKColorFilter FilterFor(SKColor tint, bool isGrey)
    {
        if (filters.TryGetValue((tint, isGrey), out var filter))
            return filter;
        // Not disposed, as the paint may still hold one of them.
        if (filters.Count >= MostFilters)
            filters.Clear();
        return filters[(tint, isGrey)] = isGrey ? Grey(tint) : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
    }

    private static SKColorFilter Grey(SKColor tint)
    {
        var (own, all) = (ColourLeftInGrey, 1 - ColourLeftInGrey);
        var (red, green, blue) = (0.2126f * all, 0.7152f * all, 0.0722f * all); // how bright each looks
        var (r, g, b) = (tint.Red / 255f, tint.Green / 255f, tint.Blue / 255f);
        // Each colour row sums to its tint, so greys keep their brightness; pure red under white
        // becomes about 0.37, 0.17, 0.17.
        return SKColorFilter.CreateColorMatrix(
        [
            r * (red + own), r * green, r * blue, 0, 0,
            g * red, g * (green + own), g * blue, 0, 0,
            b * red, b * green, b * (blue + own), 0, 0,
            0, 0, 0, 1, 0,
        ]);
    }
}
