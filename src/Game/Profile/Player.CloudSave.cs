using System.Web;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// After a login the copy of the profile in the cloud gets each change. At first that copy may be another game than the one on this
// device. Until one has replaced the other, no single change goes up, as it would land in the wrong game.
public partial class Player
{
    private const int httpSynTimeoutInSec = 2, UploadRetrySecs = 30;

    /// <summary>What was saved since the last upload.</summary>
    internal readonly OrderedDictionary<PROP_KEY, string> dicPropCache = [];

    private int lastSynTime;
    private bool hasUploadFailed;

    private static CloudStorage Cloud => CloudStorage.Instance;

    /// <summary>Sends this device's profile to the cloud, again and again until it has arrived.</summary>
    public void localUploadCloud()
    {
        hasUploadFailed = false;
        lastSynTime = Now;
        if (Store.IsLeftAlone)
            return; // this is not the player's game, which lies unread on the disk
        var profile = new OrderedDictionary<string, string>(Enum.GetValues<PROP_KEY>().Select(key => KeyValuePair.Create(key.ToString(), getProp(key, ""))));
        Cloud.synHttpUserInfo(profile, nameof(HTTP.HTTP_LOGIN_SYN_USERINFO_FINISHED));
    }

    private void flushCloud()
    {
        if (!IsOver(lastSynTime, hasUploadFailed ? UploadRetrySecs : httpSynTimeoutInSec))
            return;
        lastSynTime = Now;
        if (hasUploadFailed && !Cloud.isDataSyn)
            localUploadCloud();
        else
            sendChanges();
    }

    /// <summary>Also called when the player leaves: he may go on at another computer.</summary>
    private void sendChanges()
    {
        if (!Cloud.isDataSyn || dicPropCache.Count == 0)
            return;
        var batch = new OrderedDictionary<string, string>(dicPropCache.Select(pair => KeyValuePair.Create(pair.Key.ToString(), pair.Value)));
        dicPropCache.Clear();
        sendNow(batch);
    }

    private static void sendNow(IReadOnlyDictionary<string, string> values) =>
        Cloud.setHttpUserInfo(values, nameof(HTTP.HTTP_LOGIN_SYN_USERINFO_FINISHED));

    /// <summary>
    /// Changes that didn't arrive go up again. The whole profile doesn't: a laptop that wakes up has no network yet, and another
    /// computer may have gone on with the game meanwhile.
    /// </summary>
    private void afterUpload(NetworkManager.HttpRespData? resp)
    {
        var sent = HttpUtility.ParseQueryString(resp!.strPostData);
        hasUploadFailed = !resp.isSuccess;
        if (resp.isSuccess)
        {
            Cloud.isDataSyn = true;
            if (sent[nameof(K_LAST_LOGIN_TIME)] is { } time)
                Store.Set(nameof(SPECIAL_PROP_KEY.K_CLOUD_LOGIN_TIME), time);
        }
        else if (Cloud.isDataSyn)
        {
            foreach (var name in sent.AllKeys)
            {
                if (Enum.TryParse(name, out PROP_KEY key))
                    dicPropCache[key] = getProp(key, "");
            }
        }
    }

    /// <summary>Whether so many seconds have passed. A clock that was put back holds nothing up.</summary>
    private static bool IsOver(int since, int secs) => Math.Abs((long)Now - since) >= secs;
}
