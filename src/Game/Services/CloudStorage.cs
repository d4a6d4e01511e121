using System.Text.Json;
using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The way to the copy of the profile in the cloud: a login fetches it, then changes go there. Which of two games stays is
/// the profile's business. Each request proves whose copy it asks for.
/// </summary>
public class CloudStorage : Behaviour
{
    /// <summary>What counts as the version of a copy that names none.</summary>
    public const string strDefaultDataVersion = "1.24.1";

    private readonly Queue<(string Url, string EvtName, string Body)> unsent = [];

    /// <summary>Set in the scene: asks the addresses for tests.</summary>
    private readonly bool isTest = false;

    /// <summary>The version of the game that wrote the copy; empty before a login.</summary>
    private string strDataVersion = "";

    /// <summary>Whose copy was asked for.</summary>
    private string uuid = "";

    /// <summary>Requests for the copy on their way.</summary>
    private int asked;

    /// <summary>The game itself has asked, and nobody waits for the answer.</summary>
    public bool isQuiet { get; private set; }

    /// <summary>A newer version of the game has written the copy.</summary>
    private bool isOutdated;

    public enum Platform { NONE, Facebook, IOS }

    /// <summary>Until the services are made this is an instance without a login.</summary>
    public static CloudStorage Instance { get; private set; } = new();

    /// <summary>A login was accepted. It holds until the program ends, or until a newer version of the game writes the copy.</summary>
    public bool isLogin { get; private set; }

    /// <summary>This device and the cloud have the same game: from now on changes are enough.</summary>
    public bool isDataSyn { get; set; }

    /// <summary>What the cloud calls the player; empty before the first login.</summary>
    public string cloudID { get; private set; } = "";

    public Platform currentLoginPlatform { get; private set; }

    private static EventManager Bus => EventManager.GetInstance();

    private string LOGIN_URL => Address("/login");
    private string SET_USER_INFO_URL => Address("/setUserInfo");

    protected override void Created()
    {
        Instance = this;
        cloudID = Store.Get(nameof(Player.SPECIAL_PROP_KEY.K_FIREBASE_CLOUD_ID));
        Bus.AddEventListener<NetworkManager.HttpRespData>(HTTP.HTTP_THIRD_LOGIN, this, finishLogin);
        Bus.AddEventListener(GAME.GAME_INIT_FINISHED, this, _ =>
            TrackEventManager.track(nameof(GAME.GAME_INIT_FINISHED), new() { ["CloudId"] = cloudID }));
    }

    // --- Login

    /// <summary>
    /// Gets the copy of an account's profile. THIRD_PLATFORM_LOGIN_RESP brings it, HTTP_THIRD_LOGIN_FAILED tells that there
    /// is none to be had.
    /// </summary>
    public void httpLogin(Platform platform, string uuid)
    {
        if (isLogin)
        {
            Util.Log("you have already login!!!");
            return;
        }
        currentLoginPlatform = platform;
        this.uuid = uuid;
        isQuiet = false;
        askForCopy();
    }

    /// <summary>
    /// Asks for the copy again, as another computer may have changed it. THIRD_PLATFORM_LOGIN_RESP brings it; of a failure the
    /// player hears nothing. What still waits for an identity token has failed: it could overwrite what was done there.
    /// </summary>
    public void fetchAgain()
    {
        if (isOutdated || LOGIN_URL == "")
            return;
        while (unsent.TryDequeue(out var post))
            NetworkManager.GetInstance()?.HttpsPostAsyn("", post.EvtName, post.Body);
        isQuiet |= asked == 0;
        askForCopy();
    }

    private void askForCopy()
    {
        asked++;
        Util.Log("httpLogin url = " + LOGIN_URL);
        Send(LOGIN_URL, $"?platform={(int)currentLoginPlatform}&uuid={Uri.EscapeDataString(uuid)}", nameof(HTTP.HTTP_THIRD_LOGIN), "");
    }

    private void finishLogin(NetworkManager.HttpRespData? resp)
    {
        asked = Math.Max(asked - 1, 0);
        if (asked > 0)
            return; // the window was away since, and a newer answer follows
        Util.Log($"third login success{resp?.isSuccess}");
        if (resp is not { isSuccess: true })
        {
            tellFailed();
            return;
        }
        var user = ReadUser(resp.text);
        strDataVersion = user?["DATA_VERSION"]?.ToString() ?? strDefaultDataVersion;
        Util.LogF("third login ver:{0}, game ver:{1}", strDataVersion, VersionManager.resVersion);
        isOutdated = user is not null && !Util.CompareVersion(VersionManager.resVersion, strDataVersion);
        if (isOutdated)
        {
            refuse();
        }
        else if (user?["id"] is JsonValue id && user["isNew"]?.GetValueKind() is JsonValueKind.True or JsonValueKind.False)
        {
            accept(id.ToString(), resp.text);
        }
        else
        {
            FirebaseManager.LogEvent("THIRD_LOGIN_FAILED", Parameter.Create("cloudId", cloudID));
            ServiceSettings.Fail(IPConfig.UrlCloudSave, "its answer to a login can't be read");
            tellFailed();
        }
    }

    private void accept(string id, string reply)
    {
        if (!isLogin)
        {
            isLogin = true;
            cloudID = id;
            Store.Set(nameof(Player.SPECIAL_PROP_KEY.K_FIREBASE_CLOUD_ID), id);
            AmplitudeManager.setUserProps(new() { ["CloudId"] = id });
            AmplitudeManager.identify(id);
        }
        Bus.DispachEvent(LOGIN.THIRD_PLATFORM_LOGIN_RESP, new EVT_HTTP_DATA { jsonText = reply });
    }

    /// <summary>
    /// A newer version of the game has written the copy. This one would lose what it doesn't know, so it goes on without the cloud.
    /// </summary>
    private void refuse()
    {
        isLogin = false;
        if (isQuiet)
            return;
        Util.closeLoadingIndicate();
        var texts = new EvtInfoViewParam
        {
            titleKey = "common_info",
            content = "The version of cloud is newer than current version, please update your game to the newest version!",
            contentKey = nameof(Language.LanguageID.version_tips_upgrade),
            isShowRight = true,
        };
        Util.showInfoView(Json.Write(texts), null, tellFailed, tellFailed);
    }

    private void tellFailed()
    {
        if (isQuiet)
            return;
        Bus.DispachEvent(HTTP.HTTP_THIRD_LOGIN_FAILED);
        Bus.DispachLuaEvent(HTTP.HTTP_THIRD_LOGIN_FAILED);
    }

    /// <summary>The copy in the reply to a login; null when there is none, or one of no known version.</summary>
    private static JsonObject? ReadUser(string reply)
    {
        var user = Util.readObject(reply)?["userInfo"] as JsonObject;
        var version = user?["DATA_VERSION"]?.ToString() ?? "";
        return version == "" || Version.TryParse(version, out _) ? user : null;
    }

    // --- Uploads

    /// <summary>Sends the whole profile; the reply comes under the event name.</summary>
    public void synHttpUserInfo(IReadOnlyDictionary<string, string> dicProp, string evtName)
    {
        if (isLogin)
            SendValues(dicProp, evtName);
        else
            Util.Log("you have not login!!!");
    }

    /// <summary>Sends changed values; the reply comes under the event name, if any.</summary>
    public void setHttpUserInfo(IReadOnlyDictionary<string, string> dicProp, string evtName)
    {
        if (!isLogin)
            Util.Log("you have not login!!!");
        else if (!isDataSyn)
            Util.Log("you have not syn data");
        else
            SendValues(dicProp, evtName, Util.CompareVersion(VersionManager.resVersion, strDataVersion) ? "DATA_VERSION=" + VersionManager.resVersion : "");
    }

    private void SendValues(IReadOnlyDictionary<string, string> dicProp, string evtName, string version = "")
    {
        var pairs = string.Concat(dicProp.Select(pair => $"{Escape(pair.Key)}={Escape(pair.Value)}&"));
        Send(SET_USER_INFO_URL, "?id=" + Uri.EscapeDataString(cloudID), evtName, pairs + version);
    }

    /// <summary>
    /// Escapes the signs that separate names and values. Else the name that a player gives himself could set other values.
    /// </summary>
    private static string Escape(string text) =>
        text.Replace("%", "%25").Replace("&", "%26").Replace("=", "%3D").Replace("+", "%2B");

    /// <summary>
    /// Getting the identity token can take a while. What is sent meanwhile waits for the same token, so that the order stays.
    /// </summary>
    private void Send(string url, string query, string evtName, string body)
    {
        if (url == "") // there is no cloud: nobody need prove anything
        {
            NetworkManager.GetInstance()?.HttpsPostAsyn("", evtName, body);
            return;
        }
        unsent.Enqueue((url + query, evtName, body));
        if (unsent.Count == 1)
            FaceBookManager.Instance.getIdentityToken(SendAll);
    }

    private void SendAll(string token)
    {
        while (unsent.TryDequeue(out var post))
            NetworkManager.GetInstance()?.HttpsPostAsyn(post.Url, post.EvtName, post.Body, token);
    }

    private string Address(string path) =>
        IPConfig.GetString(IPConfig.UrlCloudSave) is { Length: > 0 } root ? $"{root.TrimEnd('/')}{path}{(isTest ? "_test" : "")}" : "";
}
