namespace LanternTiles;

/// <summary>The versions of the content, and the list of its files.</summary>
public static class VersionManager
{
    public const string VERSION_FILE = "version.json";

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

    /// <summary>Brings the content up to date. CONFIG_HOTUPDATE_FINISHED follows, in a later frame.</summary>
    public static void dealLocalVersion() => // TODO: asks the content server for what is new
        MainThread.Post(() => EventManager.GetInstance().DispachEvent(EventConfig.GAME.CONFIG_HOTUPDATE_FINISHED, new EVTHotUpdateFinished()));

    /// <summary>Takes over the packaged list.</summary>
    public static void readPackaged()
    {
        var packaged = Json.Read<VersionElementData>(File.ReadAllText(Path.Combine(Assets.Folder, VERSION_FILE)));
        resVersion = packaged.resVersion;
        resTileSetVersion = packaged.tilesetVersion;
        dynamicVersion = packaged.dynamicVersion;
        inPackageAbList = packaged.data;
        excludeAutoAssetBundleList = packaged.exclude;
    }
}

/// <summary>A version of the content, as "version.json" tells it.</summary>
public class VersionElementData
{
    public string resVersion = "", tilesetVersion = "", dynamicVersion = "";
    public VersionElement[] data = [];
    public string[] exclude = [];
}

/// <summary>One file of the content.</summary>
public class VersionElement
{
    /// <summary>Its path below the content's folder: "AssetBundle/common".</summary>
    public string file = "";
    public string md5 = "";
    public long length;
}
