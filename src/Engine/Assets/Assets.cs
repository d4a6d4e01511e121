namespace LanternTiles.Engine;

/// <summary>Finds assets by name among the open bundles. Bundles are opened and closed on the main thread; any thread may load.</summary>
public static class Assets
{
    private static Bundle[] bundles = []; // replaced, never changed: a worker may be reading it

    /// <summary>Changes with every bundle that is opened or closed.</summary>
    internal static int Version { get; private set; }

    /// <summary>Where the packaged content lies, beside the program.</summary>
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Open from the first frame to the end; not among <see cref="Bundles"/>. Its paths begin below content/Resources.</summary>
    public static Bundle? Resources { get; } = Open(Path.Combine(Folder, "Resources"), logMissing: false);

    /// <summary>The bundles that were opened, in that order.</summary>
    public static IReadOnlyList<Bundle> Bundles => bundles;

    /// <summary>Opens a bundle; null, with an error logged, when the file is missing or no bundle.</summary>
    public static Bundle? Open(string path)
    {
        var bundle = Open(path, logMissing: true);
        if (bundle is not null)
            bundles = [.. bundles, bundle];
        Version++;
        return bundle;
    }

    /// <summary>Closes a bundle. What was taken from it ends with it, or goes on living.</summary>
    public static void Close(Bundle bundle, bool withAssets)
    {
        bundles = [.. bundles.Where(other => other != bundle)];
        Version++;
        bundle.Close(withAssets);
    }

    /// <summary>The asset of that full path or bare name, made once and kept; null, with an error logged, when there is none.</summary>
    public static T? Load<T>(string name) where T : class
    {
        var asset = (T?)Find(typeof(T), name);
        if (asset is null)
            Log.Error($"No {typeof(T).Name} is called {name}");
        return asset;
    }

    internal static object? Find(Type type, string name)
    {
        var asset = Resources?.Load(type, name);
        foreach (var bundle in bundles)
            asset ??= bundle.Load(type, name);
        return asset;
    }

    public static bool Has<T>(string name) where T : class =>
        Resources?.Has<T>(name) == true || bundles.Any(bundle => bundle.Has<T>(name));

    private static Bundle? Open(string path, bool logMissing)
    {
        if (!logMissing && !File.Exists(path))
            return null;
        try
        {
            return new Bundle(path);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Error($"Can't open the bundle {path}: {error.Message}");
            return null;
        }
    }
}
