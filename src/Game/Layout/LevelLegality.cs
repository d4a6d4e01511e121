/*
 * Tests the rules that a level's record must keep, without building a board. checkMapLegal asks
 * them in a fixed order and returns the text of the first one broken, so a level with several
 * faults shows only one at a time. The single rules return the offending units or a bool, and can
 * be asked on their own. Those that compare places rely on the collision helpers, which write each
 * unit's size into its w and l; a check therefore changes the units it reads.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles;

/// <summary>Whether the game can play a level as it was drawn.</summary>
public static partial class LevelLegality
{
    /// <summary>Says which rule a level breaks first. Empty for a legal one.</summary>
    /// <param name="data">The level.</param>
    /// <param name="strict">All that the level holds must be among its goals.</param>
    public static string checkMapLegal(EditorData data, bool strict)
    {
        if (!isModeLegal(data, strict))
            return $"illegal strict:{strict} mode:{string.Join('|', data.modes.Select(mode => (MissionMode)mode))}, units don`t match";
        if (!checkElement(data, out var spritesNum, out var homeCapacity))
            return $"illegal homesprite: sprite num:{spritesNum}, home num:{homeCapacity}";
        if (findUnattachedArmour(data) is { } armour)
            return $"unattached armour:{armour.pos}";
        if (findIllegalIcing(data) is { Count: > 0 } icings)
            return $"illegal icing:{WritePlaces(icings)}";
        if (findUnattachedIcing(data) is { } icing)
            return $"unattached icing:{icing.pos}";
        if (findUnattachedGoblin(data) is { } goblin)
            return $"unattached Goblin:{goblin.pos}";
        if (findIllegalSprite(data) is { } sprite)
            return $"illegal layer sprite:{sprite.pos}";
        if (findIllegalBigSprite(data) is { Count: > 0 } sprites)
            return $"illegal big sprite:{WritePlaces(sprites)}";
        // Armour, icing and goblins had their turn above with texts of their own. The loop adds
        // the other kinds in attachPreds, so a kind added to that table is checked here without
        // further work.
        foreach (var (colour, isKind) in attachPreds)
        {
            if (findUnattachedUnit(data, isKind) is { } unit)
                return $"unattached {colour}: {unit.pos}";
        }
        if (checkKeyAndLock(data) is { Length: > 0 } fault)
            return fault;
        if (!isPairLegal(data))
            return $"illegal pair:{data.units.Length}, units num is odd";
        // Units of different attach kinds may share a place, as a lock and its tile do. Two locks
        // there, or two plain tiles that overlap on one layer, are a conflict.
        if (FindEditorDataConflict(data) is { } conflict)
            return $"conflict unit at: {conflict.pos}";
        return "";
    }

    private static string WritePlaces(List<EditorMJUnit> units) => string.Join(',', units.Select(unit => unit.pos));

    /// <summary>Each goal has what it needs, and a normal level nothing of that kind.</summary>
    public static bool isModeLegal(EditorData data, bool strict)
    {
        // A level without units passes whatever its goals are, so callers must test for emptiness
        // themselves.
        if (data.units.Length == 0)
            return true;

        // The goals that the units could serve. Element needs both elements and jars, so elements
        // alone don't count as held.
        var held = s_m2PreUnit.Where(mode => mode.Value(data)).Select(mode => mode.Key).ToHashSet();
        foreach (var mode in data.modes.Select(mode => (MissionMode)mode))
        {
            // A mode without a rule in s_m2PreUnit is only logged and doesn't make the level
            // illegal.
            if (mode != MissionMode.Normal && !s_m2PreUnit.ContainsKey(mode))
                Util.LogF(LogLevel.Error, "unchecked mission mode: {0}", (int)mode);
            else if (mode == MissionMode.Normal ? held.Count > 0 : !held.Contains(mode))
                return false;
        }
        // The loop asked whether each goal has its units; strict also asks the reverse. A level
        // with runes and sprites but only the goal Rune passes when not strict and fails when
        // strict.
        return !strict || held.All(mode => data.modes.Contains((int)mode));
    }

    /// <summary>The jars have room for all elements and no more.</summary>
    public static bool checkElement(EditorData data, out int spritesNum, out int homeCapacity)
    {
        // Both numbers are set even on failure, because the caller prints them. A level with
        // neither elements nor jars passes with 0 and 0.
        spritesNum = data.units.Count(unit => isHomeSprite(unit.v));
        homeCapacity = data.units.Where(unit => isSpriteHome(unit.v)).Sum(unit => SpriteHomeDepInfo.ParseCapacity(unit.param));
        return spritesNum == homeCapacity;
    }

    /// <summary>
    /// A unit is attached only when a real body has exactly the same position; overlapping one is
    /// not enough.
    /// </summary>
    public static EditorMJUnit? findUnattachedArmour(EditorData data) => findUnattachedUnit(data, isArmour);
    public static EditorMJUnit? findUnattachedIcing(EditorData data) => findUnattachedUnit(data, isIcing);
    public static EditorMJUnit? findUnattachedGoblin(EditorData data) => findUnattachedUnit(data, isGoblin);

    /// <summary>The first unit of a kind that doesn't sit on a tile.</summary>
    public static EditorMJUnit? findUnattachedUnit(EditorData data, Predicate<int> isKind) => Array.Find(data.units,
        unit => isKind(unit.v) && !Array.Exists(data.units, tile => isRealBodyMj(tile.v) && tile.pos == unit.pos));

    /// <summary>Two icings that hold one another for ever.</summary>
    public static List<EditorMJUnit> findIllegalIcing(EditorData data) => FindTwo(data, isIcing, (a, b) =>
    {
        if (a.y != b.y)
            return false;
        // The icings must share a stretch of edge: they touch along one axis and overlap along the
        // other. With sizes of 1, centres 2 apart in x and 1 in z are a fault, but 2 and 2 meet
        // only at a corner. One IcingHalfVertical in the pair lifts the ban side by side, one
        // IcingHalf the ban above and below.
        return (!isEither(ICING.IcingHalfVertical) && isUnitXNear(a, b) && isUnitZCollision(a, b))
            || (!isEither(ICING.IcingHalf) && isUnitZNear(a, b) && isUnitXCollision(a, b));

        bool isEither(ICING kind) => a.v == (int)kind || b.v == (int)kind;
    });

    /// <summary>Sprites stand on the lowest layer.</summary>
    public static EditorMJUnit? findIllegalSprite(EditorData data) => Array.Find(data.units, unit => isSprite(unit.v) && unit.y != 0);

    /// <summary>Two sprites of which a big one stands in the other's way up.</summary>
    public static List<EditorMJUnit> findIllegalBigSprite(EditorData data) => FindTwo(data, isSprite,
        (a, b) => (a.v == (int)SPRITE.SpriteBig || b.v == (int)SPRITE.SpriteBig) && isUnitXCollision(a, b));

    private static List<EditorMJUnit> FindTwo(EditorData data, Predicate<int> isKind, Func<EditorMJUnit, EditorMJUnit, bool> isFault)
    {
        var units = Array.FindAll(data.units, unit => isKind(unit.v));
        for (var i = 0; i < units.Length; i++)
        {
            // Looking only at later units asks each pair once and in one order, so isFault must
            // give the same answer both ways round. For the last unit the start equals the length,
            // which FindIndex allows and answers with -1.
            var other = Array.FindIndex(units, i + 1, unit => isFault(units[i], unit));
            if (other >= 0)
                return [units[i], units[other]];
        }
        // An empty list, not null, means no fault; checkMapLegal tests its Count.
        return [];
    }

    /// <summary>Each lock needs a key of its number.</summary>
    public static string checkKeyAndLock(EditorData data)
    {
        var units = data.units.Select(unit => getColorAndValue(unit.v)).ToList();
        foreach (var locks in units.Where(unit => unit.color == (int)COLOR.LOCK).GroupBy(unit => unit.value))
        {
            // Spare keys are fine: 2 locks pass with 3 keys and fail with 1. Keys whose number has
            // no lock are never looked at, since the groups come from the locks.
            var keys = units.Count(unit => unit == new MJ((int)COLOR.KEY, locks.Key));
            if (keys < locks.Count())
                return $"illegal key {locks.Key} num {keys}, lock {locks.Count()}";
        }
        return "";
    }

    /// <summary>
    /// Attached units have no body and single units go alone, so neither counts. Open faces do
    /// count, as they will be dealt in pairs.
    /// </summary>
    public static bool isPairLegal(EditorData data) => data.units.Count(unit => isRealBodyMj(unit.v) && !isSingleMj(unit.v)) % 2 == 0;

    /// <summary>What the first unit that overlaps another one overlaps.</summary>
    public static EditorMJUnit? FindEditorDataConflict(EditorData data)
    {
        foreach (var unit in data.units)
        {
            var isConflict = CreateConflictTilePred(unit);
            // A unit overlaps itself and has its own attach kind, so without the first test every
            // unit would be a conflict.
            if (Array.Find(data.units, other => other != unit && isConflict(other)) is { } conflict)
                return conflict;
        }
        return null;
    }
}
