namespace LanternTiles;

/// <summary>The root of the running game; it holds the managers and the configuration.</summary>
public partial class Game
{
    internal static Game? instance;

    public Player? player;

    public static Game? getInstance()
    {
        if (instance is null)
            Log.Error("Game.getInstance() instance = null");
        return instance;
    }
}
