using System.Numerics;

namespace LanternTiles;

/// <summary>Movements that several views share.</summary>
public static class TweenHelper
{
    /// <summary>Pops up and swings back to its size.</summary>
    /// <param name="scale">The size to end with; the one it has when left out.</param>
    public static Sequence DOElastic(Node target, float duration, float? scale = null)
    {
        var end = scale is { } given ? new Vector2(given) : target.Scale;
        var beat = duration / 9;
        return new Sequence()
            .Append(target.ScaleTo(1.2f * end, 3 * beat))
            .Append(target.ScaleTo(0.9f * end, 2 * beat))
            .Append(target.ScaleTo(1.03f * end, 2 * beat))
            .Append(target.ScaleTo(end, 2 * beat));
    }

    /// <summary>Lies still, then is squashed and bounces out. For something that lands.</summary>
    public static Sequence DOOutBounce(Node target, float duration, float? scale = null)
    {
        var end = scale is { } given ? new Vector2(given) : target.Scale;
        var beat = duration / 22;
        var bounce = new Sequence().AppendInterval(8 * beat);
        foreach (var (x, y, beats) in (ReadOnlySpan<(float, float, float)>)
            [(1.2f, 0.8f, 1), (0.9f, 1.1f, 3), (1, 1, 4), (1.1f, 0.9f, 1), (0.95f, 1.05f, 1), (1, 1, 2), (1.03f, 0.97f, 0.5f), (1, 1, 0.5f)])
            bounce.Append(target.ScaleTo(new Vector2(x, y) * end, beats * beat));
        return bounce.AppendInterval(beat);
    }

    /// <summary>Pulses twice, to be noticed.</summary>
    public static Sequence DOTipsElastic(Node target, float duration, float? scale = null)
    {
        var end = scale is { } given ? new Vector2(given) : target.Scale;
        var pulse = new Sequence();
        foreach (var part in (ReadOnlySpan<float>)[1.2f, 0.9f, 1.2f, 0.9f, 1])
            pulse.Append(target.ScaleTo(part * end, duration / 5).With(Ease.InBack));
        return pulse;
    }

    /// <summary>Wobbles because it is blocked.</summary>
    public static Sequence DOFix(Node target) => new Sequence()
        .Append(target.TurnTo(20, 0.1f))
        .Append(target.TurnTo(-16, 1 / 15f))
        .Append(target.TurnTo(4, 1 / 15f))
        .Append(target.TurnTo(0, 1 / 15f));
}
