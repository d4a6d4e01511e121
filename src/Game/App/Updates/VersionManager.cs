namespace LanternTiles;

/// <summary>The versions of the content, and the list of its files.</summary>
public static partial class VersionManager
{
    public const string VERSION_FILE = "version.json";

    /// <summary>Ends the names of files that have arrived but are not in their place yet.</summary>
    internal const string Remote = ".remote";

    /// <summary>The packaged versions, in dotted numbers.</summary>
    public static string resVersion = "", resTileSetVersion = "", dynamicVersion = "";

    /// <summary>All packaged files.</summary>
    public static VersionElement[] inPackageAbList = [];

    /// <summary>Bundles that this version doesn't open at the start.</summary>
    public static string[] excludeAutoAssetBundleList = [];

    /// <summary>Bundles that are opened when somebody needs them.</summary>
    public static readonly string[] excludeDynamicAssetBundleList =
    [
        "dynamic-map1", "dynamic-map2", "dynamic-map3", "dynamic-game1", "dynamic-game2", "dynamic-game3", "task",
        "chapternoscene", "team", "achievements", "mailbox", "tilesets", "turnplate", "dynamic", "flower", "jewels",
        "rankcom", "snow", "stage", "star", "sign", "roadwitch", "popbundle", "climbtower", "trail", "mj_classic",
        "mj_magic", "mj_fruit", "mj_dessert", "mj_pet", "mj_toy", "mj_farm", "mj_sea", "mj_christmas", "mj_forest", "pet",
        "petcommon", "timelimitbundle", "facebook", "festival", "pregamebundle", "backflow", "tilebundle",
    ];

    /// <summary>The names of the packaged bundles that are open from the start.</summary>
    public static IEnumerable<string> FirstBundles => inPackageAbList.Select(element => element.file.Split('/')[1])
        .Where(name => name != "AssetBundle")
        .Except(excludeAutoAssetBundleList).Except(excludeDynamicAssetBundleList);

    /// <summary>Where downloaded content lies, below the user's folder.</summary>
    public static readonly string[] depsDirList = ["AssetBundle", "dynamic-tileset"];

    private static VersionElementData packaged = new();

    private static string ListPath => InUserFolder(VERSION_FILE);

    /// <summary>Takes over the packaged list.</summary>
    public static void readPackaged()
    {
        packaged = Json.Read<VersionElementData>(File.ReadAllText(Path.Combine(Assets.Folder, VERSION_FILE)));
        resVersion = packaged.resVersion;
        inPackageAbList = packaged.data;
        takeOver(packaged);
    }

    /// <summary>
    /// All that an update has brought is there and whole. Else the game runs on the packaged content, so that two versions never
    /// mix, and the next update brings what is missing.
    /// </summary>
    public static bool isDownloadWhole { get; private set; }

    /// <summary>
    /// What an update has brought stays as long as its list vouches for it. An update that was cut short has none, and one
    /// for another version of the program or without a way to the map doesn't count: then all is as packaged. To be called
    /// before a bundle is open.
    /// </summary>
    public static void dealPersistentCache()
    {
        var downloaded = readDownloaded();
        isDownloadWhole = downloaded is not null && downloaded.data.All(isHere);
        if (downloaded is null)
        {
            foreach (var folder in File.Exists(ListPath) ? depsDirList : ["AssetBundle"]) // tile sets may come without a list
                Util.deleteDirectory(InUserFolder(folder), recursive: true);
            Util.deleteFile(ListPath);
        }
        else
        {
            makeDir();
            deleteWaitingFiles();
        }
    }

    /// <summary>The content that is about to be opened: the downloaded version goes before the packaged one.</summary>
    public static void chooseVersion()
    {
        unproven = LoadingScene.isStaticHotUpdate && isDownloadWhole ? readDownloaded() : null;
        takeOver(unproven ?? packaged);
    }

    /// <summary>The downloaded copy of a file, or without one the packaged copy, is the one of the list.</summary>
    private static bool isHere(VersionElement element)
    {
        var downloaded = InUserFolder(element.file);
        return File.Exists(downloaded) ? element.IsAt(downloaded)
            : packaged.data.Any(file => file.file == element.file && file.md5.Equals(element.md5, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Deletes what is left of downloads that were cut short.</summary>
    private static void deleteWaitingFiles()
    {
        foreach (var file in Directory.EnumerateFiles(InUserFolder("AssetBundle"), $"*{Remote}*"))
            Util.deleteFile(file);
    }

    private static void takeOver(VersionElementData version)
    {
        resTileSetVersion = version.tilesetVersion;
        dynamicVersion = version.dynamicVersion;
        excludeAutoAssetBundleList = version.exclude;
    }

    private static VersionElementData? readDownloaded()
    {
        try
        {
            return File.Exists(ListPath) && VersionElementData.TryRead(File.ReadAllText(ListPath), resVersion) is { } list && !HasFailed(list)
                ? list : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static string InUserFolder(string file) => Path.Combine(UserFolder.Current, file);
}
