using System.Text.Json.Nodes;

namespace LanternTiles;

/// <summary>
/// The addresses of the back ends: a packaged table ("ipconfig.json"), a remote one over it, and over both the settings of
/// this machine. An empty address means that there is no such back end.
/// </summary>
public static class IPConfig
{
    public const string UrlActivity = "Activity", UrlActivityEx = "ActivityEx";
    public const string UrlErrorRepoter = "ErrorRepoter", UrlErrorRepoterEx = "ErrorRepoterEx";
    public const string UrlHotUpdate = "HotUpdate", UrlHotUpdateEx = "HotUpdateEx";
    public const string UrlMail = "Mail", UrlMailEx = "MailEx";
    public const string UrlRankTest = "RankTest", UrlRankTestEx = "RankTestEx";
    public const string UrlRank = "Rank", UrlRankEx = "RankEx";
    public const string UrlTime = "Time", UrlTimeEx = "TimeEx";
    public const string UrlLogoff = "Logoff", UrlLogoffEx = "LogoffEx";

    /// <summary>The copies of the profiles.</summary>
    public const string UrlCloudSave = "CloudSave";

    /// <summary>The folder that holds the remote table, and the page where new versions of the program are to be had.</summary>
    public const string UrlStorage = "Storage", UrlDownloadPage = "DownloadPage";

    private static readonly Dictionary<string, string> DefaultCache = [];
    private static readonly Dictionary<string, string> Cache = [];

    /// <summary>All that the packaged table knows.</summary>
    public static IEnumerable<string> Keys => DefaultCache.Keys;

    public static void readPackaged()
    {
        if (Util.readObject(Assets.Load<string>("ipconfig")) is { } addresses)
            InitConfig(addresses);
        else
            Util.Log("ipconfig.json can't be read: no address is known", LogLevel.Error);
    }

    /// <summary>Fetches the remote table and takes it over. Without one the addresses stay.</summary>
    public static void readRemote(Action cb)
    {
        var folder = SecretDoor.isIPConfigTest ? "other_test" : "other";
        AWS3Manager.downloadFile($"{AWS3Manager.DefaultURLRoot}/{folder}/ipconfig.json", (_, isSuccess, text, _) =>
        {
            Util.LogF("try loadIPConfig: {0}, {1}", isSuccess, text);
            if (isSuccess)
                Guard.Call(() => LoadConfig(JsonNode.Parse(text)!.AsObject()), nameof(readRemote));
            cb();
        }, "", 2, 1);
    }

    /// <summary>Takes over the packaged table.</summary>
    public static void InitConfig(JsonObject cfg) => loadConfig(cfg, DefaultCache);

    /// <summary>Takes over the remote table.</summary>
    public static void LoadConfig(JsonObject cfg) => loadConfig(cfg, Cache);

    /// <summary>The address of a key, empty when no table has it.</summary>
    public static string GetString(string key) => ServiceSettings.Find(key) ?? Cache.GetValueOrDefault(key) ?? GetDefaultString(key);

    public static string GetDefaultString(string key) => DefaultCache.GetValueOrDefault(key, "");

    /// <summary>A text with the packaged address of a key replaced by the one in force.</summary>
    public static string ReplaceString(string src, string key) =>
        GetDefaultString(key) is { Length: > 0 } packaged ? src.Replace(packaged, GetString(key)) : src;

    private static void loadConfig(JsonObject cfg, Dictionary<string, string> cache)
    {
        foreach (var (key, value) in cfg)
        {
            if (value is JsonValue text && text.TryGetValue<string>(out var address))
                cache[key] = address;
        }
    }
}
