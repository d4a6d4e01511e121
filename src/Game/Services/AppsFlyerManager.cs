namespace LanternTiles;

/// <summary>Attribution: which advertisement brought the player here.</summary>
public static class AppsFlyerManager // TODO: all of it
{
    public static void initSDK() { }

    /// <summary>What the service calls this device; empty when it doesn't know it.</summary>
    public static string getAppsFlyerId() => "";

    /// <summary>Passes on whether the player agrees to the collection of data.</summary>
    public static void dealGDPR(bool isAgreed) { }
}
