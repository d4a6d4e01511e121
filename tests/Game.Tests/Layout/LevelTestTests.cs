/*
 * Covers the simulator that plays a level many times and reports on each game. `Test` first
 * refuses levels that can't be played, then takes its deals from the level's prebuilt ones or
 * makes new ones, and plays each as often as the config asks. The small `Level` builder keeps
 * every case readable.
 */
using static LanternTiles.LevelTest;
using static LanternTiles.Tests.Boards;

namespace LanternTiles.Tests;

public class LevelTestTests
{
    /// <summary>A level of open cells in rows of ten, with more units.</summary>
    private static EditorData Level(int openCells, params Tile[] units) => new()
    {
        modes = [0],
        pairsCount = 4,
        samePairMaxCount = 9,
        units =
        [
            .. Enumerable.Range(0, openCells).Select(i => new EditorMJUnit(new Int3(i % 10 * 2, 0, i / 10 * 2), 0)),
            .. units.Select(unit => new EditorMJUnit(unit.pos, unit.value, unit.param!)),
        ],
    };

    [Fact]
    public void An_unfit_level_is_reported_once()
    {
        // Expects a single report with index -1 that holds nothing but the error.
        string? Fault(EditorData level, int times = 5)
        {
            var report = Assert.Single(Test(null, level, times));
            Assert.Equal(new TestInfo(-1, report.err), report);
            return report.err;
        }

        Assert.Equal("牌为空 (there are no tiles)", Fault(Level(0)));
        Assert.Equal("牌数量为奇数 (an odd number of tiles)", Fault(Level(13)));
        // The hammer makes 13 cells, but it is removed alone and leaves 12 to pair. The odd count
        // is therefore no error here, and the check for zero games is reached.
        Assert.Equal("测试次数为0 (no games to play)", Fault(Level(12, At(30, 0, 0, Boards.Hammer)), 0));
        var many = Level(12);
        many.pairsCount = 35;
        Assert.Equal("牌对数量必须大于0，小于35 (the number of different faces must be 1 to 34)", Fault(many));
        var flowers = Level(10, At(30, 0, 0, 51), At(34, 0, 0, 51));
        flowers.specialCount = 1;
        Assert.Equal("花牌和季节牌的数量必须小于1 (at most 1 of each flower and season may lie there)", Fault(flowers));
    }

    [Fact]
    public void Each_deal_is_played_as_often_as_asked()
    {
        List<PrebuildInfoUnit> deals = [];
        // `ToList` plays all games before `deals` is read, since the callback fills it along the
        // way.
        var reports = Test(null, Level(40), 5, new TestConfig { TryTimesPerLayout = 3 }, deals.Add).ToList();

        // Three games share a layout, so only games 0 and 3 make a new one, and the callback sees
        // two deals of 40 tiles.
        Assert.Equal([1, 0, 0, 1, 0], reports.Select(report => report.successGenerateTimes));
        Assert.All(reports, (report, i) => Assert.Equal((i, null), (report.index, report.err)));
        Assert.Equal([40, 40], deals.Select(deal => deal.tiles.Length));
    }

    [Fact]
    public void Prebuilt_deals_are_taken_in_turn()
    {
        var level = Level(0, At(0, 0, 0), At(4, 0, 0));
        // The second deal can't be won: its tiles lie on one another.
        level.prebuildInfo = new PrebuildInfo
        {
            units = [new() { tiles = [At(0, 0, 0), At(4, 0, 0)] }, new() { tiles = [At(0, 0, 0), At(0, 1, 0)] }],
        };
        var config = new TestConfig { UsePrebuild = true };
        var reports = Test(null, level, 4, config, _ => Assert.Fail("no deal was made afresh"));
        // Four games over two deals use each twice, in the order 0, 1, 0, 1.
        Assert.Equal([true, false, true, false], reports.Select(report => report.win));
    }

    [Fact]
    public void Blockers_stand_again_in_every_run()
    {
        // The lock's key lies under the locked tile: no run can be won.
        var level = Level(0,
            At(0, 0, 0), At(0, 1, 0), At(4, 0, 0), At(8, 0, 0), At(0, 1, 0, Lock1), At(0, 0, 0, Key1));
        level.fix = true;
        var reports = Test(null, level, 6, new TestConfig { TryTimesPerLayout = 3, SkipSimulate = true });
        // A lost game isn't an error, so `err` stays null in all six reports.
        Assert.Equal(Enumerable.Repeat((null as string, false), 6), reports.Select(report => (report.err, report.win)));
    }
}
