namespace LanternTiles;

// The two tiles of a pair fly together and vanish.
public partial class GameScene2D
{
    /// <summary>Pairs that are flying.</summary>
    public int actNum;
}
