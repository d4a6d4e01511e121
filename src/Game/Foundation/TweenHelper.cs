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

    /// <summary>Wobbles because it is blocked.</summary>
    public static Sequence DOFix(Node target) => new Sequence()
        .Append(target.TurnTo(20, 0.1f))
        .Append(target.TurnTo(-16, 1 / 15f))
        .Append(target.TurnTo(4, 1 / 15f))
        .Append(target.TurnTo(0, 1 / 15f));
}
