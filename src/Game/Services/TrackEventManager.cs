namespace LanternTiles;

/// <summary>Hands events and properties of the player to the analytics services.</summary>
public static class TrackEventManager
{
    public static void track(string eventName, Dictionary<string, object> dicProp) { } // TODO: with the analytics services

    public static void setUserProps(string key, string value) { } // TODO: with the analytics services

    /// <param name="way">How the player got the item that saved the level.</param>
    /// <param name="times">Which revive of this level it was.</param>
    public static void trackReviveItem(string way, int times, int levelId) { } // TODO: with the analytics services
}
