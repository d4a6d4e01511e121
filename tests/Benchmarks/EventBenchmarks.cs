using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>The player on the map gets a coin, and all are told: bus, analytics and scripts. 20 µs is the limit.</summary>
[MemoryDiagnoser]
public class EventBenchmarks
{
    private HeadlessHost host = null!;

    /// <summary>Further on there is more on the map that wants to know.</summary>
    [Params(1, 60)]
    public int Level { get; set; }

    [GlobalSetup]
    public void Start()
    {
        Servers.PrepareGames();
        host = new HeadlessHost();
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        host.WaitForScene("Map");
        Player.splitLevelID(Level, out var chapter, out var mission);
        Game.getInstance().player.setMaxMission(chapter, mission, isForce: true, skipSave: false);
        ScriptHost.Run("MapModule.show()", "map");
        host.Run(3);
    }

    [Benchmark]
    public void PropChange() => Game.getInstance().player.addCoin(1, "TEST");

    [GlobalCleanup]
    public void End() => host.Dispose();
}
