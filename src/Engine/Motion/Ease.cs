/*
 * Maps even progress to eased progress. At splits the enum value by arithmetic into a family and a
 * direction, and In holds the ease-in curve of each family, which At mirrors for the other
 * directions. The order of the enum and the cases of In therefore have to change together.
 */
namespace LanternTiles.Engine;

/// <summary>How a value goes from 0 to 1. The back eases leave that range on the way.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,
}

public static class Eases
{
    /// <summary>Used where none is named.</summary>
    public const Ease Default = Ease.OutQuad;

    private const float Overshoot = 1.70158f;

    public static float At(this Ease ease, float t)
    {
        if (ease == Ease.Linear)
            return t;
        // Linear is 0 and the rest follow in threes: OutQuad is 5, so 4 / 3 gives family 1 and way
        // 1, which is 1 - (1 - t)².
        var (family, way) = Math.DivRem((int)ease - 1, 3);
        return way switch
        {
            0 => In(family, t),
            1 => 1 - In(family, 1 - t),
            _ => t < 0.5f ? In(family, t * 2, inOut: true) / 2 : 1 - In(family, 2 - t * 2, inOut: true) / 2,
        };
    }

    /// <summary>
    /// The power alone would give about 0.001 at t = 0, so that case returns 0 itself.
    /// </summary>
    private static float In(int family, float t, bool inOut = false) => family switch
    {
        0 => 1 - MathF.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        5 => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t)),
        6 => Back(t, inOut ? Overshoot * 1.525f : Overshoot),
        _ => 1 - BounceOut(1 - t),
    };

    private static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    private static float BounceOut(float t)
    {
        const float strength = 7.5625f;
        if (t < 1 / 2.75f)
            return strength * t * t;
        // Each later bounce is the same parabola, moved to its middle and lifted; the last reaches
        // exactly 0.015625 + 0.984375 = 1 at t = 1.
        var (middle, height) = t < 2 / 2.75f ? (1.5f, 0.75f) : t < 2.5f / 2.75f ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle / 2.75f;
        return strength * t * t + height;
    }
}
