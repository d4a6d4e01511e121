/*
 * Checks a level before anyone plays it and returns its faults as sentences for whoever edits the
 * level. FindLevelFaults first runs cheap rules over the unit list: places, pairs, faces, jars and
 * locks. Only when they find nothing does it build a layout and search for a deal that can be
 * cleared. The rules restate conditions that ResetTiles, the pair rule and CheckWin impose, so a
 * change there must be followed here.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles;

// What a level must keep, or its deals fail.
public partial class MahjongLayout
{
    /// <summary>Says what in a level stops it from being dealt so that it can be cleared. Nothing for a sound level.</summary>
    public static IReadOnlyList<string> FindLevelFaults(EditorData level, Config? config = null)
    {
        List<Tile> units = [.. level.units.Select(unit => Unit2Tile(unit, true))];
        // Icing, armour, locks and keys share the position of the tile they stand on, so rules
        // about places and faces look at bodies only.
        List<Tile> bodies = units.FindAll(unit => isRealBodyMj(unit.value));
        string[] faults =
        [
            .. FindPlaceFaults(units, bodies),
            .. FindPairFaults(level, bodies),
            .. FindFaceFaults(level, bodies),
            .. FindJarFaults(level, bodies),
            .. FindLockFaults(units),
        ];
        // A search for a level that breaks a rule would waste its attempts, and its answer could
        // not name the cause.
        if (faults.Length > 0)
            return faults;

        // Tiles that hold one another for ever, keys behind their own locks and too much armour show only in play.
        var layout = new MahjongLayout(units, level.difficulty, level, config) { MaxShuffleTimes = 200 };
        // With fix set, Generate would return the placement without searching any order, so the
        // check passes false even for levels that are played that way.
        return layout.Generate(fix: false, default) is null ? ["No deal of 200 can be cleared."] : [];
    }

    private static IEnumerable<string> FindPlaceFaults(List<Tile> units, List<Tile> bodies)
    {
        HashSet<Int3> places = [];
        foreach (var tile in bodies)
        {
            if (!places.Add(tile.pos))
                yield return $"Two units stand at {tile.pos}.";
            if (isGroupUnit(tile.value))
                yield return $"The group unit at {tile.pos} is not for levels.";
        }
        foreach (var unit in units)
        {
            // The first loop must have finished, as places then holds every body, and a unit that
            // itself only stands on a tile gives no support.
            if ((isIcing(unit.value) || isArmour(unit.value) || isLock(unit.value) || isKey(unit.value)) && !places.Contains(unit.pos))
                yield return $"There is no tile below the unit {unit.value} at {unit.pos}.";
        }
    }

    private static IEnumerable<string> FindPairFaults(EditorData level, List<Tile> bodies)
    {
        List<Tile> paired = bodies.FindAll(tile => !isSingleMj(tile.value));
        if (paired.Count % 2 != 0)
            yield return $"{paired.Count} tiles can't all go in pairs.";

        List<Tile> placed = paired.FindAll(tile => !isEmptyMj(tile.value));
        foreach (var id in placed.Select(tile => tile.value).Distinct())
        {
            // The deal adds suit and honour faces two at a time, so three placed tiles of one such
            // face could become five but never an even number.
            if (placed.Count(tile => IsPair(tile.value, id)) % 2 != 0)
                yield return $"The tiles that match {id} are odd in number.";
            // The deal only fills a special face up to specialCount and takes none away.
            if ((isFlower(id) || isSeason(id)) && placed.Count(tile => tile.value == id) > level.specialCount)
                yield return $"There are more than {level.specialCount} tiles of the special face {id}.";
        }
    }

    private static IEnumerable<string> FindFaceFaults(EditorData level, List<Tile> bodies)
    {
        // Without open cells no face is dealt, and randomValue_New returns before it reads these
        // settings.
        if (!bodies.Exists(tile => isEmptyMj(tile.value)))
            yield break;

        if (level.pairsCount is < 1 or > 34)
            yield return $"pairsCount is {level.pairsCount}, not 1 to 34.";
        if (level.specialType == (int)SpecialType.Neither && level.specialCount != 0)
            yield return "specialCount is set, but specialType deals no flowers and seasons.";

        var (faces, least, most) = CountFaces(level, bodies);
        // The range ignores which faces are placed, so a trial deal on an empty layout follows,
        // without any search for an order.
        if (faces < least || faces > most)
            yield return $"The settings give {least} to {most} faces, not {faces}.";
        else if (!new MahjongLayout([], level.difficulty, level, null).ResetTiles(bodies, updateFree: false, isGenerate: true))
            yield return "The faces that the level places leave no room for the settings.";
    }

    private static IEnumerable<string> FindJarFaults(EditorData level, List<Tile> bodies)
    {
        // Strict levels match jars and elements by number; otherwise all share group 0. Two jars
        // for three elements each need exactly six.
        foreach (var size in bodies.Where(tile => isSpriteHome(tile.value) || isHomeSprite(tile.value))
            .GroupBy(tile => level.isStrictSprite ? getColorAndValue(tile.value).value : 0))
        {
            var room = size.Sum(tile => isSpriteHome(tile.value) ? SpriteHomeDepInfo.ParseCapacity(tile.param) : 0);
            var elements = size.Count(tile => isHomeSprite(tile.value));
            if (room != elements)
                yield return $"The jars take {room} elements, not {elements}.";
        }
    }

    /// <summary>
    /// Takes all units, since bodies lack locks and keys. Spare keys are no fault.
    /// </summary>
    private static IEnumerable<string> FindLockFaults(List<Tile> units)
    {
        foreach (var locks in units.Where(unit => isLock(unit.value)).GroupBy(unit => getColorAndValue(unit.value).value))
        {
            var keys = units.Count(unit => unit.value == getId(COLOR.KEY, locks.Key));
            if (keys < locks.Count())
                yield return $"{keys} keys can't open {locks.Count()} locks of number {locks.Key}.";
        }
    }

    /// <summary>How many faces a level has, and how many its settings allow.</summary>
    private static (int Faces, int Least, int Most) CountFaces(EditorData level, IEnumerable<Tile> units)
    {
        // Season or Flower alone also counts as Both, because the deal adds both groups for any
        // type but Neither.
        var special = (SpecialType)level.specialType == SpecialType.Neither
            ? 0
            : typeCount[SpecialType.Both] * level.specialCount;
        // With specialCount 1, pairsCount 10 and samePairMaxCount 3 this allows 8 + 20 = 28 to 8 +
        // 60 = 68 faces.
        return (
            units.Count(unit => isEmptyMj(unit.value) || isCommonMJ(unit.value)),
            special + 2 * level.pairsCount,
            special + 2 * level.pairsCount * Math.Max(level.samePairMaxCount, 1));
    }
}
