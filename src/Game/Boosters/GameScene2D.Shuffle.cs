namespace LanternTiles;

// The tiles that are left change their places.
public partial class GameScene2D
{
    /// <summary>The tiles are on their way.</summary>
    public bool isInShuffle;

    /// <summary>Shuffles that the player has used in this level.</summary>
    public int manualShuffleTimes;

    /// <summary>Shuffles the board.</summary>
    /// <param name="isManually">The player wants it.</param>
    /// <param name="finishCB">Called when the board can be played again.</param>
    public void handleShuffle(bool isManually, Action? finishCB) => finishCB?.Invoke(); // TODO

    /// <summary>The board as it is, as new tiles.</summary>
    public List<Tile> getCurrentMJTile() => []; // TODO

    /// <summary>Gives the tiles of the board new faces and places, in their order.</summary>
    public void updateMJTile(IEnumerable<Tile> tiles, bool updatePos, System.Numerics.Vector2 offset = default) { } // TODO

    /// <summary>Gives the tiles of the board new places; each keeps its face.</summary>
    public void updateFixedMJTile(IEnumerable<Tile> tiles, bool updatePos) { } // TODO
}
