using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Benchmarks;

/// <summary>The news of changed coins on its way through the whole game and its scripts. 20 µs is the limit.</summary>
[MemoryDiagnoser]
public class ChangeBenchmarks
{
    [Params("Map", "Game")]
    public string Scene { get; set; } = "";

    private HeadlessHost host = null!;
    private int coins;

    [GlobalSetup]
    public void Start()
    {
        HeadlessHost.Prepare(typeof(Game).Assembly);
        host = new HeadlessHost();
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        host.WaitForScene("Map");
        if (Scene == "Game")
            QuickStart.OpenLevel(2);
        host.WaitForScene(Scene);
        host.Run(2);
    }

    [Benchmark]
    public void ChangedCoins() => Game.getInstance().player.trySendPropChange(K_COIN, 1, ++coins);

    [GlobalCleanup]
    public void End() => host.Dispose();
}
