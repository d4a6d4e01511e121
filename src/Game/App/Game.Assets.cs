namespace LanternTiles;

// Bundles with a count of their users, and the assets in them.
public partial class Game
{
    /// <summary>Where the ordinary bundles lie, below the packaged content and below the user's folder.</summary>
    public const string AssetBundlePath = "/AssetBundle/";

    private static readonly OrderedDictionary<string, int> dicABRef = [];

    /// <summary>An open bundle.</summary>
    public static Bundle? getAssetBundleByName(string name) => Assets.Bundles.FirstOrDefault(bundle => bundle.Name == name);

    /// <summary>Opens a bundle, or counts one user more of an open one.</summary>
    /// <param name="name">The bundle.</param>
    /// <param name="subPath">The folder that it lies in.</param>
    /// <param name="isDynamic">It may have been downloaded, also when updates are off.</param>
    /// <param name="ignoreNull">A missing one is no fault.</param>
    public static Bundle? loadAssetBundle(string name, string subPath = AssetBundlePath, bool isDynamic = false, bool ignoreNull = false)
    {
        var bundle = getAssetBundleByName(name);
        if (bundle is null)
        {
            var path = getAssetBundlePath(name, subPath, isDynamic);
            var exists = File.Exists(path);
            bundle = exists ? Assets.Open(path) : null;
            if (exists && bundle is null && path != Assets.Folder + subPath + name)
            {
                Util.deleteFile(path); // it is damaged, and can be fetched again
                path = Assets.Folder + subPath + name;
                exists = File.Exists(path);
                bundle = exists ? Assets.Open(path) : null;
            }
            if (bundle is null && (exists || !ignoreNull))
                reportMissingBundle(name, path, exists);
        }
        if (bundle is not null)
            increaseABRef(name);
        return bundle;
    }

    public static Bundle? loadDynamicAssetBundle(string name, string subPath = AssetBundlePath, bool ignoreNull = false) =>
        loadAssetBundle(name, subPath, isDynamic: true, ignoreNull);

    /// <summary>The same without holding up this frame. An open bundle is handed over at once.</summary>
    public static void loadAssetBundleAsync(string name, Action<Bundle?>? cb, string subPath = AssetBundlePath, bool isDynamic = false)
    {
        if (getAssetBundleByName(name) is not null)
            Load();
        else
            MainThread.Post(Load);

        void Load()
        {
            var bundle = loadAssetBundle(name, subPath, isDynamic);
            cb?.Invoke(bundle);
        }
    }

    public static bool isAssetBundleFileExist(string name, string subPath = AssetBundlePath, bool isDynamic = false) =>
        File.Exists(getAssetBundlePath(name, subPath, isDynamic));

    /// <summary>Counts one user less; the last one closes the bundle with all that was taken from it.</summary>
    public static void unloadAssetBundle(string name)
    {
        if (decreaseABRef(name) == 0 && getAssetBundleByName(name) is { } bundle)
            Assets.Close(bundle, withAssets: true);
    }

    /// <summary>Closes a bundle, whoever uses it.</summary>
    public static void unloadAssetBundleHard(string name)
    {
        if (getAssetBundleByName(name) is not { } bundle)
            return;
        Assets.Close(bundle, withAssets: true);
        resetABRef(name);
    }

    /// <summary>Closes all bundles, so that they are opened anew after an update. What was taken from them lives on.</summary>
    public static void closeAssetBundles()
    {
        foreach (var bundle in Assets.Bundles)
            Assets.Close(bundle, withAssets: false);
        dicABRef.Clear();
    }

    public static void increaseABRef(string name) => dicABRef[name] = dicABRef.GetValueOrDefault(name) + 1;

    public static int decreaseABRef(string name) => dicABRef[name] = Math.Max(dicABRef.GetValueOrDefault(name) - 1, 0);

    public static void resetABRef(string name)
    {
        if (dicABRef.ContainsKey(name))
            dicABRef[name] = 0;
    }

    public static void dumpABRef()
    {
        Util.Log("dumpABRef: ");
        foreach (var (name, count) in dicABRef.Where(use => use.Value != 0))
            Util.LogF("+++++++{0} ref is {1}+++++++", name, count);
    }

    /// <summary>An asset of an open bundle by its path; null, and reported, when it is missing.</summary>
    public T? loadAsset<T>(string path, string bundleName) where T : class => loadAssetS<T>(path, bundleName);

    public static T? loadAssetS<T>(string path, string bundleName) where T : class
    {
        var bundle = getAssetBundleByName(bundleName);
        var asset = bundle?.Load<T>(path);
        if (asset is null)
            FirebaseManager.LogEvent("AssetBundleError", Parameter.Create("name", bundleName), Parameter.Create("path", path),
                Parameter.Create("isABLoaded", (bundle is not null).ToString()));
        return asset;
    }

    /// <summary>A downloaded copy goes before the packaged one.</summary>
    private static string getAssetBundlePath(string name, string subPath, bool isDynamic)
    {
        var downloaded = UserFolder.Current + subPath + name;
        var counts = isDynamic || LoadingScene.isStaticHotUpdate && VersionManager.isDownloadWhole;
        return counts && File.Exists(downloaded) ? downloaded : Assets.Folder + subPath + name;
    }

    private static void reportMissingBundle(string name, string path, bool exists)
    {
        Util.LogF(LogLevel.Error, "loadAssetBundle failed: ab:{0}, path:{1}, exist:{2}", name, path, exists);
        TrackEventManager.track(nameof(EventConfig.Exception.LoadAssetBundleError),
            new() { ["ab"] = name, ["path"] = path, ["exist"] = exists });
    }
}
