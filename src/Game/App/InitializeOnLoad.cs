namespace LanternTiles;

/// <summary>The first code of the game that runs.</summary>
public static class InitializeOnLoad
{
    public const string firstSceneName = "Logo";

    public static void Initialize()
    {
        MJPeformance.Record("Unity");
        Scenes.Load(firstSceneName);
    }
}
