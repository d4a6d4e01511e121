namespace LanternTiles.Tests;

public sealed class ShippedLevelTests : IDisposable
{
    private readonly Bundle data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;

    [Fact]
    public void Every_level_is_legal_and_can_be_dealt_and_won()
    {
        var config = LevelTable.ReadDifficulties(data);
        var faults = LevelTable.ReadLevels(data).AsParallel().SelectMany(file => FindFaults(file.Level, config).Select(fault => $"{file.Id}: {fault}"));
        Assert.Empty(faults);
    }

    private static IEnumerable<string> FindFaults(EditorData level, MahjongLayout.Config config)
    {
        foreach (var fault in LevelCheck.FindLevelFaults(level, config))
            yield return fault;
        List<PrebuildInfoUnit> deals = [];
        var failures = LevelTest.Test(config, level, 25, new() { SkipSimulate = true }, deals.Add).Sum(report => report.failTimes);
        if (deals.Count < 0.25f * (deals.Count + failures)) // the shipped levels lie so far above that chance alone fails none
            yield return $"of {deals.Count + failures} attempts at a deal {failures} fail";
        if (!deals.Exists(deal => LevelTable.IsWonWithCare(level, deal)))
            yield return "nobody wins it";
    }

    [Fact]
    public void Every_normal_level_has_a_file_of_its_own_and_is_called_as_hard_as_it_is()
    {
        var levels = LevelTable.ReadLevels(data);
        var missions = Json.Read<MissionConfig>(data.Load<string>("mission.json")!).units;
        const int otherModes = 10000; // from this number on
        Assert.Equal(
            levels.Where(file => file.Id < otherModes).Select(file => ($"{file.Id}", $"{file.Id}", GameConfig.getDifficultLevel(file.Level.difficulty))),
            missions.Select(mission => (mission.LevelID, mission.MapID, GameConfig.getDifficultLevel(mission.Difficult))));
        Assert.All(missions, mission => // a level that is in another chapter than its number says is never found
        {
            Player.splitLevelID(int.Parse(mission.LevelID), out var chapter, out _);
            Assert.Equal($"{chapter}", mission.ChapterID);
        });
        Assert.Distinct(levels.Select(file => file.Level.guid));
    }

    /// <summary>While the wand works it would bring nothing.</summary>
    [Fact]
    public void No_level_with_a_wand_has_a_golden_tile()
    {
        var withWand = LevelTable.ReadLevels(data).Where(file => Array.Exists(file.Level.units, unit => unit.v == (int)GameConfig.ITEM_TABLET.WAND))
            .Select(file => $"{file.Id}").ToHashSet();
        var missions = Json.Read<MissionConfig>(data.Load<string>("mission.json")!).units.Where(mission => withWand.Contains(mission.MapID)).ToArray();
        Assert.NotEmpty(missions);
        Assert.All(missions, mission => Assert.Equal(0, mission.dt2Probability));
    }

    [Fact]
    public void The_tutorial_finds_what_it_asks_for_in_its_levels()
    {
        var faults = LevelTable.FindGuideFaults(data);
        Assert.True(!faults.Any(), string.Join("\n", faults));
    }

    public void Dispose() => Assets.Close(data, withAssets: true);
}
