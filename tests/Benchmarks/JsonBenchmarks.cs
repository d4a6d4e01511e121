/*
 * Times Json.Write and Json.Read on one record of 300 units. Prepare writes the record to text
 * once before the measured runs, so Read spends its time on parsing alone.
 */
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>A level file of 300 placed units, as text and as a record.</summary>
[MemoryDiagnoser]
public class JsonBenchmarks
{
    public class Unit
    {
        public int x, y, z, v, w, h, l;
        public string param = "";
        public bool flopBackForver;
    }

    public class Level
    {
        public int mode;
        public List<int> modes = [0];
        public Unit[] units = [];
        public string guid = "57272d62-7a10-45a1-a769-c92dee3ec126";
        public float passRate = 99.5f;
    }

    /// <summary>
    /// The values differ from unit to unit: unit 250 gets x 10, y 2, z 5 and v 250. The other
    /// fields keep their defaults.
    /// </summary>
    private readonly Level level = new() { units = [.. Enumerable.Range(0, 300).Select(i => new Unit { x = i % 20, y = i / 100, z = i % 7, v = i, w = 1, l = 1 })] };
    private string text = "";

    [GlobalSetup]
    public void Prepare() => text = Json.Write(level);

    [Benchmark]
    public string Write() => Json.Write(level);

    [Benchmark]
    public Level Read() => Json.Read<Level>(text);
}
