namespace LanternTiles;

/// <summary>A frame that marks a tile: the chosen one, or a hint.</summary>
public class EffectUnit2D : Behaviour
{
    public Int3 UnitPos { get; set; }
}
