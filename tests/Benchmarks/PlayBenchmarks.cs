using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;
using SkiaSharp;
using static LanternTiles.GameConfig;

namespace LanternTiles.Benchmarks;

/// <summary>
/// Frames of play on a board of 300 tiles, plain or crowded with twenty creatures and all that can hold a tile, with all that
/// asks for the drawing but without its pixels. 4 ms is the limit; a quiet frame takes no memory.
/// </summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 20, iterationCount: 200, invocationCount: 1)]
[MedianColumn, MaxColumn, MemoryDiagnoser]
public class PlayBenchmarks
{
    private const int FramesOfRemoval = 90;

    private static readonly IEnumerable<EditorMJUnit> tiles =
        from layer in Enumerable.Range(0, 5) from x in Enumerable.Range(0, 10) from z in Enumerable.Range(0, 6)
        select new EditorMJUnit(new Int3(2 * x, layer, 2 * z), 0);

    private readonly SKCanvas window = new SKNoDrawCanvas(720, 1280);
    private HeadlessHost host = null!;
    private MahjongUnit2D partner = null!;

    [Params(false, true)]
    public bool Crowded { get; set; }

    private static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    [GlobalSetup]
    public void Start()
    {
        Servers.PrepareGames();
        host = new HeadlessHost();
        QuickStart.Run(1);
        host.WaitForScene("Game");
        host.Run(2);
        Open();
    }

    private void Open()
    {
        var before = Board;
        QuickStart.Open(new()
        {
            modes = [0], star = [100, 200, 300], maxScoreRate = 1.2f, pairsCount = 34, samePairMaxCount = 4,
            units = Crowded ? [.. tiles.Where(tile => tile.y < 4 || tile.z > 2), .. Crowd()] : [.. tiles],
        });
        host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true } board && board != before);
        host.Run(5);
    }

    /// <summary>The two nearest rows on top are full of them, and goblins ride on two more.</summary>
    private static IEnumerable<EditorMJUnit> Crowd()
    {
        int[] front = [(int)GHOST.GhostSmall, (int)ARMOURER.Armourer, (int)RUNE.Rune1, (int)ROCK.RockNormal, (int)GHOST.GhostSmall,
            (int)ARMOURER.Armourer, (int)RUNE.Rune1, (int)ITEM_TABLET.HAMMER, (int)GHOST.GhostSmall, (int)ARMOURER.Armourer];
        for (var i = 0; i < 10; i++)
        {
            yield return new(new Int3(2 * i, 4, 0), front[i]);
            yield return new(new Int3(2 * i, 4, 2), 0);
            if (i is 0 or 9)
                yield return new(new Int3(2 * i, 4, 2), (int)ICING.IcingHalf);
            if (i is 3 or 5)
                yield return new(new Int3(2 * i, 4, 2), (int)(i == 3 ? ARMOUR.ArmourOpen : ARMOUR.ArmourClose));
            yield return new(new Int3(2 * i, 4, 6), (int)GOBLIN.GoblinSmall);
            if (i < 4)
                yield return new(new Int3(2 * i, 4, 10), (int)GOBLIN.GoblinMid);
        }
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
