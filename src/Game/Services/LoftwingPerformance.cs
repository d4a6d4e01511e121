namespace LanternTiles;

/// <summary>Sessions and the device that they run on.</summary>
public static class LoftwingPerformance
{
    /// <summary>What advertising calls the device, and its short form. Empty: unknown.</summary>
    public static string aid = "", vid = ""; // TODO

    /// <summary>Begins to count the time that is played.</summary>
    public static void startSkan() { } // TODO
}
