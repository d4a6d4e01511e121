using static LanternTiles.Player;

namespace LanternTiles;

// Boosters, used by a button or by taking a tile.
public partial class GameScene2D
{
    /// <summary>Hints that the player still gets.</summary>
    public int helpNum;

    // TODO: all of this

    public void handleUserItem(PROP_KEY item, Int3 tilePos) { }

    /// <summary>Shows a hint that many times.</summary>
    public void handleHelpExt(int num) { }
}
