/*
 * Checks a drawn level in three stages and reports what would spoil its play. No tiles, an unknown
 * id or a rule broken in checkMapLegal ends the check at once, since the later stages build on
 * those rules. Then overhangs, pairs, faces, jars, goals and settings are checked together, and
 * their faults come back in one list. Only when that list is empty does MahjongLayout try to deal
 * the level, because a trial deal says little about a level already known to be faulty.
 */
using static LanternTiles.GameConfig;
using static LanternTiles.MahjongLayout;

namespace LanternTiles;

/// <summary>What a level must keep, or it can't be played or its deals fail.</summary>
public static class LevelCheck
{
    /// <summary>Says what is wrong with a level. Nothing for a legal one that can be dealt and cleared.</summary>
    public static IReadOnlyList<string> FindLevelFaults(EditorData level, Config? config = null)
    {
        // checkMapLegal finds no fault in a level without units, so emptiness has to be caught
        // here.
        if (level.units.Length == 0)
            return ["The level has no tiles."];
        // Kinds and sizes are looked up by id from here on, so unknown ids are reported first, one
        // line for each unit. An empty id passes: it marks a tile whose face the deal chooses.
        if (Array.FindAll(level.units, unit => !isEmptyMj(unit.v) && !isKnown(unit.v)) is { Length: > 0 } unknown)
            return [.. unknown.Select(unit => $"The unit at {unit.pos} has the id {unit.v}, which doesn't exist.")];
        if (LevelLegality.checkMapLegal(level, strict: true) is { Length: > 0 } illegal)
            return [illegal];

        List<Tile> units = [.. level.units.Select(unit => Unit2Tile(unit, true))];
        // units also keeps what has no body of its own, which FindGoalFaults needs. bodies can
        // still hold tiles with an open face, so the checks below filter those for themselves.
        List<Tile> bodies = units.FindAll(unit => isRealBodyMj(unit.value));
        string[] faults =
        [
            .. bodies.Where(tile => isGroupUnit(tile.value)).Select(tile => $"The group unit at {tile.pos} is not for levels."),
            .. FindOverhangs(bodies),
            .. FindPairFaults(level, bodies),
            .. FindFaceFaults(level, bodies),
            .. FindJarFaults(level, bodies),
            .. FindGoalFaults(level, units, config),
            .. FindSettingFaults(level),
        ];
        if (faults.Length > 0)
            return faults;

        // Tiles that hold one another for ever, keys behind their own locks and too much armour show only in play.
        var layout = new MahjongLayout(units, level.difficulty, level, config) { MaxShuffleTimes = 200 };
        // Null means that no attempt within MaxShuffleTimes succeeded. A larger limit makes this
        // check more patient, but slower on levels that can't be dealt.
        return layout.Generate(fix: false, default) is null ? ["No deal of 200 can be cleared."] : [];
    }

    private static IEnumerable<string> FindSettingFaults(EditorData level)
    {
        if (level.star.Length != StarPosRate.Count)
            yield return $"The level can't be won: star has {level.star.Length} numbers, not {StarPosRate.Count}.";
        // Without a wand a dessertTime of 0 is legal, so the setting is only looked at when a unit
        // has that id.
        if (level.dessertTime <= 0 && Array.Exists(level.units, unit => unit.v == (int)ITEM_TABLET.WAND))
            yield return "There is a wand, but dessertTime is 0.";
    }

    /// <summary>Only the next layer holds a tile down. What lies higher has to stand on something that does.</summary>
    private static IEnumerable<string> FindOverhangs(List<Tile> bodies) =>
        from tile in bodies
        from upper in bodies.Where(upper => upper.pos.y > tile.pos.y + 1 && Overlap(tile, upper))
        where !bodies.Exists(one => one.pos.y > tile.pos.y && one.pos.y < upper.pos.y && Overlap(one, tile) && Overlap(one, upper))
        select $"The tile at {tile.pos} can be taken although that at {upper.pos} covers it.";

    /// <summary>Seen from above, whatever their layers.</summary>
    private static bool Overlap(Tile one, Tile other)
    {
        // The sizes count from the centre to the edge, so two units overlap when their centres are
        // nearer than both sizes together. With widths of 1 and 1, centres 1 apart overlap, while
        // centres 2 apart only touch.
        getMJWL(one.value, out var width, out var length);
        getMJWL(other.value, out var otherWidth, out var otherLength);
        return Math.Abs(one.pos.x - other.pos.x) < width + otherWidth && Math.Abs(one.pos.z - other.pos.z) < length + otherLength;
    }

    private static IEnumerable<string> FindPairFaults(EditorData level, List<Tile> bodies)
    {
        // Single units leave alone and open faces are not chosen yet, so neither can spoil a pair.
        List<Tile> placed = bodies.FindAll(tile => !isSingleMj(tile.value) && !isEmptyMj(tile.value));
        foreach (var id in placed.Select(tile => tile.value).Distinct())
        {
            // isPairLegal sees only the total. Three tiles of one face and one of another make 4
            // and pass there, but here 3 and 1 are both odd and both are reported.
            if (placed.Count(tile => IsPair(tile.value, id)) % 2 != 0)
                yield return $"The tiles that match {id} are odd in number.";
            // This limit is for the exact id, not for all that match it. With a specialCount of 1,
            // a second tile of the same flower is one too many.
            if ((isFlower(id) || isSeason(id)) && placed.Count(tile => tile.value == id) > level.specialCount)
                yield return $"There are more than {level.specialCount} tiles of the special face {id}.";
        }
    }

    private static IEnumerable<string> FindFaceFaults(EditorData level, List<Tile> bodies)
    {
        // The settings only matter for faces that the deal must choose. A level with every face
        // drawn skips these checks.
        if (!bodies.Exists(tile => isEmptyMj(tile.value)))
            yield break;

        if (level.pairsCount is < 1 or > 34)
            yield return $"pairsCount is {level.pairsCount}, not 1 to 34.";
        if (level.specialType == (int)SpecialType.Neither && level.specialCount != 0)
            yield return "specialCount is set, but specialType deals no flowers and seasons.";

        var (faces, least, most) = CountFaces(level, bodies);
        // The count comes first because it is cheap and names the numbers. Only a count that fits
        // is tried out with ResetTiles, which can still fail because of the faces already placed.
        if (faces < least || faces > most)
            yield return $"The settings give {least} to {most} faces, not {faces}.";
        else if (!new MahjongLayout([], level.difficulty, level, null).ResetTiles(bodies, updateFree: false, isGenerate: true))
            yield return "The faces that the level places leave no room for the settings.";
    }

    private static IEnumerable<string> FindJarFaults(EditorData level, List<Tile> bodies)
    {
        // Strict levels are balanced for each number, others as one group under key 0. If a jar of
        // number 1 has room for 3 and the 3 elements have number 2, checkElement passes with 3 and
        // 3, but strict grouping reports 3 against 0 and 0 against 3.
        foreach (var size in bodies.Where(tile => isSpriteHome(tile.value) || isHomeSprite(tile.value))
            .GroupBy(tile => level.isStrictSprite ? getColorAndValue(tile.value).value : 0))
        {
            var room = size.Sum(tile => isSpriteHome(tile.value) ? SpriteHomeDepInfo.ParseCapacity(tile.param) : 0);
            var elements = size.Count(tile => isHomeSprite(tile.value));
            if (room != elements)
                yield return $"The jars take {room} elements, not {elements}.";
        }
    }

    /// <summary>Units that play loses, or that the first match sets free.</summary>
    private static IEnumerable<string> FindGoalFaults(EditorData level, List<Tile> units, Config? config)
    {
        // Keyed by position for the goblin lookup and for IsTileFree. Two bodies at one position
        // would make this constructor throw, so it relies on the conflict check in checkMapLegal.
        var bodies = new OrderedDictionary<Int3, Tile>(units.Where(unit => isRealBodyMj(unit.value)).Select(unit => KeyValuePair.Create(unit.pos, unit)));
        // The indexer throws when no body is there. checkMapLegal has already made sure that each
        // goblin shares its position with one.
        foreach (var goblin in units.Where(unit => isGoblin(unit.value) && !IsTile(bodies[unit.pos].value)))
            yield return $"The goblin at {goblin.pos} sits on no tile.";
        foreach (var sprite in units.Where(unit => isSprite(unit.value) && !bodies.Values.Any(tile => HoldsSprite(tile, unit))))
            yield return $"No tile stands above the sprite at {sprite.pos}.";

        var layout = new MahjongLayout(units, level.difficulty, level, config);
        // Asked while the whole board still stands, so a creature that is free here has nothing to
        // wait for.
        foreach (var creature in bodies.Values.Where(unit => isCreature(unit.value) && layout.IsTileFree(unit, bodies)))
            yield return $"Nothing holds the creature at {creature.pos}: it leaves with the first match.";

        // Creatures, elements and jars have bodies too, but a goblin can't sit on them.
        static bool IsTile(int id) => !isCreature(id) && !isHomeSprite(id) && !isSpriteHome(id);
    }

    /// <summary>The tile lies wholly above the sprite in its column, on whatever layer.</summary>
    public static bool HoldsSprite(Tile tile, Tile sprite)
    {
        getMJWL(tile.value, out var width, out var length);
        getMJWL(sprite.value, out var spriteWidth, out var spriteLength);
        // The near edge of the tile may touch the far edge of the sprite in z, but in x they must
        // truly overlap. With lengths of 1 and 2, the tile must be at least 3 further on; with
        // widths of 1 and 2, it must be less than 3 aside.
        return tile.pos.z - sprite.pos.z >= spriteLength + length && Math.Abs(tile.pos.x - sprite.pos.x) < spriteWidth + width;
    }

    /// <summary>How many faces a level has, and how many its settings allow.</summary>
    internal static (int Faces, int Least, int Most) CountFaces(EditorData level, IEnumerable<Tile> units)
    {
        // With Neither, specialCount has no say. Otherwise the special faces raise both bounds by
        // the same number.
        var special = (SpecialType)level.specialType == SpecialType.Neither
            ? 0
            : typeCount[SpecialType.Both] * level.specialCount;
        // With 10 pairsCount, no specials and a samePairMaxCount of 2, the bounds are 20 and 40. A
        // samePairMaxCount of 0 counts as 1, which makes both bounds equal.
        return (
            units.Count(unit => isEmptyMj(unit.value) || isCommonMJ(unit.value)),
            special + 2 * level.pairsCount,
            special + 2 * level.pairsCount * Math.Max(level.samePairMaxCount, 1));
    }
}
