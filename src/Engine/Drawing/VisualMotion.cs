/*
 * Builds tweens that move a visual's colour, alpha, fill or shown number to an end value. Each
 * extension method hands a getter, a setter and a blend to one shared helper, which makes the
 * tween with its visual and returns it.
 */
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>The tweens of what is seen: image.FadeTo(0, 0.3f). Each is found by its visual.</summary>
public static class VisualMotion
{
    public static Tween<SKColor> ColourTo(this Visual visual, SKColor end, float seconds) =>
        Of(visual, () => visual.Colour, value => visual.Colour = value, end, seconds, Between);

    /// <summary>
    /// The setter clamps to 0 to 1 and keeps a byte: 0.5 is stored as 128 and read back as about
    /// 0.502.
    /// </summary>
    public static Tween<float> FadeTo(this Visual visual, float end, float seconds) =>
        Of(visual, () => visual.Alpha, value => visual.Alpha = value, end, seconds, float.Lerp);

    public static Tween<float> FillTo(this Image image, float end, float seconds) =>
        Of(image, () => image.FillAmount, value => image.FillAmount = value, end, seconds, float.Lerp);

    /// <summary>Counts through the whole numbers between.</summary>
    /// <param name="write">How a number is written; plainly when left out.</param>
    public static Tween<double> CountTo(this Text text, long start, long end, float seconds, Func<long, string>? write = null)
    {
        write ??= number => number.ToString(System.Globalization.CultureInfo.InvariantCulture);
        // The getter gives the fixed start, as the text holds only a written string. Rounding
        // shows 2.6 as 3.
        return Of(text, () => (double)start, value => text.Value = write((long)Math.Round(value)), end, seconds, static (a, b, part) => double.Lerp(a, b, part));
    }

    private static SKColor Between(SKColor a, SKColor b, float part) => new(
        Between(a.Red, b.Red, part), Between(a.Green, b.Green, part), Between(a.Blue, b.Blue, part), Between(a.Alpha, b.Alpha, part));

    /// <summary>
    /// Clamped before the cast, for a part outside 0 to 1: from 0 to 255, 1.2 gives 306, kept at
    /// 255.
    /// </summary>
    private static byte Between(byte a, byte b, float part) => (byte)Math.Clamp(MathF.Round(float.Lerp(a, b, part)), 0, 255);

    private static Tween<T> Of<T>(Visual visual, Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T> between)
    {
        var tween = new Tween<T>(get, set, end, seconds, between, visual);
        tween.For(visual);
        return tween;
    }
}
