namespace LanternTiles;

/// <summary>The switches of the testers.</summary>
public static class SecretDoor
{
    /// <summary>The game clock runs this many seconds before the device's.</summary>
    public static bool isTimeTest;
    public static int timeTestDelta; // TODO: both are read from the store
}
