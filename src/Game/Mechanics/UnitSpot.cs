using System.Numerics;

namespace LanternTiles;

/// <summary>A rim of light that breathes around the unit above it.</summary>
public class UnitSpot : Behaviour
{
    /// <summary>Its hole is so much smaller than the picture on each side.</summary>
    private const float Rim = 20;

    protected override void Started()
    {
        Node.Size = Node.Parent!.Size + new Vector2(2 * Rim);
        Play(new Sequence()
            .Append(Node.FadeTo(0.6f, 0.6f).With(Ease.InOutSine))
            .Append(Node.FadeTo(1, 0.6f).With(Ease.InOutSine))
            .Repeat(Tween.Forever));
    }
}
