using static LanternTiles.FirebaseManager;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Some values of the profile are properties of the player for the analytics services. They go there in batches.
public partial class Player
{
    private const int ampulitudePropUploadTimeoutInSec = 2;

    private readonly HashSet<PROP_KEY> lstAmplitudeFilter =
    [
        K_BORN, K_COIN, K_MAGIC_DUST, K_ITEM_TIP, K_ITEM_TORCH, K_ITEM_HAMMER, K_ITEM_SHUFFLE, K_TABLET_HAMMER, K_TABLET_DASH,
        K_TABLET_TIPS, K_TABLET_TIMER, K_PURCHASE_TYPE, K_SELECTED_TILED_ID, K_LAST_LOGIN_TIME, K_LAST_PURCHASED_TIME,
        K_LAST_VIDEO_TIME, K_LAST_USE_ITEM_TIME, K_LAST_BUY_ITEM_TIME, K_PAY_MONEY, K_SHOW_VIDEO_TIMES,
        .. Enumerable.Range((int)K_TILESET_ID_1, K_TILESET_CURRENT_ID_END - K_TILESET_ID_1).Select(id => (PROP_KEY)id),
    ];

    private readonly OrderedDictionary<PROP_KEY, string> dicAmplitudePropCache = [];
    private int lastAmpulitudeUploadTime;

    /// <summary>Whether the first purchase, video and use of items are reported, too.</summary>
    public UploadEventConfig uploadEventConfig = new();

    /// <summary>Reports the value with the next batch, if it is one of those properties.</summary>
    public void saveAmplitudePropCache(PROP_KEY key, string value)
    {
        if (lstAmplitudeFilter.Contains(key))
            dicAmplitudePropCache[key] = value;
    }

    private void flushUserProperties()
    {
        if (!IsOver(lastAmpulitudeUploadTime, ampulitudePropUploadTimeoutInSec))
            return;
        lastAmpulitudeUploadTime = Now;
        if (dicAmplitudePropCache.Count == 0)
            return;
        var batch = new OrderedDictionary<string, object>(dicAmplitudePropCache.Select(pair => KeyValuePair.Create(pair.Key.ToString(), (object)pair.Value)))
        {
            ["K_TOP_LEVEL"] = getTopLevel(), ["K_LOGIN_DAYS"] = LoginTimes,
        };
        dicAmplitudePropCache.Clear();
        AmplitudeManager.setUserProps(batch);
    }

    /// <summary>First times are only known of players who began after a certain day.</summary>
    private void initAmplitudeFilterAfterBorn()
    {
        if (uploadEventConfig.NeedUploadFirst)
            return;
        Game.parseRemote(REMOTE_CONFIG_KEY.UploadEventConfig, defaultUploadEventConfig, text => uploadEventConfig = Json.Read<UploadEventConfig>(text));
        uploadEventConfig.NeedUploadFirst = Born > Util.unixTimeToDateTime(uploadEventConfig.UploadFirstTime);
        if (uploadEventConfig.NeedUploadFirst)
            lstAmplitudeFilter.UnionWith([K_FIRST_PURCHASED_TIME, K_FIRST_VIDEO_TIME, K_FIRST_USE_ITEM_TIME, K_FIRST_BUY_ITEM_TIME]);
    }
}

/// <summary>"UploadEventConfig".</summary>
public class UploadEventConfig
{
    /// <summary>The birth of a profile, in seconds, from which on first times are reported.</summary>
    public long UploadFirstTime;

    [NonSerialized] public bool NeedUploadFirst;
}
