/*
 * Proves that the level check notices levels that can't be dealt or won. Each case takes a sound
 * level from `DealTests.Level`, breaks one thing in it and expects at least one fault. The cases
 * address units by index, so they depend on the order in which that method adds them.
 */
namespace LanternTiles.Tests;

public class LevelCheckTests
{
    /// <summary>
    /// Each row names the mechanic, the fault and the change that causes it. Indexes 0 to 35 are
    /// the cells, and what a mechanic adds comes after them: 36 is the jar in "jars", and the last
    /// unit in "locks" is the second key. Units 7 and 24 stand on one another, so a pair there can
    /// never be free together. Twenty faces are too many because 36 cells hold 18 pairs, and one
    /// pair for each of ten faces is too few.
    /// </summary>
    public static TheoryData<string, string, Action<EditorData>> Faults => new()
    {
        { "plain", "no cells", level => level.units = [] },
        { "plain", "a kind that doesn't exist", level => Add(level, MissionMode.Normal, level.units[0].pos, (int)GameConfig.ICING.IcingHalfVertical + 1) },
        { "plain", "two stars", level => level.star = [10, 20] },
        { "plain", "a wand without dessert time", level => Add(level, MissionMode.Normal, new Int3(20, 0, 0), (int)GameConfig.ITEM_TABLET.WAND) },
        { "plain", "a goal without its units", level => level.modes = [1] },
        { "plain", "odd cells", level => level.units = level.units[1..] },
        { "plain", "two tiles at one place", level => level.units[0].pos = level.units[1].pos },
        { "plain", "a tile that hangs over another one", level => level.units[0].pos = level.units[1].pos + new Int3(0, 2, 0) },
        { "plain", "too many faces", level => level.pairsCount = 35 },
        { "plain", "more faces than tiles", level => level.pairsCount = 20 },
        { "plain", "too few pairs of a face", level => level.samePairMaxCount = 1 },
        { "plain", "no flowers asked for", level => level.specialCount = 1 },
        { "plain", "one fixed face", level => level.units[0].v = level.units[1].v = level.units[2].v = 41 },
        { "plain", "a pair above itself", level => level.units[7].v = level.units[24].v = 41 },
        { "flowers", "a flower too often", level => level.units[0].v = level.units[1].v = 51 },
        { "locks", "no key", level => level.units[^1].v = Boards.Key1 + 2 },
        { "locks", "key below its own lock", level => level.units[^1].pos = level.units[2].pos },
        { "locks", "key without a tile", level => level.units[^1].pos = new Int3(40, 0, 0) },
        { "jars", "room left in the jar", level => level.units[36].param = "3" },
        { "armour", "armour of one kind on all", level => level.units = [.. level.units[..36], .. level.units[..36].Select(unit => new EditorMJUnit(unit.pos, Boards.ArmourOpen))] },
        { "jars", "a goblin on a jar", level => Add(level, MissionMode.Goblin, new Int3(20, 0, 0), (int)GameConfig.GOBLIN.GoblinSmall) },
        { "plain", "two goblins on a tile", level =>
        {
            Add(level, MissionMode.Goblin, level.units[0].pos, (int)GameConfig.GOBLIN.GoblinSmall);
            // The first goblin has a tile to itself; this second one at the same place makes the
            // fault.
            Add(level, MissionMode.Goblin, level.units[0].pos, (int)GameConfig.GOBLIN.GoblinBig);
        } },
        { "plain", "a sprite above all tiles", level => Add(level, MissionMode.Sprite, new Int3(0, 0, 20), (int)GameConfig.SPRITE.SpriteSmall) },
        { "plain", "a ghost that nothing holds", level => Add(level, MissionMode.Normal, new Int3(20, 0, 0), (int)GameConfig.GHOST.GhostSmall) },
        { "plain", "a creature that nothing holds", level => Add(level, MissionMode.Collect, new Int3(20, 0, 0), (int)GameConfig.COLLECTION.CollectionSmall) },
    };

    /// <summary>
    /// Adds a unit together with the goal it belongs to, so that a missing goal isn't what gets
    /// reported.
    /// </summary>
    private static void Add(EditorData level, MissionMode goal, Int3 place, int id)
    {
        // Normal gives way to a real goal, but other goals stay: in "jars" the element goal
        // remains beside the goblin one.
        level.modes = [.. level.modes.Where(mode => mode != (int)MissionMode.Normal), (int)goal];
        level.units = [.. level.units, new EditorMJUnit(place, id)];
    }

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_level_that_can_not_be_dealt_is_found(string mechanic, string fault, Action<EditorData> spoil)
    {
        var level = DealTests.Level(mechanic);
        // The level has to be sound before it is spoiled, or the last assertion would prove
        // nothing.
        Assert.Empty(LevelCheck.FindLevelFaults(level));

        spoil(level);
        // Any fault satisfies this, so a new row should break nothing besides what it names. The
        // text is shown when no fault is found.
        Assert.True(LevelCheck.FindLevelFaults(level).Count > 0, fault);
    }
}
