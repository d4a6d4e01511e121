namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>Lays tiles out flat when no other order was found: each of them can then be reached.</summary>
    public void expandTils(List<Tile> tiles) { } // TODO
}
