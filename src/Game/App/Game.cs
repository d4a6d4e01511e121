namespace LanternTiles;

/// <summary>The root of the running game; it holds the managers and the configuration.</summary>
public partial class Game : Behaviour
{
    internal static Game? instance;

    public Player? player;
    public readonly Mission mission = new();
    public readonly Adventure adventure;

    public Game() => adventure = new Adventure(this);

    public static Game? getInstance()
    {
        if (instance is null)
            Log.Error("Game.getInstance() instance = null");
        return instance;
    }

    /// <summary>The game clock, in seconds or milliseconds since 1970-01-01 UTC.</summary>
    public static long now(bool isSecond) => Util.getTimeStamp(isSecond); // TODO: runs on the server's time when it is known
}
