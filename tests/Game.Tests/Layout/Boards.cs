/*
 * Gives tests short names for tile ids and builds boards without running a deal. `At` makes one
 * tile, `Of` turns tiles into a layout that can be queried at once, and `IsFree` looks up the tile
 * standing at a position and asks the layout about it.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles.Tests;

/// <summary>Small boards for tests.</summary>
static class Boards
{
    public const int Plain = 11;
    public const int IcingHalf = (int)ICING.IcingHalf, IcingFull = (int)ICING.IcingFull;
    public const int IcingHalfVertical = (int)ICING.IcingHalfVertical;
    public const int ArmourOpen = (int)ARMOUR.ArmourOpen, ArmourClose = (int)ARMOUR.ArmourClose;
    public const int Lock1 = (int)LOCK.Lock1, Key1 = (int)KEY.Key1, Rock = (int)ROCK.RockNormal;
    public const int ElementSmall = (int)HOME_SPRITE.ElementSmall, ElementBig = (int)HOME_SPRITE.ElementBig;
    public const int JarSmall = (int)SPRITE_HOME.JarSmall, JarBig = (int)SPRITE_HOME.JarBig;
    public const int Hammer = (int)ITEM_TABLET.HAMMER, Rune1 = (int)RUNE.Rune1;

    public static Tile At(int x, int layer, int z, int value = Plain, string param = "") => new(x, layer, z, value, param: param);

    /// <summary>A layout with these units already on the board, no deal needed.</summary>
    public static MahjongLayout Of(EditorData data, params Tile[] units)
    {
        var layout = new MahjongLayout(units, 0, data, null);
        // Units that take no cell, such as icing and keys, are filtered out here and reach the
        // layout through the constructor's list alone. An open cell with value 0 does pass the
        // filter.
        layout.AddMJTile(null, units.Where(unit => isRealBodyMj(unit.value)).ToArray());
        return layout;
    }

    public static MahjongLayout Of(params Tile[] units) => Of(new EditorData(), units);

    /// <summary>Whether the tile that stands at a position is free.</summary>
    public static bool IsFree(this MahjongLayout layout, Int3 pos, int stepDelta = 0) =>
        layout.IsTileFree(layout.Tiles[pos], null, stepDelta);
}
