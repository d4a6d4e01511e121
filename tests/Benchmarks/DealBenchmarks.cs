/*
 * Measures a full deal and a reshuffle of the tiles left in play, on one layout object that is
 * built once for each difficulty. The setup's own deal supplies the tiles for the reshuffle. After
 * the timed deals a cleanup prints how much memory many more of them leave behind.
 */
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>Deals of 144 plain tiles, one at a time: a player waits for the median, and notices the worst of a thousand.</summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 50, iterationCount: 1000, invocationCount: 1)]
[MedianColumn, MaxColumn, MemoryDiagnoser]
public class DealBenchmarks
{
    /// <summary>
    /// 80, 48 and 16 tiles in three layers: 144 in all.
    /// </summary>
    private readonly EditorData level = new() { pairsCount = 34, samePairMaxCount = 3, units = [.. Layer(0, 10, 8), .. Layer(1, 8, 6), .. Layer(2, 4, 4)] };
    private MahjongLayout board = null!;
    private List<Tile> leftInPlay = null!;

    [Params(0, 2, 5)]
    public int Difficulty { get; set; }

    [GlobalSetup]
    public void MakeBoard()
    {
        board = new([.. level.units.Select(unit => MahjongLayout.Unit2Tile(unit, true))], Difficulty, level, null);
        MahjongLayout.ShuffleResult deal = board.Generate(fix: false, default)!;
        // Without the first 60 of 144 tiles, 84 remain.
        leftInPlay = [.. deal.Result.Values.Skip(60)];
    }

    [Benchmark]
    public object? Deal() => board.Generate(fix: false, default);

    /// <summary>The faces of 84 tiles that are left in play.</summary>
    [Benchmark]
    public object? Reshuffle() => board.refreshLayout(leftInPlay, updateFree: true, default);

    [GlobalCleanup(Target = nameof(Deal))]
    public void PrintMemory()
    {
        // Collecting before both readings leaves only memory that is still held, not the garbage
        // of the deals.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        for (int i = 0; i < 10_000; i++)
            board.Generate(fix: false, default);
        Console.WriteLine($"// Memory kept after 10,000 more deals: {GC.GetTotalMemory(forceFullCollection: true) - before:N0} bytes");
    }

    /// <summary>
    /// Subtracting the width centres each layer on the one below: width 10 gives x from -10 to 8,
    /// width 4 from -4 to 2.
    /// </summary>
    private static IEnumerable<EditorMJUnit> Layer(int layer, int width, int depth) =>
        from z in Enumerable.Range(0, depth)
        from x in Enumerable.Range(0, width)
        select new EditorMJUnit(new Int3(2 * x - width, layer, 2 * z - depth), 0);
}
