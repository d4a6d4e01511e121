using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>A test of the profile alone, with a store, a clock and the bus. It begins with a new player.</summary>
public abstract class ProfileTest : GameTest
{
    protected ProfileTest() => Restart();

    protected Game Game { get; private set; } = null!;
    protected Player Player => Game.player;

    /// <summary>What was told on the bus: "K_HEART -1 4".</summary>
    protected List<string> Changes { get; } = [];

    protected static long Now => Game.now(true);

    /// <summary>Starts the game again, with what is in the store.</summary>
    protected void Restart()
    {
        var bus = EventManager.GetInstance();
        bus.ClearEventListener();
        bus.AddEventListener<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this,
            e => Changes.Add($"{e!.key} {e.changeValue} {e.currentValue} {e.reason}".Trim()));
        Game = Game.instance = new Game { adManager = new AdManager() };
        Player.init();
        Changes.Clear();
    }

    /// <summary>The configuration stands: the profile reads what depends on it.</summary>
    protected static void FinishConfig() => EventManager.GetInstance().DispachEvent(EventConfig.GAME.PARSE_CONFIG_FINISHED);

    protected void Restart(params (PROP_KEY Key, object Value)[] stored)
    {
        foreach (var (key, value) in stored)
            Store.Set(key.ToString(), FormattableString.Invariant($"{value}"));
        Restart();
    }

    /// <summary>The clock goes on while the game is closed or in the background.</summary>
    protected void Wait(double seconds) => Host.UtcNow = Host.UtcNow.AddSeconds(seconds);

    /// <summary>The game runs on.</summary>
    protected void Run(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            Wait(1);
            Player.everySecond();
        }
    }
}
