using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>Frames of play on a board of 300 tiles, without the drawing. 4 ms is the limit; a quiet frame takes no memory.</summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 20, iterationCount: 200, invocationCount: 1)]
[MedianColumn, MaxColumn, MemoryDiagnoser]
public class PlayBenchmarks
{
    private readonly EditorData level = new()
    {
        modes = [0], star = [100, 200, 300], maxScoreRate = 1.2f, pairsCount = 34, samePairMaxCount = 3,
        units = [.. from layer in Enumerable.Range(0, 5) from x in Enumerable.Range(0, 10) from z in Enumerable.Range(0, 6)
            select new EditorMJUnit(new Int3(2 * x, layer, 2 * z), 0)],
    };
    private HeadlessHost host = null!;
    private MahjongUnit2D partner = null!;

    private static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    [GlobalSetup]
    public void Start()
    {
        HeadlessHost.Prepare(typeof(Game).Assembly);
        host = new HeadlessHost();
        QuickStart.Run(1);
        host.WaitForScene("Game");
        host.Run(2);
        Open();
    }

    private void Open()
    {
        var before = Board;
        QuickStart.Open(level);
        host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true } board && board != before);
        host.Run(5);
    }

    [IterationSetup(Target = nameof(Match))]
    public void Choose()
    {
        host.Run(1);
        if (Board.mjList.Count < 280 || Board.isGameOver)
            Open();
        var pair = Board.getFreePairMJ();
        Board.touchMJUnit(pair[0]);
        host.Run(1);
        partner = pair[1];
    }

    /// <summary>The frame of the tap that makes a pair.</summary>
    [Benchmark]
    public void Match()
    {
        Board.touchMJUnit(partner);
        host.Step();
    }

    [Benchmark]
    public void Quiet() => host.Step();

    [GlobalCleanup]
    public void End() => host.Dispose();
}
