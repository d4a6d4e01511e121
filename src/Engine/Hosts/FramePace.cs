namespace LanternTiles.Engine;

/// <summary>When the next frame begins: so that each gets its picture of the display, and never more often than a person can see.</summary>
internal sealed class FramePace
{
    private const double Swift = 60;
    private const double Calm = 30;

    // Showing a picture waits for the display. Waiting here just as long would be too late for the next one now and then.
    private const double Early = 0.002;
    private const double Ahead = 0.999;

    private double planned;

    /// <summary>Pictures a second that are enough now.</summary>
    private static double Wanted => CalmView.IsCalm ? Calm : Swift;

    /// <summary>How long a frame lasts so that every picture of the display, or every second one, gets a new frame.</summary>
    /// <param name="rate">Pictures a second of the display, 0 when it doesn't tell.</param>
    public static double SecondsPerFrame(double rate, double wanted)
    {
        if (rate <= 0)
            return 1 / wanted;
        var pictures = Math.Max(1, Math.Floor(rate / wanted + 0.01)); // 119.94 is twice 60
        return pictures > 1 ? pictures / rate : Ahead / rate; // when each one is filled, the display itself sets the pace
    }

    /// <param name="begun">When this frame began.</param>
    /// <param name="isDrawn">It has brought a picture.</param>
    public double Next(double begun, double rate, bool isDrawn) => Next(begun, SecondsPerFrame(rate, Wanted), isDrawn ? Early : 0);

    private double Next(double begun, double seconds, double early)
    {
        var isEven = Math.Abs(begun - planned) < 2 * Early;
        planned = (isEven ? planned : begun) + seconds;
        return planned - early;
    }
}
