using System.Numerics;
using static LanternTiles.MahjongLayoutTools;

namespace LanternTiles;

// The last resort when no order of the tiles can be found that allows the level to go on.
public partial class GameScene2D
{
    /// <summary>In half tiles, with the gap that leaves each tile free.</summary>
    private const int ColumnWidth = 3;

    /// <summary>
    /// Lays the tiles of a list out flat, apart from one another, and frees them of ice, armour and locks: each can be taken.
    /// What is bigger than a tile stays where it is.
    /// </summary>
    public void expandTils(List<Tile> tiles)
    {
        List<Tile> fixedUnits = [.. tiles.Where(tile => !LayoutInfo.isMovedByShuffle(tile)), .. mjSpriteList.Select(sprite => new Tile(sprite.Pos, sprite.id))];
        var columns = chooseColumns(tiles.Count);
        leastScale = 0; // so many tiles side by side need more room than any level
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
                pos = new Int3(ColumnWidth * (cell % columns) + 1, 0, 2 * (cell / columns));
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

    /// <summary>The first number of columns that lets the board keep its size, or else the one that leaves it largest.</summary>
    private int chooseColumns(int tiles) => Enumerable.Range(6, 7).MaxBy(columns => Math.Min(MIN_SCALE, getFittingScale(new Vector2(
        MahjongUnit2D.GRID_WIDTH * (ColumnWidth * columns - 1), MahjongUnit2D.GRID_LENGTH * 2 * ((tiles + columns - 1) / columns)))));
}
