/*
 * Times a thousand Store.Set calls followed by one Flush, in a temporary folder. The two
 * benchmarks differ only in whether Flush waits.
 */
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>A thousand values changed in one frame.</summary>
public class StoreBenchmarks
{
    private readonly string folder = Directory.CreateTempSubdirectory("store").FullName;
    private int frame;

    [GlobalSetup]
    public void Open() => Store.Open(folder);

    [GlobalCleanup]
    public void Close()
    {
        // The store is closed first because it works in this folder.
        Store.Close();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>What the frame itself spends.</summary>
    [Benchmark]
    public void ThousandWrites() => WriteThousand(wait: false);

    [Benchmark]
    public void ThousandWritesOnDisk() => WriteThousand(wait: true);

    private void WriteThousand(bool wait)
    {
        // A growing number gives each key a new value in each run: K_VALUE_5 gets 6, then 7.
        frame++;
        for (var i = 0; i < 1000; i++)
            Store.Set("K_VALUE_" + i, frame + i);
        Store.Flush(wait);
    }
}
