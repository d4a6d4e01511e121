using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>A level of 144 plain tiles, from the wish to play it until it lies on the board. Half a second is the limit.</summary>
public abstract class LevelOpening
{
    private readonly EditorData level = new()
    {
        modes = [0], star = [100, 200, 300], maxScoreRate = 1.2f, pairsCount = 34, samePairMaxCount = 3,
        units = [.. Layer(0, 10, 8), .. Layer(1, 8, 6), .. Layer(2, 4, 4)],
    };

    private HeadlessHost host = null!;

    /// <summary>As far as the player is on the map: everything is loaded, and compiled ahead.</summary>
    [GlobalSetup]
    public void Start()
    {
        Servers.PrepareGames();
        host = new HeadlessHost();
        CompileAhead.Start(typeof(Game).Assembly).Wait();
        var isReady = false;
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.GAME_INIT_FINISHED, this, _ => isReady = true);
        GameStart.enterGame();
        host.WaitFor(() => isReady);
        host.Run(1);
    }

    [Benchmark]
    public void Open()
    {
        var before = Game.getInstance().mahjong.scene2D;
        QuickStart.Open(level);
        host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: 144 } board && board != before);
    }

    [GlobalCleanup]
    public void End() => host.Dispose();

    private static IEnumerable<EditorMJUnit> Layer(int layer, int width, int depth) =>
        from z in Enumerable.Range(0, depth)
        from x in Enumerable.Range(0, width)
        select new EditorMJUnit(new Int3(2 * x - width, layer, 2 * z - depth), 0);
}

/// <summary>The first level after the start of the program, in a new program each time.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
[MedianColumn, MaxColumn]
public class FirstLevelBenchmarks : LevelOpening;

/// <summary>Each later one.</summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 3, iterationCount: 50, invocationCount: 1)]
[MedianColumn, MaxColumn]
public class LevelBenchmarks : LevelOpening;
