namespace LanternTiles;

/// <summary>An amount of one item, as rewards name it.</summary>
public class PropValue
{
    /// <summary>The number of a Player.PROP_KEY.</summary>
    public int propId;
    public int value;
}
