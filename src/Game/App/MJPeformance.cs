namespace LanternTiles;

/// <summary>When the steps of the start were reached.</summary>
public static class MJPeformance
{
    public const int MillisecondPerSecond = 1000;

    public static readonly List<PeformanceUnit> peformances = [];

    /// <param name="name">The step.</param>
    /// <param name="time">Seconds since the program started.</param>
    /// <param name="duration">Seconds since the step before.</param>
    public record PeformanceUnit(string name, float time, float duration)
    {
        public int Millisecond => (int)(time * MillisecondPerSecond);
    }

    public static void Record(string name) => Record(name, (float)Time.SinceStart);

    public static void Record(string name, float time)
    {
        if (peformances.Count == 0)
            peformances.Add(new PeformanceUnit("start", 0, 0));
        peformances.Add(new PeformanceUnit(name, time, time - peformances[^1].time));
    }

    public static void Clear() => peformances.Clear();

    public static string Dump() => string.Join(", ", peformances.Zip(peformances.Skip(1), (last, unit) =>
        FormattableString.Invariant($"({last.name}->{unit.name} dur: {unit.duration}; time: {unit.Millisecond})")));
}
