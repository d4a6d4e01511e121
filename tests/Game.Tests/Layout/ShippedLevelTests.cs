/*
 * Checks the shipped level data: levels must be legal, dealable and winnable, the mission table
 * must agree with the level files, and the tutorial must find its targets. Two FindFaults methods
 * yield messages, one from a level and trial deals of it, the other from a mission entry, so that
 * a failing test lists the faults together. An instance holds one open bundle for its test, and
 * Dispose closes it afterwards.
 */
namespace LanternTiles.Tests;

public sealed class ShippedLevelTests : IDisposable
{
    private readonly Bundle data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;

    [Fact]
    public void Every_level_is_legal_and_can_be_dealt_and_won()
    {
        var config = LevelTable.ReadDifficulties(data);
        // The query runs when Assert.Empty walks it, with levels handled in parallel, so
        // FindFaults must not share changing state between them.
        var faults = LevelTable.ReadLevels(data).AsParallel().SelectMany(file => FindFaults(file.Level, config).Select(fault => $"{file.Id}: {fault}"));
        Assert.Empty(faults);
    }

    private static IEnumerable<string> FindFaults(EditorData level, MahjongLayout.Config config)
    {
        foreach (var fault in LevelCheck.FindLevelFaults(level, config))
            yield return fault;
        List<PrebuildInfoUnit> deals = [];
        // Good deals arrive through the callback, failed attempts as a sum over the reports.
        var failures = LevelTest.Test(config, level, 25, new() { SkipSimulate = true }, deals.Add).Sum(report => report.failTimes);
        // With 25 deals, 75 failures still pass (25 is not below 25) and 76 do not.
        if (deals.Count < 0.25f * (deals.Count + failures)) // the shipped levels lie so far above that chance alone fails none
            yield return $"of {deals.Count + failures} attempts at a deal {failures} fail";
        // One deal that can be won is enough. If there is no deal at all, this is reported too.
        if (!deals.Exists(deal => LevelTable.IsWonWithCare(level, deal)))
            yield return "nobody wins it";
    }

    [Fact]
    public void Every_normal_level_has_a_file_of_its_own_and_is_called_as_hard_as_it_is()
    {
        const int otherModes = 10000; // from this number on
        var levels = LevelTable.ReadLevels(data).ToDictionary(file => file.Id, file => file.Level);
        // Mission entries are checked by place, the first being level 1. A file numbered past the
        // end of that list but below 10000 lacks an entry, and no two levels may share a guid.
        string[] faults =
        [
            .. Missions.SelectMany((mission, index) => FindFaults(mission, index + 1, levels.GetValueOrDefault(index + 1))),
            .. levels.Keys.Where(id => id > Missions.Length && id < otherModes).Select(id => $"mission.json.txt lacks level {id}"),
            .. levels.GroupBy(level => level.Value.guid, level => level.Key).Where(same => same.Count() > 1)
                .Select(same => $"Levels {string.Join(" and ", same)} have the same guid"),
        ];
        Assert.Empty(faults);
    }

    private MissionConfigUnit[] Missions => Json.Read<MissionConfig>(data.Load<string>("mission.json")!).units;

    private static IEnumerable<string> FindFaults(MissionConfigUnit mission, int number, EditorData? level)
    {
        if ((mission.LevelID, mission.MapID) != ($"{number}", $"{number}"))
            yield return $"mission.json.txt has level {mission.LevelID} with map {mission.MapID} in the place of level {number}";
        Player.splitLevelID(number, out var chapter, out _);
        if (mission.ChapterID != $"{chapter}")
            yield return $"Level {number} belongs to chapter {chapter}, where nobody finds it: mission.json.txt has it in {mission.ChapterID}";
        if (level is null)
        {
            yield return $"Level {number} has no file";
            // The comparison below needs the level's own difficulty, so a missing file ends the
            // check here.
            yield break;
        }
        // Compared are the grades into which the two numbers fall, so the numbers themselves may
        // differ.
        var (real, called) = (GameConfig.getDifficultLevel(level.difficulty), GameConfig.getDifficultLevel(mission.Difficult));
        if (real != called)
            yield return $"Level {number} is {real}, mission.json.txt calls it {called}";
    }

    /// <summary>While the wand works it would bring nothing.</summary>
    [Fact]
    public void No_level_with_a_wand_has_a_golden_tile()
    {
        // The ids become strings because they are matched with MapID, which is text.
        var withWand = LevelTable.ReadLevels(data).Where(file => Array.Exists(file.Level.units, unit => unit.v == (int)GameConfig.ITEM_TABLET.WAND))
            .Select(file => $"{file.Id}").ToHashSet();
        var missions = Missions.Where(mission => withWand.Contains(mission.MapID)).ToArray();
        // With no such mission the next check would pass without testing anything.
        Assert.NotEmpty(missions);
        Assert.Empty(missions.Where(mission => mission.dt2Probability != 0)
            .Select(mission => $"Level {mission.LevelID} has a wand: its dt2Probability in mission.json.txt has to be 0"));
    }

    [Fact]
    public void The_tutorial_finds_what_it_asks_for_in_its_levels()
    {
        var faults = LevelTable.FindGuideFaults(data);
        Assert.True(!faults.Any(), string.Join("\n", faults));
    }

    public void Dispose() => Assets.Close(data, withAssets: true);
}
