/*
 * Counts the units on the board by kind and shows a line of text for each count. The table
 * counters pairs a label with a function; initCounts makes one text for each entry, and
 * updateEditorSpeaicalTextInfo matches texts and entries by position. Before initCounts has run
 * there are no texts and nothing is shown. Placing, removing and turning units over call the
 * update.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles;

// What stands on the board, counted.
public partial class EditorMap
{
    /// <summary>
    /// Takes all units rather than one, so that an entry can also sum or count distinct ones.
    /// </summary>
    private delegate int Counter(EditorMJUnit[] units);

    /// <summary>
    /// The order here is the order on the panel. Entries count independently, so one unit may add
    /// to several lines, as a rune does to "rune" and "rune(type)".
    /// </summary>
    private static readonly (string Label, Counter Count)[] counters =
    [
        ("Empty", CountOf(isEmptyMj)),
        ("Common", CountOf(isCommonMJ)),
        ("Booster", CountOf(isItem)),
        ("booster(tip)", CountOf((int)ITEM_TABLET.TIPS)),
        ("booster(hammer)", CountOf((int)ITEM_TABLET.HAMMER)),
        ("booster(fire)", CountOf((int)ITEM_TABLET.DASH)),
        ("booster(wand)", CountOf((int)ITEM_TABLET.WAND)),
        ("rune", CountOf(isRune)),
        ("rune(type)", units => units.Where(unit => isRune(unit.v)).Distinct(MapEditorScene2D.unitValueCmp).Count()),
        ("sprite(small)", CountOf((int)SPRITE.SpriteSmall)),
        ("sprite(big)", CountOf((int)SPRITE.SpriteBig)),
        ("goblin(small)", CountOf((int)GOBLIN.GoblinSmall)),
        ("goblin(middle)", CountOf((int)GOBLIN.GoblinMid)),
        ("goblin(big)", CountOf((int)GOBLIN.GoblinBig)),
        ("icing(half)", CountOf((int)ICING.IcingHalf)),
        ("icing(vertical)", CountOf((int)ICING.IcingHalfVertical)),
        ("icing(whole)", CountOf((int)ICING.IcingFull)),
        ("stone", CountOf(isRock)),
        ("armor", CountOf(isArmour)),
        ("candy(booster)", CountOf(isItemReplacedDessertMJ)),
        ("element", CountOf(isHomeSprite)),
        ("element jar", CountOf(isSpriteHome)),
        ("capacity of jar", units => units.Where(unit => isSpriteHome(unit.v)).Sum(unit => SpriteHomeDepInfo.ParseCapacity(unit.param))),
        ("ghost(small)", CountOf((int)GHOST.GhostSmall)),
        ("ghost(big)", CountOf((int)GHOST.GhostBig)),
        ("armor expert", CountOf(isArmourer)),
        ("flop", units => units.Count(unit => unit.flopBackForver)),
    ];

    private readonly Text star1Value = null!, star2Value = null!, star3Value = null!;

    /// <summary>The columns that the counts stand in, and what shows one.</summary>
    private readonly List<Node> countColumns = [];
    private readonly Template countPb = null!;
    private readonly List<Text> countTexts = [];

    private static Counter CountOf(Predicate<int> isKind) => units => units.Count(unit => isKind(unit.v));
    /// <summary>
    /// The enum values above are cast to int to reach this overload.
    /// </summary>
    private static Counter CountOf(int id) => CountOf(v => v == id);

    private void initCounts()
    {
        // Rounds up so that every entry finds a column: 27 entries in 4 columns give (27 + 3) / 4
        // = 7, and the last column holds 6. There must be at least one column, or this divides by
        // zero.
        var perColumn = (counters.Length + countColumns.Count - 1) / countColumns.Count;
        for (var i = 0; i < counters.Length; i++)
            countTexts.Add(countPb.Make<Text>(countColumns[i / perColumn]));
    }

    public void updateEditorSpeaicalTextInfo()
    {
        EditorMJUnit[] units = [.. dictUnits.Keys];
        foreach (var (text, (label, count)) in countTexts.Zip(counters))
        {
            var number = count(units);
            text.Value = $"{label}: {number}";
            // A count of 0 is dimmed instead of hidden, so the lines keep their places.
            text.Alpha = number == 0 ? 0.55f : 1;
        }
    }
}
