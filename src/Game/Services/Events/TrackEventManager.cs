using System.Globalization;
using static LanternTiles.Player;
using Properties = System.Collections.Generic.OrderedDictionary<string, object>;

namespace LanternTiles;

/// <summary>Hands an event to several services. The event itself can name a single one.</summary>
public static class TrackEventManager
{
    /// <summary>The property that chooses the services by the number of a <see cref="PLATFORM"/>. Without it all get the event.</summary>
    public const string TRACK_PLATFORM = "TRACK_PLATFORM";

    /// <summary>AMPLITUDE reaches none: product analytics have events of their own.</summary>
    public enum PLATFORM
    {
        ALL, FIREBASE, AMPLITUDE, THINKING, APPSFLYER,
    }

    public static void track(string eventName, Properties dicProp)
    {
        var platform = dicProp.TryGetValue(TRACK_PLATFORM, out var chosen) ? (PLATFORM)int.Parse(ToText(chosen), CultureInfo.InvariantCulture) : PLATFORM.ALL;
        if (platform is PLATFORM.ALL or PLATFORM.FIREBASE)
            trackFirebase(eventName, dicProp);
        if (platform is PLATFORM.ALL or PLATFORM.THINKING)
            AmplitudeManager.trackThinkingData(eventName, dicProp);
        if (platform is PLATFORM.ALL or PLATFORM.APPSFLYER)
            AppsFlyerManager.track(eventName, dicProp);
    }

    /// <summary>Notes a property of the player.</summary>
    public static void setUserProps(string key, string value) => FirebaseManager.SetUserProperty(key, value);

    /// <param name="way">How the player got the item that saved the level.</param>
    /// <param name="times">Which revive of this level it was.</param>
    public static void trackReviveItem(string way, int times, int levelId) =>
        track($"continue_{times}_{way}", new() { ["v1"] = "1", ["v2"] = levelId });

    /// <summary>Adds how far the player is and what he has, when he buys.</summary>
    public static void AddIAPParam(Properties prop)
    {
        if (Game.instance?.player is not { } player)
            return;
        prop["level_id"] = player.getMaxLevel();
        prop["day"] = prop["days"] = player.LoginTimes;
        foreach (var key in IAPCareProps)
            prop[key.ToString()] = player.getItemNum(key);
    }

    /// <summary>Adds which booster an item is, from which stock, and how many there are in all.</summary>
    public static void AdjustItemParam(Properties prop, PROP_KEY key)
    {
        if (isInfiniteKey(key) || !TryGetBoosterKey(key, out var booster, out var type))
            return;
        var info = Game.getInstance().player.GetBoosterInfo(booster);
        prop["item_id"] = booster.ToString();
        prop["booster_id"] = key.ToString();
        prop["booster_type"] = type.ToString();
        prop["total_num"] = info.num + info.levelOnlyNum + info.timeLimitNum;
    }

    internal static string ToText(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static void trackFirebase(string eventName, Properties dicProp) => FirebaseManager.LogEvent(eventName,
        dicProp.Where(pair => pair.Key != TRACK_PLATFORM).Select(pair => Parameter.Create(pair.Key, ToText(pair.Value))));
}
