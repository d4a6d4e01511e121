/*
 * Times single questions to one MahjongLayout, which the constructor fills and the benchmarks
 * share. They must leave it as it is, or later runs would measure another board.
 */
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>Questions to a full board of 300 tiles on five layers, each a little aside.</summary>
[MemoryDiagnoser]
public class LayoutBenchmarks
{
    private readonly MahjongLayout layout;

    public LayoutBenchmarks()
    {
        // Tiles stand 2 apart, and odd layers are shifted by 1 in x and z. The first tile of layer
        // 1 is at (1, 1, 1), in the middle of four tiles of layer 0.
        Tile[] tiles =
        [
            .. from layer in Enumerable.Range(0, 5)
               from x in Enumerable.Range(0, 10)
               from z in Enumerable.Range(0, 6)
               select new Tile(2 * x + layer % 2, layer, 2 * z + layer % 2, 11),
        ];
        layout = new MahjongLayout(tiles, 0, new EditorData(), null);
        layout.AddMJTile(null, tiles);
    }

    [Benchmark]
    public int IsTileFree()
    {
        // The count is returned so that the calls can't be optimized away.
        int free = 0;
        foreach (var tile in layout.Tiles.Values)
        {
            if (layout.IsTileFree(tile))
                free++;
        }
        return free;
    }

    [Benchmark]
    public DepSetInfo NeighbourIndex() => new(layout.Tiles);

    [Benchmark]
    public MahjongLayout Copy() => layout.Copy();

    [Benchmark]
    public Dictionary<Int3, int> CalComplexity() => MahjongLayout.CalComplexity(layout.Tiles);

    [Benchmark]
    public Dictionary<Int3, int> CalComplexityByWeight() => MahjongLayout.CalComplexityByWeight(layout);
}
