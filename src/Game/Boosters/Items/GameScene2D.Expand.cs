using static LanternTiles.MahjongLayoutTools;

namespace LanternTiles;

// The last resort when no order of the tiles can be found that allows the level to go on.
public partial class GameScene2D
{
    /// <summary>
    /// Lays the tiles of a list out flat, apart from one another, and frees them of ice, armour and locks: each can be taken.
    /// What is bigger than a tile stays where it is.
    /// </summary>
    public void expandTils(List<Tile> tiles)
    {
        List<Tile> fixedUnits = [.. tiles.Where(tile => !LayoutInfo.isMovedByShuffle(tile)), .. mjSpriteList.Select(sprite => new Tile(sprite.Pos, sprite.id))];
        var cell = 0;
        for (var i = 0; i < tiles.Count; i++)
        {
            if (LayoutInfo.isMovedByShuffle(tiles[i]))
                tiles[i] = new Tile(NextPlace(), tiles[i].value);
        }
        clearIcings();
        clearArmours();
        clear(mjLocks.Values);
        clear(mjKeys.Values);
        layout.ClearDeps();
        layout.ResetTiles(tiles, updateFree: false, isGenerate: false);

        Int3 NextPlace()
        {
            Int3 pos;
            do
            {
                pos = new Int3(3 * (cell % 6) + 1, 0, 2 * (cell / 6));
                cell++;
            }
            while (fixedUnits.Exists(unit => IsOver(unit, pos)));
            return pos;
        }

        static bool IsOver(Tile unit, Int3 pos)
        {
            GameConfig.getMJWL(unit.value, out var width, out var length);
            return IsTileConflict(unit.pos with { y = 0 }, width, length, pos, 1, 1);
        }
    }
}
