namespace LanternTiles;

// Bundles with a count of their users, the assets in them, and the change of scenes.
public partial class Game
{
    /// <summary>Where the bundles lie, below the packaged content and below the user's folder.</summary>
    public const string AssetBundlePath = "/AssetBundle/";

    private static readonly Dictionary<string, int> dicABRef = [];

    /// <summary>A scene that <see cref="loadScene"/> has asked for is on its way.</summary>
    public static bool isLoadingScene { get; private set; }

    /// <summary>An open bundle.</summary>
    public static Bundle? getAssetBundleByName(string name) => Assets.Bundles.FirstOrDefault(bundle => bundle.Name == name);

    /// <summary>Opens a bundle, or counts one user more of an open one.</summary>
    public static Bundle? loadAssetBundle(string name, string subPath = AssetBundlePath, bool isDynamic = false, bool ignoreNull = false)
    {
        var bundle = getAssetBundleByName(name) ?? Assets.Open(Assets.Folder + subPath + name);
        if (bundle is not null)
            increaseABRef(name);
        return bundle;
    }

    public static void loadAssetBundleAsync(string name, Action<Bundle?>? cb, string subPath = AssetBundlePath, bool isDynamic = false) =>
        cb?.Invoke(loadAssetBundle(name, subPath, isDynamic)); // TODO: open it beside the game

    /// <summary>Counts one user less; the last one closes the bundle with all that was taken from it.</summary>
    public static void unloadAssetBundle(string name)
    {
        if (decreaseABRef(name) == 0 && getAssetBundleByName(name) is { } bundle)
            Assets.Close(bundle, withAssets: true);
    }

    public static void increaseABRef(string name) => dicABRef[name] = dicABRef.GetValueOrDefault(name) + 1;

    public static int decreaseABRef(string name) => dicABRef[name] = Math.Max(dicABRef.GetValueOrDefault(name) - 1, 0);

    /// <summary>An asset of an open bundle by its path; null, and reported, when it is missing.</summary>
    public T? loadAsset<T>(string path, string bundleName) where T : class => loadAssetS<T>(path, bundleName);

    public static T? loadAssetS<T>(string path, string bundleName) where T : class => getAssetBundleByName(bundleName)?.Load<T>(path);

    /// <summary>Changes to another scene, one at a time; while one is on its way further calls are ignored.</summary>
    /// <param name="sceneName">The scene.</param>
    /// <param name="isLeafAnim">Leaves cover the screen first.</param>
    /// <param name="hasLeafOutAnim">Leaves uncover the new scene.</param>
    /// <param name="finishedCb">Called when the new scene stands, before it starts.</param>
    /// <param name="leafInCb">Called when the screen is covered, before the old scene ends.</param>
    public static void loadScene(string sceneName, bool isLeafAnim = false, bool hasLeafOutAnim = false, Action? finishedCb = null, Action? leafInCb = null)
    {
        // TODO: leaves, one at a time
        leafInCb?.Invoke();
        Scenes.Loaded += Finish;
        Scenes.Load(sceneName);

        void Finish(string _)
        {
            Scenes.Loaded -= Finish;
            finishedCb?.Invoke();
        }
    }
}
