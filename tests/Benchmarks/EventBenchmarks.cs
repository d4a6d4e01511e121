using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>The player on the map gets a coin, and all are told: bus, analytics and scripts. 20 µs is the limit.</summary>
[MemoryDiagnoser]
public class EventBenchmarks
{
    private HeadlessHost host = null!;

    [GlobalSetup]
    public void Start()
    {
        HeadlessHost.Prepare(typeof(Game).Assembly);
        host = new HeadlessHost();
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        host.WaitForScene("Map");
        host.Run(2);
    }

    [Benchmark]
    public void PropChange() => Game.getInstance().player.addCoin(1, "TEST");

    [GlobalCleanup]
    public void End() => host.Dispose();
}
