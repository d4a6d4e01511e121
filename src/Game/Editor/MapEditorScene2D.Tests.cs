using System.Collections;
using System.Globalization;

namespace LanternTiles;

// Test games of many maps, one after the other.
public partial class MapEditorScene2D
{
    /// <summary>What the test games of one map gave: a line of the report.</summary>
    public sealed class TestInfo
    {
        public string FileName = "", Error = "";
        public int Times, PassTimes, FailTimes, FailGenerateTimes, SuccessGenerateTimes;

        /// <summary>Games that came to an end.</summary>
        public int RealTimes => PassTimes + FailTimes;
        public bool HasError => Error != "";
        public float PassRate => PartOf(PassTimes, RealTimes);
        public float FailGenerateRate => PartOf(FailGenerateTimes, SuccessGenerateTimes + FailGenerateTimes);

        public const string CsvTitle =
            "MapID,FileName,Times,RealTimes,PassTimes,FailTimes,PassRate,HasError,Error,FailGenerateTimes,SuccessGenerateTimes,FailGenerateRate";

        public override string ToString() => string.Create(CultureInfo.InvariantCulture,
            $"0,{FileName},{Times},{RealTimes},{PassTimes},{FailTimes},{PassRate:#0.00},{HasError},{InOneCell(Error)},{FailGenerateTimes},{SuccessGenerateTimes},{FailGenerateRate:#0.00}");

        private static string InOneCell(string text) => text.ReplaceLineEndings(" ").Replace(',', ';');

        private static float PartOf(int part, int whole) => whole > 0 ? part * 100f / whole : 0;
    }

    /// <summary>
    /// Tests maps, one game a frame, and adds a line to the report for each, also for a damaged one. Numbers without a map are
    /// passed over.
    /// </summary>
    /// <param name="startMapID">In the game's levels the number of a map, else its place in the list of the pool, from 1.</param>
    /// <param name="times">Games for each map.</param>
    /// <param name="isChapter">The game's levels, not those that the designer works on.</param>
    /// <param name="cb">Told of each map that is done.</param>
    /// <param name="waitCb">Called after each game.</param>
    public IEnumerator getTestAllMaps(int startMapID, int endMapID, int times, bool isChapter, bool skipSimulate,
        Action? endCb = null, Action<TestInfo>? cb = null, Action? waitCb = null)
    {
        try
        {
            var path = InExportFolder(getExportFileName("LevelTestInfo.csv", isChapter));
            if (!trySaveFile(path, TestInfo.CsvTitle + "\n", "test maps"))
                yield break;
            Util.LogF("批量测试关卡({0},{1},{2})： {3}", startMapID, endMapID, times, path);
            foreach (var map in FindRange(startMapID, endMapID, isChapter))
            {
                var info = new TestInfo { FileName = map.Name, Times = times };
                foreach (var _ in testMap(map, getMapData(map), info, skipSimulate))
                {
                    waitCb?.Invoke();
                    yield return Wait.EndOfFrame;
                }
                File.AppendAllText(path, $"{info}\n");
                cb?.Invoke(info);
            }
            EditorLogger.Tell($"批量测试关卡 结束： {path} (all tested, this is the report)");
        }
        finally
        {
            endCb?.Invoke();
        }
    }

    private IEnumerable<MapInfo> FindRange(int start, int end, bool isChapter) => isChapter
        ? FindMaps(isChapter).Where(map => map.Index >= start && map.Index <= end)
        : pool.RealLevels.Take(Math.Max(start - 1, 0)..Math.Max(end, 0));

    /// <summary>Tests one map, a game with each step, and adds it all up.</summary>
    /// <param name="data">Null when its file is damaged.</param>
    public IEnumerable<LevelTest.TestInfo> testMap(MapInfo map, EditorData? data, TestInfo info, bool skipSimulate)
    {
        var fault = data is null ? "its file is damaged" : EditorMap.checkMapLegal(data);
        if (data is null || fault != "")
        {
            info.Error = $"test map:{map}, {fault}";
            Util.Log(info.Error, LogLevel.Error);
            yield break;
        }
        var options = config.testConfig.Clone();
        options.SkipSimulate = skipSimulate;
        foreach (var game in LevelTest.Test(layoutConfig, data, info.Times, options))
        {
            Add(game, map, info);
            yield return game;
        }
        if (info.PassTimes == 0)
            Util.Log(info.Error = $"test map:{map} pass rate is zero", LogLevel.Warning);
    }

    private static void Add(LevelTest.TestInfo game, MapInfo map, TestInfo info)
    {
        info.FailGenerateTimes += game.failTimes;
        if (!string.IsNullOrEmpty(game.err))
        {
            info.Error = game.err;
            Util.LogF(LogLevel.Error, "test map:{0} failed: {1}", map, game.err);
            return;
        }
        info.PassTimes += game.win ? 1 : 0;
        info.FailTimes += game.win ? 0 : 1;
        info.SuccessGenerateTimes += game.successGenerateTimes;
    }
}
