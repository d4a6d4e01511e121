using static LanternTiles.GameConfig;

namespace LanternTiles;

// What a level's units are to each other, told from the record alone.
public static partial class LevelLegality
{
    /// <summary>
    /// The kinds of unit that sit on another one, counted from 1. Kind 0 takes a place of its own.
    /// </summary>
    private static readonly (COLOR Colour, Predicate<int> IsKind)[] attachPreds =
    [
        (COLOR.FLOP, isFLOP), (COLOR.GOBLIN, isGoblin), (COLOR.ARMOUR, isArmour), (COLOR.ICING, isIcing),
        (COLOR.MAGIC_HOLDER, isMagicHolder), (COLOR.LOCK, isLock), (COLOR.KEY, isKey),
    ];

    /// <summary>What a level must hold to have a goal.</summary>
    private static readonly Dictionary<MissionMode, Predicate<EditorData>> s_m2PreUnit = new()
    {
        [MissionMode.Rune] = data => Holds(data, isRune),
        [MissionMode.Sprite] = data => Holds(data, isSprite),
        [MissionMode.Goblin] = data => Holds(data, isGoblin),
        [MissionMode.Element] = data => Holds(data, isHomeSprite) && Holds(data, isSpriteHome),
        [MissionMode.Collect] = data => Holds(data, isCollection),
    };

    private static bool Holds(EditorData data, Predicate<int> isKind) => Array.Exists(data.units, unit => isKind(unit.v));

    public static int getAttachType(EditorMJUnit unit) => getAttachType(unit.v);

    public static int getAttachType(int id) => Array.FindIndex(attachPreds, kind => kind.IsKind(id)) + 1;

    /// <summary>Units that can't both stay: they overlap, and neither sits on the other.</summary>
    public static Predicate<EditorMJUnit> CreateConflictTilePred(EditorMJUnit unit) =>
        other => isUnitCollision(unit, other) && getAttachType(unit) == getAttachType(other);

    public static bool isUnitCollision(EditorMJUnit a, EditorMJUnit b) =>
        a.y == b.y && isUnitXCollision(a, b) && isUnitZCollision(a, b, skipUpdateWL: true);

    /// <param name="a">One unit.</param>
    /// <param name="b">The other.</param>
    /// <param name="skipUpdateWL">The units know their sizes already.</param>
    public static bool isUnitXCollision(EditorMJUnit a, EditorMJUnit b, bool skipUpdateWL = false)
    {
        updateWL(a, b, skipUpdateWL);
        return Math.Abs(a.x - b.x) < a.w + b.w;
    }

    public static bool isUnitZCollision(EditorMJUnit a, EditorMJUnit b, bool skipUpdateWL = false)
    {
        updateWL(a, b, skipUpdateWL);
        return Math.Abs(a.z - b.z) < a.l + b.l;
    }

    /// <summary>The units touch side by side.</summary>
    public static bool isUnitXNear(EditorMJUnit a, EditorMJUnit b, bool skipUpdateWL = false)
    {
        updateWL(a, b, skipUpdateWL);
        return Math.Abs(a.x - b.x) == a.w + b.w;
    }

    /// <summary>One unit touches the other from above or below.</summary>
    public static bool isUnitZNear(EditorMJUnit a, EditorMJUnit b, bool skipUpdateWL = false)
    {
        updateWL(a, b, skipUpdateWL);
        return Math.Abs(a.z - b.z) == a.l + b.l;
    }

    /// <summary>Level files carry the sizes that are noted here.</summary>
    private static void updateWL(EditorMJUnit a, EditorMJUnit b, bool skip)
    {
        if (skip)
            return;
        getMJWL(a.v, out a.w, out a.l);
        getMJWL(b.v, out b.w, out b.l);
    }
}
