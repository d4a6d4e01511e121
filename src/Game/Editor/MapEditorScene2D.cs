namespace LanternTiles;

/// <summary>
/// The root of the level editor: it shows either the levels or one map, and everything that the editor reads and writes
/// passes here.
/// </summary>
public partial class MapEditorScene2D : Behaviour
{
    public const string MahjongLayoutConfigPath = "Assets/Update/Data/config/gameDifficultyDis.json.txt";
    public const string RootPath = "MapEditor/";
    public const string ConfigPath = RootPath + "config.json";
    public const string MissionPath = RootPath + "missions/";
    public const string ExportPath = RootPath + "export";

    private static MapEditorScene2D? __instance;

    // Set by the scene
    public Node goChapterView = null!;
    public Node goMapView = null!;

    /// <summary>The script that completes the editor's configuration.</summary>
    public string textAssetMain = "";

    /// <summary>"MapEditor/config.json".</summary>
    public class Config
    {
        /// <summary>Options of all test runs; also how strict a map is checked.</summary>
        public LevelTest.TestConfig testConfig = new();

        /// <summary>What the palette offers.</summary>
        public EditorMap.Config mapConfig = new();

        /// <summary>The most deals that any map stores.</summary>
        public int MaxPrebuildNum;
    }

    public Config config { get; private set; } = new();
    public MahjongLayout.Config layoutConfig { get; private set; } = new();

    /// <summary>The levels are to be seen again; files may have changed meanwhile.</summary>
    public event Action? ChaptersShown;

    /// <summary>There is a new chapter.</summary>
    public event Action? ChaptersChanged;

    public EditorMap map => goMapView.Get<EditorMap>()!;
    public EditorTarget pool => goChapterView.GetBelow<EditorTarget>()!;

    /// <summary>The editor's root; null in play.</summary>
    public static MapEditorScene2D? getInstance() => __instance;

    protected override void Created() => __instance = this;

    protected override void Started()
    {
        ContentFile.CheckAll();
        RunScript();
        config = ReadConfig<Config>(ConfigPath);
        layoutConfig = ReadConfig<MahjongLayout.Config>(MahjongLayoutConfigPath);
        map.init();
        showView(isChapter: true);
    }

    protected override void Destroyed() => __instance = null;

    private void RunScript()
    {
        try
        {
            ScriptHost.Run(Game.readScript(textAssetMain)!, "EditorMain");
        }
        catch (ScriptException error)
        {
            Util.Log(error.Message, LogLevel.Error);
        }
    }

    /// <summary>A configuration file; its record has the defaults when there is no file that can be read.</summary>
    private static T ReadConfig<T>(string path) where T : new() =>
        ContentFile.Read<T>(Game.getProjectPath(path)) is var (config, _) ? config : new T();

    public void showChapters() => showView(isChapter: true);

    public void showView(bool isChapter)
    {
        goChapterView.IsActive = isChapter;
        goMapView.IsActive = !isChapter;
        if (isChapter)
            ChaptersShown?.Invoke();
    }

    /// <summary>Opens a map to be edited.</summary>
    public void showMap(MapInfo mapID)
    {
        Util.LogF("try show map: {0}", mapID.Name);
        if (getMapData(mapID) is not { } data)
        {
            Util.LogF(LogLevel.Error, File.Exists(mapID.Path) ? "map: {0} is damaged, it can`t be opened" : "map: {0}, don`t exist", mapID.Name);
            return;
        }
        showView(isChapter: false);
        map.show(mapID, data);
    }
}
