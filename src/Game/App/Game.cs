namespace LanternTiles;

/// <summary>The root of the running game; it holds the managers and the configuration and keeps the game's clock.</summary>
public partial class Game : Behaviour
{
    internal static Game? instance;

    // The managers. Those that stand beside the root are there before it.

    public readonly Player player;
    public readonly Mission mission = new();
    public readonly Adventure adventure;
    public PreGame preGame = null!;
    public Mahjong mahjong = null!;
    public StartModule start = null!;
    public Guide guide = null!;
    public AudioManager audioManager = null!;
    public AdManager adManager = null!;
    public IAP iAP = new();

    public Game()
    {
        player = new Player(this);
        adventure = new Adventure(this);
    }

    /// <summary>The one root. Before the scene "init" has started there is none: an error is logged and null given.</summary>
    public static Game getInstance()
    {
        if (instance is null)
            Log.Error("Game.getInstance() instance = null");
        return instance!;
    }

    /// <summary>The game clock, in seconds or milliseconds since 1970-01-01 UTC.</summary>
    public static long now(bool isSecond) => Util.getTimeStamp(isSecond); // TODO: runs on the server's time when it is known
}
