using System.Collections.Specialized;
using System.Web;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;
using static LanternTiles.Player.PROP_KEY;
using static LanternTiles.Player.SPECIAL_PROP_KEY;

namespace LanternTiles;

// What goes up, and whether it has arrived.
public sealed partial class CloudGame
{
    private const int httpSynTimeoutInSec = 2;

    /// <summary>The longest that a window stays when it is closed.</summary>
    private static readonly TimeSpan lastWait = TimeSpan.FromSeconds(1);

    /// <summary>What was saved since the last upload.</summary>
    internal readonly OrderedDictionary<PROP_KEY, string> dicPropCache = [];

    private int lastSynTime;

    /// <summary>Uploads without an answer yet.</summary>
    private int uploads;

    /// <summary>
    /// The cloud has all of this game but <see cref="dicPropCache"/>. False at each start, which knows nothing of what waited there
    /// before: the whole game goes up first, unless that of the cloud was taken. K_CLOUD_HAS_ALL says more: nothing that the player did
    /// is missing there, and the next start may rely on it.
    /// </summary>
    private bool changesAreEnough;

    /// <summary>
    /// Goes up with what the player does, and tells other computers that there is something new. A disk that takes nothing more has
    /// an older game at the next start. It must not know this time: else that game would stay.
    /// </summary>
    private string loginTimeToSend => Store.CanSave ? player.getProp(K_LAST_LOGIN_TIME, "") : ToText(LocalNow);

    /// <summary>A value has changed. It goes up with the next batch.</summary>
    public void noteChange(PROP_KEY key, string value) => dicPropCache[key] = value;

    /// <summary>A value has changed that the cloud is to have at once.</summary>
    public void sendAtOnce(PROP_KEY key, string value)
    {
        if (!Cloud.isLogin)
            return;
        dicPropCache.Remove(key); // an older value must not follow
        if (cloudCopy is CloudCopy.Same)
            send(new() { [key.ToString()] = value });
        else
            dicPropCache[key] = value;
    }

    private void uploadWhole()
    {
        if (Store.IsLeftAlone || !Cloud.isLogin)
        {
            cloudCopy = CloudCopy.None; // nobody has logged in, or the player's game lies unread on the disk, and this is another one
            return;
        }
        var profile = new OrderedDictionary<string, string>(Enum.GetValues<PROP_KEY>().Select(key => KeyValuePair.Create(key.ToString(), player.getProp(key, ""))));
        // A mere start is no newer game.
        profile[nameof(K_LAST_LOGIN_TIME)] = Store.Has(nameof(K_CLOUD_HAS_ALL)) ? Store.Get(nameof(K_CLOUD_LOGIN_TIME)) : loginTimeToSend;
        dicPropCache.Clear(); // it is among them
        cloudCopy = CloudCopy.Replaced;
        uploads++;
        Store.Set(nameof(K_SENT_LOGIN_TIME), profile[nameof(K_LAST_LOGIN_TIME)]);
        Cloud.synHttpUserInfo(profile, nameof(HTTP.HTTP_LOGIN_SYN_USERINFO_FINISHED));
    }

    private void sendChanges()
    {
        if (cloudCopy is not CloudCopy.Same || dicPropCache.Count == 0)
            return;
        var batch = new OrderedDictionary<string, string>(dicPropCache.Select(pair => KeyValuePair.Create(pair.Key.ToString(), pair.Value)));
        dicPropCache.Clear();
        send(batch);
    }

    private void send(OrderedDictionary<string, string> changes)
    {
        var loginTime = loginTimeToSend;
        if (!Store.Has(nameof(K_CLOUD_HAS_ALL)) && loginTime != Store.Get(nameof(K_CLOUD_LOGIN_TIME)))
        {
            changes[nameof(K_LAST_LOGIN_TIME)] = loginTime;
            Store.Set(nameof(K_SENT_LOGIN_TIME), loginTime);
        }
        uploads++;
        Cloud.setHttpUserInfo(changes, nameof(HTTP.HTTP_SET_USERINFO_FINISHED));
    }

    private void sendLastChanges()
    {
        sendChanges();
        if (uploads > 0)
            NetworkManager.GetInstance()?.WaitForReplies(lastWait);
    }

    private void afterWholeUpload(NetworkManager.HttpRespData? resp)
    {
        changesAreEnough = resp!.isSuccess;
        if (resp.isSuccess && cloudCopy is CloudCopy.Replaced)
            cloudCopy = CloudCopy.Same;
        afterUpload(resp, HttpUtility.ParseQueryString(resp.strPostData));
    }

    private void afterChanges(NetworkManager.HttpRespData? resp)
    {
        var sent = HttpUtility.ParseQueryString(resp!.strPostData);
        foreach (var name in resp.isSuccess ? [] : sent.AllKeys)
        {
            if (Enum.TryParse(name, out PROP_KEY key) && key is not K_LAST_LOGIN_TIME)
                dicPropCache[key] = player.getProp(key, ""); // it goes up again
        }
        afterUpload(resp, sent);
    }

    private void afterUpload(NetworkManager.HttpRespData resp, NameValueCollection sent)
    {
        uploads--;
        if (!resp.isSuccess)
        {
            if (cloudCopy is CloudCopy.Same or CloudCopy.Replaced)
                askAgainLater(); // by then another computer may have gone on
            return;
        }
        if (sent[nameof(K_LAST_LOGIN_TIME)] is { } time)
            Store.Set(nameof(K_CLOUD_LOGIN_TIME), time);
        if (uploads == 0 && dicPropCache.Count == 0 && changesAreEnough && cloudCopy is not CloudCopy.Other)
            Store.Set(nameof(K_CLOUD_HAS_ALL), "1");
    }
}
