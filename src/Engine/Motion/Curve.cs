/*
 * Builds a Catmull-Rom path that is walked by length, so equal steps of the part give equal
 * distances. The constructor samples the spline once and sums the distances between samples; At
 * then searches that table. From makes a separate curve with its own table.
 */
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A way through points, measured by its length.</summary>
public sealed class Curve
{
    private const int SamplesPerSegment = 10;

    private readonly Vector2[] points;
    private readonly Vector2[] samples;
    private readonly float[] lengths;

    private Curve(Vector2[] points)
    {
        this.points = points;
        samples = points.Length < 2 ? points : Sample();
        lengths = new float[samples.Length];
        for (var i = 1; i < samples.Length; i++)
            lengths[i] = lengths[i - 1] + Vector2.Distance(samples[i - 1], samples[i]);
    }

    /// <summary>Smoothly through every point.</summary>
    public static Curve Through(params Vector2[] points) => new(points);

    /// <summary>The same way with a start before its first point.</summary>
    public Curve From(Vector2 start) => new([start, .. points]);

    public Vector2 At(float part)
    {
        var length = lengths[^1] * Math.Clamp(part, 0, 1);
        // Lengths never fall, so the first entry that reaches the wanted length ends the piece to
        // interpolate: lengths 0, 5, 10 at part 0.75 give 7.5, next 2, between 0.5. The entry
        // before is shorter, so the division below is never by zero.
        var next = Array.FindIndex(lengths, reached => reached >= length);
        if (next <= 0)
            return samples[0];
        var between = (length - lengths[next - 1]) / (lengths[next] - lengths[next - 1]);
        return Vector2.Lerp(samples[next - 1], samples[next], between);
    }

    private Vector2[] Sample()
    {
        var found = new List<Vector2> { points[0] };
        for (var i = 0; i < points.Length - 1; i++)
        {
            // Starts at 1 because t = 0 is the end of the segment before; 3 points give 21
            // samples.
            for (var s = 1; s <= SamplesPerSegment; s++)
                found.Add(CatmullRomAt(i, s / (float)SamplesPerSegment));
        }
        return [.. found];
    }

    private Vector2 CatmullRomAt(int first, float t)
    {
        // The end points stand in for the missing neighbours of the first and last segment.
        var a = points[Math.Max(first - 1, 0)];
        var b = points[first];
        var c = points[first + 1];
        var d = points[Math.Min(first + 2, points.Length - 1)];
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
    }
}
