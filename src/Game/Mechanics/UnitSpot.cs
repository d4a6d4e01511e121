using System.Numerics;

namespace LanternTiles;

/// <summary>A rim of light that breathes around the unit above it.</summary>
public class UnitSpot : Behaviour
{
    /// <summary>How far the rim reaches beyond the unit on each side, in pixels.</summary>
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
