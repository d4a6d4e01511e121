using static LanternTiles.GameConfig;
using static LanternTiles.MahjongLayout;

namespace LanternTiles;

/// <summary>Measures how good a level is: deals it over and over and plays each deal out.</summary>
public static class LevelTest
{
    /// <summary>Options of a test, kept in the editor's configuration.</summary>
    public class TestConfig
    {
        /// <summary>How often a deal may be tried.</summary>
        public int ShuffleTimes = 100;

        /// <summary>A lost play-out is not followed by reshuffles.</summary>
        public bool SkipSimulate;

        /// <summary>Takes the level's prebuilt deals in turn.</summary>
        public bool UsePrebuild;

        /// <summary>How often each deal is played out.</summary>
        public int TryTimesPerLayout = 1;

        /// <summary>The editor's legality check is strict.</summary>
        public bool IsStrictModeCheck = true;

        public TestConfig Clone() => (TestConfig)MemberwiseClone();
    }

    /// <summary>The report of one run; index -1 is about the level as a whole.</summary>
    /// <param name="failTimes">Failed attempts before the deal was found, in the first run of a deal.</param>
    /// <param name="successRefreshTimes">Reshuffles after a lost play-out.</param>
    /// <param name="successGenerateTimes">1 in the first run of a deal.</param>
    public record TestInfo(
        int index, string? err = null, bool win = false,
        int failTimes = 0, int successRefreshTimes = 0, int successGenerateTimes = 0);

    /// <summary>
    /// Tests a level. Each step of the walk plays one deal out, so that the caller can show a frame in between.
    /// A report with an error is the last one.
    /// </summary>
    /// <param name="genCB">Receives every deal that was made afresh.</param>
    public static IEnumerable<TestInfo> Test(
        Config? cfg, EditorData data, int times, TestConfig? testConfig = null, Action<PrebuildInfoUnit>? genCB = null)
    {
        List<Tile> units = [.. data.units.Select(unit => Unit2Tile(unit, true))];
        if (FindFault(data, units, times) is { } fault)
        {
            yield return new TestInfo(-1, fault);
            yield break;
        }
        WarnOfConflict(data, units);

        List<Tile> sprites = units.FindAll(unit => isSprite(unit.value));
        units.RemoveAll(unit => isSprite(unit.value) || isGoblin(unit.value) || isMagicHolder(unit.value));
        var layout = new MahjongLayout(units, data.difficulty, data, cfg);
        if (testConfig is not null)
            layout.MaxShuffleTimes = testConfig.ShuffleTimes;

        PrebuildInfoUnit[] prebuilt = testConfig is { UsePrebuild: true } ? data.prebuildInfo?.units ?? [] : [];
        var tries = Math.Max(testConfig?.TryTimesPerLayout ?? 1, 1);
        for (int run = 0, deal = 0; run < times; deal++)
        {
            var stored = prebuilt.Length > 0 ? prebuilt[deal % prebuilt.Length] : null;
            var (result, error) = Deal(layout, data.fix, stored);
            var failTimes = layout.LastGenerateFailTimes;
            if (result is null)
            {
                yield return new TestInfo(run, error, failTimes: failTimes);
                yield break;
            }
            if (stored is null)
                genCB?.Invoke(new PrebuildInfoUnit { tiles = [.. result.Result.Values] });

            for (var i = 0; i < tries && run < times; i++, run++)
            {
                layout.ApplyShuffleResult(result.Clone());
                var win = simulationDisposeTilesProcess(layout, sprites, null);
                var refreshes = win || testConfig is { SkipSimulate: true } ? 0 : ReshuffleAndReplay(layout, sprites);
                yield return i == 0
                    ? new TestInfo(run, null, win, failTimes, refreshes, 1)
                    : new TestInfo(run, null, win, 0, refreshes, 0);
            }
        }
    }

    /// <summary>What makes a level unfit for a test.</summary>
    private static string? FindFault(EditorData data, List<Tile> units, int times)
    {
        if (units.Count == 0)
            return "牌为空 (there are no tiles)";
        if (units.Count(unit => isRealBodyMj(unit.value) && !isSingleMj(unit.value)) % 2 != 0)
            return "牌数量为奇数 (an odd number of tiles)";
        if (times == 0)
            return "测试次数为0 (no games to play)";
        if (data.pairsCount is < 1 or > 34)
            return "牌对数量必须大于0，小于35 (the number of different faces must be 1 to 34)";
        if (units.Where(unit => isFlower(unit.value) || isSeason(unit.value)).CountBy(unit => unit.value)
            .Any(face => face.Value > data.specialCount))
            return $"花牌和季节牌的数量必须小于{data.specialCount} (at most {data.specialCount} of each flower and season may lie there)";
        return null;
    }

    private static void WarnOfConflict(EditorData data, List<Tile> units)
    {
        var (faces, least, most) = LevelCheck.CountFaces(data, units);
        var samePairs = Math.Max(data.samePairMaxCount, 1);
        Log.Info($"pairCount:{data.pairsCount}, samePairMaxCount:{samePairs}, special:{least - 2 * data.pairsCount}");
        if (faces < least || faces > most)
            Log.Warning($"参数与牌数量冲突[{least},{most}]: {faces} (these settings ask for {least} to {most} tiles)");
    }

    private static (ShuffleResult? Result, string? Error) Deal(MahjongLayout layout, bool fix, PrebuildInfoUnit? prebuilt)
    {
        try
        {
            var result = layout.Generate(fix, new ShuffleParam { IsGenerate = true, PrebuildInfoUnit = prebuilt });
            return result is { IsSuccess: true } ? (result, null) : (null, "地形无法生成 (no deal can be made)");
        }
        catch (Exception error)
        {
            return (null, error.ToString());
        }
    }

    /// <summary>Reshuffles what is left and plays on, as long as that gets any further. Gives the number of passes.</summary>
    private static int ReshuffleAndReplay(MahjongLayout layout, List<Tile> sprites)
    {
        var passes = 0;
        var before = int.MaxValue;
        while (layout.Tiles.Count < before && layout.refreshLayout(layout.Tiles.Values, false, default) is not null)
        {
            before = layout.Tiles.Count;
            passes++;
            if (simulationDisposeTilesProcess(layout, sprites, null))
                break;
        }
        return passes;
    }
}
