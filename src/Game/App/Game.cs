namespace LanternTiles;

/// <summary>The root of the running game; it holds the managers and the configuration.</summary>
public partial class Game : Behaviour
{
    internal static Game? instance;

    public readonly Player player;
    public readonly Mission mission = new();
    public readonly Adventure adventure;
    public readonly AdManager adManager = new();
    public readonly IAP iAP = new();

    /// <summary>Jewels can be collected. Set by the scripts.</summary>
    public bool couldColletcJewel;

    /// <summary>The chosen pet as a <see cref="PetStreakConfig"/>. Set by the scripts.</summary>
    public string petStreakConfigStr = "";

    public Game()
    {
        player = new Player(this);
        adventure = new Adventure(this);
    }

    public static Game? getInstance()
    {
        if (instance is null)
            Log.Error("Game.getInstance() instance = null");
        return instance;
    }

    /// <summary>The game clock, in seconds or milliseconds since 1970-01-01 UTC.</summary>
    public static long now(bool isSecond) => Util.getTimeStamp(isSecond); // TODO: runs on the server's time when it is known
}
