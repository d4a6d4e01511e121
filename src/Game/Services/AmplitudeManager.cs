namespace LanternTiles;

/// <summary>Product analytics and the tracking of events.</summary>
public static class AmplitudeManager // TODO: all of it
{
    /// <summary>Starts the tracking of events. Not before the player has agreed.</summary>
    public static void startThinkingData() { }
}
