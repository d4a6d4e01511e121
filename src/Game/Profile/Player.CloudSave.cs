using System.Collections.Specialized;
using System.Web;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;
using static LanternTiles.Player.SPECIAL_PROP_KEY;

namespace LanternTiles;

// After a login the copy of the game in the cloud gets each change. Another computer may play on with that copy: whenever that can
// have happened, it is looked at first, and nothing goes up before.
public partial class Player
{
    private const int httpSynTimeoutInSec = 2, AskAgainSecs = 30;

    /// <summary>The longest that a window stays when it is closed.</summary>
    private static readonly TimeSpan lastWait = TimeSpan.FromSeconds(1);

    /// <summary>What was saved since the last upload.</summary>
    internal readonly OrderedDictionary<PROP_KEY, string> dicPropCache = [];

    private int lastSynTime, lastAskTime;

    /// <summary>Uploads without an answer yet.</summary>
    private int uploads;

    /// <summary>The cloud has all of this game but <see cref="dicPropCache"/>.</summary>
    private bool hasUploadedWhole;

    /// <summary>What this device knows of the copy in the cloud.</summary>
    private enum CloudCopy
    {
        /// <summary>Nobody has logged in, or it can't be had.</summary>
        None,

        /// <summary>Another computer may have changed it: it is asked for.</summary>
        Unsure,

        /// <summary>It is another game. It waits for the end of a level, or the player is asked which one stays.</summary>
        Other,

        /// <summary>This whole game is on its way there.</summary>
        Replaced,

        /// <summary>It is this game, and changes are enough.</summary>
        Same,
    }

    private static CloudStorage Cloud => CloudStorage.Instance;

    private CloudCopy cloudCopy
    {
        get;
        set
        {
            field = value;
            Cloud.isDataSyn = value is CloudCopy.Same;
        }
    }

    private void flushCloud()
    {
        if (isAway)
        {
            if (cloudCopy is CloudCopy.Same)
                cloudCopy = CloudCopy.Unsure; // he may go on elsewhere
        }
        else if (cloudCopy is CloudCopy.Unsure && IsOver(lastAskTime, AskAgainSecs))
        {
            askForCopy();
        }
        else if (IsOver(lastSynTime, httpSynTimeoutInSec))
        {
            lastSynTime = Now;
            sendChanges();
        }
    }

    // --- Asking

    private void askForCopy()
    {
        askAgainLater();
        waitingCopy = "";
        Cloud.fetchAgain();
    }

    private void askAgainLater()
    {
        cloudCopy = CloudCopy.Unsure;
        lastAskTime = Now;
    }

    // --- Uploads

    private void uploadWhole()
    {
        if (Store.IsLeftAlone || !Cloud.isLogin)
        {
            cloudCopy = CloudCopy.None; // nobody has logged in, or the player's game lies unread on the disk, and this is another one
            return;
        }
        var profile = new OrderedDictionary<string, string>(Enum.GetValues<PROP_KEY>().Select(key => KeyValuePair.Create(key.ToString(), getProp(key, ""))));
        if (Store.Has(nameof(K_CLOUD_HAS_ALL)))
            profile[nameof(K_LAST_LOGIN_TIME)] = Store.Get(nameof(K_CLOUD_LOGIN_TIME)); // a mere start is no newer game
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

    /// <summary>Along with the first thing that the player did goes the time by which other computers know that there is something new.</summary>
    private void send(OrderedDictionary<string, string> changes)
    {
        // A disk that takes nothing more has an older game at the next start. It must not know this time: else that game would stay.
        var loginTime = Store.CanSave ? getProp(K_LAST_LOGIN_TIME, "") : ToText(LocalNow);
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
        hasUploadedWhole = resp!.isSuccess;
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
                dicPropCache[key] = getProp(key, ""); // it goes up again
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
        if (uploads == 0 && dicPropCache.Count == 0 && hasUploadedWhole && cloudCopy is not CloudCopy.Other)
            Store.Set(nameof(K_CLOUD_HAS_ALL), "1");
    }

    /// <summary>Whether so many seconds have passed. A clock that was put back holds nothing up.</summary>
    private static bool IsOver(int since, int secs) => Math.Abs((long)Now - since) >= secs;
}
