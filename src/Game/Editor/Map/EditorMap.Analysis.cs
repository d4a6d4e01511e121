/*
 * Plays the open map in a routine and gathers win and deal rates, and works out figures from the
 * units on the board. A run adds each game to testResult and shows it at once, but its rates reach
 * the cache only when the run ends by itself. Deals found on the way go into the cache through a
 * callback, as long as the units haven't changed since the start. Loading a map fills the same
 * cache and texts from its data.
 */
using System.Collections;
using System.Globalization;

namespace LanternTiles;

// How the map plays: many games by itself, and what they tell.
public partial class EditorMap
{
    /// <summary>
    /// Stands in for a negative number in the field; 0 stays 0.
    /// </summary>
    private const int DefaultTestTimes = 100;

    private readonly TextField testTimesArg = null!;
    private readonly Toggle ToggleSimulate = null!, ToggleUsePrebuild = null!, toggleAutoPairsCount = null!;
    private readonly Button btnTest = null!;
    private readonly Text txtTestResult = null!, averageShufflingTimes = null!, txtTestGenResult = null!;
    private readonly Text complexityResult = null!, txtPrebuildNum = null!;

    private readonly Cache cache = new();
    private TestResult testResult = new();
    private Routine? testRun;

    /// <summary>The run began with other units than there are now, so its deals don't fit.</summary>
    private bool isTestOutdated;

    /// <summary>What the level file keeps of the tests.</summary>
    public sealed class Cache
    {
        public string guid = "";

        /// <summary>Games won, in percent.</summary>
        public float passRate;

        /// <summary>Of all attempts at a deal, those that succeeded; 0 to 1.</summary>
        public float genRate;

        /// <summary>The stored deals, the oldest first.</summary>
        public List<PrebuildInfoUnit> prebuildInfoUnits = [];
    }

    /// <summary>The run so far.</summary>
    public sealed class TestResult
    {
        public int winTimes, finishedTimes, successRefreshTimes, genSuccessTimes, genFailTimes;

        /// <summary>
        /// Counts attempts, not games: one game can add several failed deals.
        /// </summary>
        public int genTimes => genSuccessTimes + genFailTimes;
        /// <summary>
        /// A fraction, while passRate below is in percent: 3 of 4 gives 0.75 here and 75 there.
        /// Both are 0 before there is anything to divide by.
        /// </summary>
        public float genRate => genTimes > 0 ? (float)genSuccessTimes / genTimes : 0;
        public float passRate => finishedTimes > 0 ? winTimes * 100f / finishedTimes : 0;

        public void Add(LevelTest.TestInfo game)
        {
            finishedTimes++;
            winTimes += game.win ? 1 : 0;
            successRefreshTimes += game.successRefreshTimes;
            genSuccessTimes += game.successGenerateTimes;
            genFailTimes += game.failTimes;
        }
    }

    // --- Test games

    /// <summary>Plays the map many times, one game a frame.</summary>
    public void test()
    {
        // The three other fields are only checked here, not used; calcPairsCount reads two of them
        // by itself.
        if (!int.TryParse(testTimesArg.Text, out var times) || new[] { pairsCount, samePairMaxCount, specialCount }.Any(field => !int.TryParse(field.Text, out _)))
        {
            Util.Log("测试参数错误 (test: a field without a whole number)", LogLevel.Error);
            return;
        }
        if (dump() is not { } data)
            return;
        updateStarScore(data);
        if (checkMapLegal(data) is { Length: > 0 } fault)
        {
            Util.LogF(LogLevel.Error, "Test map:{0}, {1}", mapID, fault);
            return;
        }
        // Locked only after all checks have passed, because the early returns above don't free the
        // button. PlayGames or stopTest does that.
        btnTest.SetUsable(false);
        isTestOutdated = false;
        resetTestResult();
        // The toggles go into a clone, so they hold for this run and leave the editor's settings
        // alone.
        var options = editor.config.testConfig.Clone();
        options.SkipSimulate = !ToggleSimulate.IsOn;
        options.UsePrebuild = ToggleUsePrebuild.IsOn;
        testRun = Run(PlayGames(data, times < 0 ? DefaultTestTimes : times, options));
    }

    private IEnumerator PlayGames(EditorData data, int times, LevelTest.TestConfig options)
    {
        // The callback offers deals to the cache while the games are still running, so a stopped
        // run keeps those it has stored.
        foreach (var game in LevelTest.Test(editor.layoutConfig, data, times, options, tryUpdatePrebuildUnit))
        {
            // A game with an error is logged and left out of the totals, so the pass rate covers
            // only games without one.
            if (string.IsNullOrEmpty(game.err))
                testResult.Add(game);
            else
                Util.Log(game.err, LogLevel.Error);
            updateTestResult();
            yield return Wait.EndOfFrame;
        }
        // Reached only when all games are through. A stopped run never gets here, so the cache
        // keeps its earlier rates.
        btnTest.SetUsable(true);
        (cache.passRate, cache.genRate) = (testResult.passRate, testResult.genRate);
    }

    /// <summary>Another map comes: the run has nothing to tell of it.</summary>
    private void stopTest()
    {
        // Stopping skips the end of PlayGames, so the button has to be freed here.
        testRun?.Stop();
        btnTest.SetUsable(true);
    }

    private void updateTestResult()
    {
        // Each text keeps its "Null" until its own divisor is above 0.
        if (testResult.finishedTimes > 0)
            txtTestResult.Value = Percent(testResult.passRate);
        // The refreshes of all counted games are divided by the wins: 6 refreshes and 3 wins show
        // 2.00.
        if (testResult.winTimes > 0)
            averageShufflingTimes.Value = TwoDecimals((float)testResult.successRefreshTimes / testResult.winTimes);
        if (testResult.genTimes > 0)
            txtTestGenResult.Value = $"{testResult.genSuccessTimes}/{testResult.genTimes}\n{Percent(testResult.genRate * 100)}";
    }

    private void resetTestResult()
    {
        testResult = new TestResult();
        txtTestResult.Value = averageShufflingTimes.Value = txtTestGenResult.Value = "Null";
    }

    private static string TwoDecimals(float number) => number.ToString("#0.00", CultureInfo.InvariantCulture);
    private static string Percent(float number) => TwoDecimals(number) + "%";

    // --- What the level file keeps

    private void loadCache(EditorData data)
    {
        resetTestResult();
        // Corrected in the data itself, so that the text and the cache below both get the 0.
        if (float.IsNaN(data.passRate))
        {
            Util.Log("pass rate is Nan", LogLevel.Warning);
            data.passRate = 0;
        }
        txtTestResult.Value = Percent(data.passRate);
        txtTestGenResult.Value = Percent(data.genRate * 100);
        if (data.guid == "")
            data.guid = $"{Guid.NewGuid()}";
        (cache.guid, cache.passRate, cache.genRate) = (data.guid, data.passRate, data.genRate);
        // A list of its own, so that storing or deleting deals doesn't touch the loaded data;
        // without stored deals it is empty.
        cache.prebuildInfoUnits = [.. data.prebuildInfo?.units ?? []];
        updatePrebuildInfo();
    }

    /// <summary>Stores a new deal while there is room.</summary>
    private void tryUpdatePrebuildUnit(PrebuildInfoUnit unit)
    {
        // The smaller of the two limits holds: with 50 in the settings and 20 in the field, the
        // 21st deal is refused.
        var hasLimit = int.TryParse(inputMaxPrebuildNum.Text, out var most); // else the designer is just typing it
        if (isTestOutdated || !hasLimit || cache.prebuildInfoUnits.Count >= Math.Min(editor.config.MaxPrebuildNum, most))
            return;
        cache.prebuildInfoUnits.Add(unit);
        updatePrebuildInfo();
    }

    private void dropPrebuildInfo()
    {
        // A run in progress goes on, but its further deals are refused until test() clears the
        // flag.
        isTestOutdated = true;
        cache.prebuildInfoUnits.Clear();
        updatePrebuildInfo();
    }

    private void updatePrebuildInfo() => txtPrebuildNum.Value = $"预设牌型数： {cache.prebuildInfoUnits.Count}";

    private void deletePrebuild()
    {
        // Counts from 0, the oldest first: with 3 deals, 0 to 2 are valid. Deleting one moves the
        // later ones down by one.
        if (int.TryParse(inputDelPrebuildNum.Text, out var index) && index >= 0 && index < cache.prebuildInfoUnits.Count)
        {
            cache.prebuildInfoUnits.RemoveAt(index);
            updatePrebuildInfo();
        }
        else
        {
            Util.LogF(LogLevel.Error, "want to del prebuild at: {0}, but max is {1}", inputDelPrebuildNum.Text, cache.prebuildInfoUnits.Count - 1);
        }
    }

    // --- Figures

    /// <summary>For how many places a tile waits on average.</summary>
    public void calComplexity()
    {
        // Keyed by position, so units with the same Pos count as one tile. An empty board shows 0,
        // as Average would throw on it.
        var tiles = new OrderedDictionary<Int3, Tile>();
        foreach (var mj in lstMj)
            tiles[mj.Pos] = new Tile(mj.Pos, mj.id);
        complexityResult.Value = TwoDecimals(tiles.Count == 0 ? 0 : (float)MahjongLayout.CalComplexity(tiles).Values.Average());
    }

    /// <summary>The faces that a deal needs when none may serve more pairs than set.</summary>
    public int calcPairsCount(IEnumerable<EditorMJUnit> units)
    {
        // With 60 such units, 12 of them taken by specials, 48 are left, or 24 pairs. At most 5
        // pairs for a face makes 4.8, rounded up to 5 faces. The limit counts as at least 1, so
        // that nothing is divided by 0.
        var faces = units.Count(unit => GameConfig.isEmptyMj(unit.v) || GameConfig.isCommonMJ(unit.v));
        var specials = ReadInt(specialCount) * MahjongLayout.typeCount[(MahjongLayout.SpecialType)specialType.Chosen];
        return (int)MathF.Ceiling((faces - specials) / 2 / (float)Math.Max(ReadInt(samePairMaxCount), 1));
    }

    /// <summary>
    /// Overwrites the field only while the toggle is on, and leaves it alone for an empty map.
    /// </summary>
    private void tryUpdatePairsCount(IReadOnlyCollection<EditorMJUnit> units)
    {
        if (toggleAutoPairsCount.IsOn && units.Count > 0)
            pairsCount.Text = $"{calcPairsCount(units)}";
    }

    /// <summary>Gives the runes of a level faces that come in pairs.</summary>
    public static void replaceRune(EditorMJUnit[] units)
    {
        // Runes 0 and 1 get the first face, 2 and 3 the second, and after the last face it begins
        // again. With an odd number of runes the last one has no partner. The units are changed in
        // place.
        var faces = Enum.GetValues<GameConfig.RUNE>();
        foreach (var (number, rune) in units.Where(unit => GameConfig.isRune(unit.v)).Index())
            rune.v = (int)faces[number / 2 % faces.Length];
    }
}
