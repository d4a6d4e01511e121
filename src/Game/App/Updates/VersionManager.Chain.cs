using static LanternTiles.EventConfig;

namespace LanternTiles;

// What the content server is asked at each start, one after the other. Whatever fails, the next step follows.
public static partial class VersionManager
{
    /// <summary>Lists of what scripts can fetch later, and the running activities; empty until they have arrived.</summary>
    public static string strDynamicTileSetVersion = "", strDynamicVersion = "", strDynamicActivityVersion = "", activityStr = "";

    public static string resTileSetURLRoot => $"{AWS3Manager.getPlatformRoot()}/dynamic-tileset/{resTileSetVersion}";

    public static string resTileSetRemotePath => InUserFolder("dynamic-tileset/DynamicVersion.json" + Remote);

    private static string ContentRoot => $"{AWS3Manager.getPlatformRoot()}/{resVersion}";

    /// <summary>The folder of the content that this player gets.</summary>
    public static string getPlanDir()
    {
        var plan = SecretDoor.isPlanB
            ? SecretDoor.testPlan
            : FirebaseManager.getConfigValue(FirebaseManager.REMOTE_CONFIG_KEY.MissionPlan, FirebaseManager.defaultMissionPlan);
        return plan == "A" ? "package" : "plan_" + plan.ToLowerInvariant();
    }

    /// <summary>Brings the content up to date. Events tell how that goes; the last one says that the game can go on.</summary>
    public static void dealLocalVersion()
    {
        Util.Log("dealLocalVersion P path = " + UserFolder.Current);
        makeDir();
        EventManager.GetInstance().AddEventListener(GAME.FIREBASE_DOWNLOAD_TIMEOUT, typeof(VersionManager), _ => giveUp());
        EventManager.GetInstance().AddEventListener(GAME.HOTUPDATE_ERROR_CONTINUE_CLICKED, typeof(VersionManager), _ => dealRemoteVersion());
        var steps = new Queue<(Action<Action> Do, string Point)>(
        [
            (initDynamicTileSetVersionStr, "version_tile"),
            (initDynamicVersionStr, "version_dynamic"),
            (initDynamicActivityVersionStr, "version_activity"),
            (initActivity, "version_init_activity"),
        ]);
        Next();

        void Next()
        {
            if (steps.TryDequeue(out var step))
            {
                step.Do(() =>
                {
                    MJPeformance.Record(step.Point);
                    Next();
                });
                return;
            }
            FirebaseManager.LogLoadingEvent("initLocalVersion");
            dealRemoteVersion();
        }
    }

    /// <summary>Asks which activities run. The answer is for the scripts.</summary>
    public static void initActivity(Action cb)
    {
        FirebaseManager.LogLoadingEvent(nameof(initActivity));
        var address = IPConfig.GetString(IPConfig.UrlActivityEx);
        if (address == "")
        {
            cb();
            return;
        }
        var isTest = SecretDoor.isActivityTest ? "true" : "false";
        NetworkManager.GetInstance()!.HttpsGetAsyn($"{address}?isTest={isTest}&version={resVersion}", "", resp =>
        {
            Util.Log($"The activities of {resVersion}, isTest = {isTest}: isSuccess = {resp.isSuccess}");
            if (resp.isSuccess)
                activityStr = resp.text;
            cb();
        });
    }

    private static void initDynamicTileSetVersionStr(Action cb) => fetchText(nameof(initDynamicTileSetVersionStr),
        resTileSetURLRoot + "/DynamicVersion.json", text => strDynamicTileSetVersion = text, cb, resTileSetRemotePath);

    private static void initDynamicVersionStr(Action cb) => fetchText(nameof(initDynamicVersionStr),
        $"{AWS3Manager.getPlatformRoot()}/dynamic/{dynamicVersion}/DynamicVersion.json", text => strDynamicVersion = text, cb);

    private static void initDynamicActivityVersionStr(Action cb) => fetchText(nameof(initDynamicActivityVersionStr),
        ContentRoot + "/dynamic-activity/DynamicVersion.json", text => strDynamicActivityVersion = text, cb);

    private static void fetchText(string step, string url, Action<string> keep, Action cb, string saveFileName = "")
    {
        FirebaseManager.LogLoadingEvent(step);
        AWS3Manager.downloadFile(url, (_, isSuccess, text, _) =>
        {
            if (isSuccess && Util.isValidJson(text))
                keep(text);
            cb();
        }, saveFileName, 5, 1);
    }

    private static void makeDir()
    {
        foreach (var folder in (string[])[.. depsDirList, "dynamic-tileset/AssetBundle"]) // where the board looks for tile sets
            Util.createDirectory(InUserFolder(folder));
    }
}
