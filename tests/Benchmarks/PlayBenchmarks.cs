using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;
using SkiaSharp;

namespace LanternTiles.Benchmarks;

/// <summary>
/// Frames of play on a board of 300 tiles, with all that asks for the drawing but without its pixels. 4 ms is the limit; a
/// quiet frame takes no memory.
/// </summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 20, iterationCount: 200, invocationCount: 1)]
[MedianColumn, MaxColumn, MemoryDiagnoser]
public class PlayBenchmarks
{
    private const int FramesOfRemoval = 90;

    private readonly EditorData level = new()
    {
        modes = [0], star = [100, 200, 300], maxScoreRate = 1.2f, pairsCount = 34, samePairMaxCount = 3,
        units = [.. from layer in Enumerable.Range(0, 5) from x in Enumerable.Range(0, 10) from z in Enumerable.Range(0, 6)
            select new EditorMJUnit(new Int3(2 * x, layer, 2 * z), 0)],
    };
    private readonly SKCanvas window = new SKNoDrawCanvas(720, 1280);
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

    [IterationSetup(Targets = [nameof(Match), nameof(Removal)])]
    public void Choose()
    {
        host.WaitsForWorkers = true;
        host.Run(1);
        if (Board.mjList.Count < 280 || Board.isGameOver)
            Open();
        var pair = Board.getFreePairMJ();
        Board.touchMJUnit(pair[0]);
        host.Run(1);
        partner = pair[1];
        Frame();
        host.WaitsForWorkers = false; // nor does the window
    }

    /// <summary>The frame of the tap that makes a pair.</summary>
    [Benchmark]
    public void Match()
    {
        Board.touchMJUnit(partner);
        Frame();
    }

    /// <summary>Each frame from then on, until the pair has flown away.</summary>
    [Benchmark(OperationsPerInvoke = FramesOfRemoval)]
    public void Removal()
    {
        Board.touchMJUnit(partner);
        for (var i = 0; i < FramesOfRemoval; i++)
            Frame();
    }

    [Benchmark]
    public void Quiet() => Frame();

    private void Frame()
    {
        host.Step();
        if (host.HasChanged)
            Renderer.Draw(window, 720, 1280);
    }

    [GlobalCleanup]
    public void End() => host.Dispose();
}
