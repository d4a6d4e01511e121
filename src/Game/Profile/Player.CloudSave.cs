using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// The copy of the profile in the cloud. After a login one of the two games replaces the other one whole; until that is
// done no single change goes up, as it would land in the wrong game.
public partial class Player
{
    private const int httpSynTimeoutInSec = 2, FullUploadRetrySecs = 30;

    /// <summary>What was saved since the last upload.</summary>
    internal readonly OrderedDictionary<PROP_KEY, string> dicPropCache = [];

    private int lastSynTime, lastFullUploadTime;
    private bool hasFullUploadFailed;

    private static CloudStorage Cloud => CloudStorage.Instance;

    /// <summary>Sends this device's profile to the cloud, again and again until it has arrived.</summary>
    public void localUploadCloud()
    {
        hasFullUploadFailed = false;
        lastFullUploadTime = Now;
        if (Store.IsLeftAlone)
            return; // this is not the player's game, which lies unread on the disk
        var profile = new OrderedDictionary<string, string>(Enum.GetValues<PROP_KEY>().Select(key => KeyValuePair.Create(key.ToString(), getProp(key, ""))));
        Cloud.synHttpUserInfo(profile, nameof(HTTP.HTTP_LOGIN_SYN_USERINFO_FINISHED));
    }

    /// <summary>Takes over the copy of the cloud.</summary>
    /// <param name="cloudData">The reply to the login.</param>
    public void cloudOverwriteLocal(string cloudData)
    {
        var copy = ReadCopy(cloudData);
        foreach (var key in Enum.GetValues<PROP_KEY>())
        {
            if (copy[key.ToString()]?.ToString() is { Length: > 0 } text)
                TryStore(key, text);
            else
                Store.Delete(key.ToString()); // uploads send an empty text for what a game never had
        }
        dicPropCache.Clear(); // of the game that is gone
        ReloadData();
        Cloud.isDataSyn = !Store.IsLeftAlone; // a copy that can't be read stays as it is, too
    }

    /// <summary>Whether the copy has the stored texts of all these keys.</summary>
    public bool isKeyFieldsSameValue(string[] arrFields, string cloudData)
    {
        var copy = ReadCopy(cloudData);
        return arrFields.All(name => copy[name] is JsonValue value && value.TryGetValue<string>(out var text) && text == Store.Get(name));
    }

    /// <summary>A login has brought the copy.</summary>
    private void mergeCloud(EVT_HTTP_DATA? reply)
    {
        var copy = ReadCopy(reply!.jsonText);
        var isNew = copy["isNew"]!.GetValue<bool>();
        if (copy[nameof(K_HAS_FACEBOOK_REWARD)] is { } hasReward)
        {
            Store.Set(nameof(K_HAS_FACEBOOK_REWARD), hasReward.ToString()); // it is paid once for each account, not for each game
            hasFacebookReward = ReadFlag(K_HAS_FACEBOOK_REWARD);
        }
        Util.Log($"^^^^^^^^^^^^^^^^^^^^^^^^^^^^^ isNew = {isNew}");
        Bus.DispachEvent(LOGIN.FACEBOOK_CONNECT, new EVTFacebookConnect { isNew = isNew });

        var fields = ScriptHost.Find("GameConfig.CloudKeyFields").TryRead<string>(out var names) ? names.Split('|', StringSplitOptions.RemoveEmptyEntries) : [];
        if (isNew || isKeyFieldsSameValue(fields, reply.jsonText))
        {
            Util.closeLoadingIndicate();
            localUploadCloud();
            if (!game.isInGameScene() && !game.preGame.isGoing) // who has logged in on the map may play on by now
                StartModule.EnterMapScene();
            return;
        }
        Bus.DispachEvent(LOGIN.SAVE_USER_TO_CHOOSE, reply.jsonText);
        Bus.DispachLuaEvent(LOGIN.SAVE_USER_TO_CHOOSE, reply.jsonText);
    }

    private void afterFullUpload(NetworkManager.HttpRespData? resp)
    {
        if (resp is { isSuccess: true })
            Cloud.isDataSyn = true;
        else
            hasFullUploadFailed = true;
    }

    private void flushCloud()
    {
        if (hasFullUploadFailed && IsOver(lastFullUploadTime, FullUploadRetrySecs))
            localUploadCloud();
        if (!IsOver(lastSynTime, httpSynTimeoutInSec))
            return;
        lastSynTime = Now;
        sendChanges();
    }

    /// <summary>Also called when the player leaves: he may go on at another computer.</summary>
    private void sendChanges()
    {
        if (!Cloud.isDataSyn || dicPropCache.Count == 0)
            return;
        var batch = new OrderedDictionary<string, string>(dicPropCache.Select(pair => KeyValuePair.Create(pair.Key.ToString(), pair.Value)));
        dicPropCache.Clear();
        Cloud.setHttpUserInfo(batch, "");
    }

    /// <summary>Whether so many seconds have passed. A clock that was put back holds nothing up.</summary>
    private static bool IsOver(int since, int secs) => Math.Abs((long)Now - since) >= secs;

    private static JsonObject ReadCopy(string cloudData) => JsonNode.Parse(cloudData)!["userInfo"]!.AsObject();
}
