namespace LanternTiles.Engine;

/// <summary>The clock of the running frame. Nothing else asks the system for the time.</summary>
public static class Time
{
    /// <summary>The longest that a frame in the window counts, so that a hitch skips no animation.</summary>
    public const float LongestFrame = 0.1f;

    /// <summary>Speed of everything but what stands below a node marked unscaled; 0 stops it.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Seconds since the last frame, scaled.</summary>
    public static float Delta { get; private set; }
    public static float UnscaledDelta { get; private set; }

    /// <summary>Seconds of all frames so far, scaled.</summary>
    public static double Now { get; private set; }
    public static double UnscaledNow { get; private set; }
    public static int Frame { get; private set; }

    /// <summary>Real seconds since the program started, whatever a frame counted. From the host.</summary>
    public static double SinceStart => Clock.SinceStart;

    /// <summary>The date, from the host.</summary>
    public static DateTime UtcNow => Clock.UtcNow;
    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(Clock.UtcNow, Clock.Zone);

    public static IClock Clock { get; set; } = new SystemClock();

    internal static void Advance(float seconds)
    {
        Frame++;
        UnscaledDelta = seconds;
        Delta = seconds * Scale;
        UnscaledNow += UnscaledDelta;
        Now += Delta;
    }

    internal static void Reset()
    {
        Scale = 1;
        Delta = UnscaledDelta = 0;
        Now = UnscaledNow = 0;
        Frame = 0;
    }
}

/// <summary>Real time, as the host tells it.</summary>
public interface IClock
{
    double SinceStart { get; }
    DateTime UtcNow { get; }

    /// <summary>Of the player. Its offset changes with the seasons: ask for that of the date in question.</summary>
    TimeZoneInfo Zone { get; }
}

public sealed class SystemClock : IClock
{
    private readonly long start = System.Diagnostics.Stopwatch.GetTimestamp();

    public double SinceStart => System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
    public DateTime UtcNow => DateTime.UtcNow;
    public TimeZoneInfo Zone => TimeZoneInfo.Local;
}
