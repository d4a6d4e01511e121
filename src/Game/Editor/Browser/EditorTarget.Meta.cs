using System.Security.Cryptography;
using System.Text;

namespace LanternTiles;

// The tables of all maps, and which level of the game a map is.
public partial class EditorTarget
{
    private const string ConfigFolder = MapEditorScene2D.RootPath + "config";
    private const string HistoryMetaPath = MapEditorScene2D.RootPath + "history_meta.json";
    private const string MapMetaPath = MapEditorScene2D.RootPath + "map_meta.json";
    private const string MissionMetaPath = MapEditorScene2D.RootPath + "mission_meta.json";

    private readonly AdventureMeta adventureMeta = new();
    private readonly ActivityMeta stageMeta = new(), trialMeta = new();
    private readonly ClimbTowerMeta climbTowerMeta = new();
    private HistoryMeta historyMeta = new();
    private MapMeta mapMeta = new();
    private MissionMeta missionMeta = new();

    /// <summary>The paths of those that are damaged, of the editor's own tables and that of the game's levels.</summary>
    private readonly List<string> damagedTables = [];

    /// <summary>When one of the editor's own tables was last written, as far as it knows.</summary>
    private DateTime tablesWrittenAt;

    private static DateTime LastTableWrite =>
        new[] { HistoryMetaPath, MapMetaPath, MissionMetaPath }.Max(path => File.GetLastWriteTimeUtc(Game.getProjectPath(path)));

    public void initMeta()
    {
        readTables();
        adventureMeta.Units = Game.getInstance().adventureConfig.LevelMap;
        adventureMeta.init();
        initJsonLevelMeta<StageConfig, ActivityLevelConfigUnit>(stageMeta, "Stage", config => config.levelConfig.data);
        trialMeta.Units = Game.getInstance().trailConfig?.levelConfig.data ?? []; // none when the script that tells them has failed
        initJsonLevelMeta<TrailConfig, ActivityLevelConfigUnit>(trialMeta, "Trial", config => config.levelConfig.data);
        initJsonLevelMeta<ClimbTowerConfig, ClimbTowerLevelConfigUnit>(climbTowerMeta, "ClimbTower", config => config.ClimbTowerLevelConfig.data);
    }

    private void readTables()
    {
        damagedTables.Clear();
        if (Game.getInstance().missionConfig.units.Length == 0)
            damagedTables.Add(MapEditorScene2D.MissionConfigPath);
        historyMeta = ReadMeta<HistoryMeta>(HistoryMetaPath);
        mapMeta = ReadMeta<MapMeta>(MapMetaPath);
        missionMeta = ReadMeta<MissionMeta>(MissionMetaPath);
        tablesWrittenAt = LastTableWrite;
    }

    /// <summary>Reads the tables anew that were damaged, or that somebody else has written meanwhile, as a pull does.</summary>
    private void followTables()
    {
        if (damagedTables.Count > 0 || LastTableWrite != tablesWrittenAt)
            readTables();
    }

    private T ReadMeta<T>(string path) where T : IMeta, new()
    {
        var file = Game.getProjectPath(path);
        var known = ContentFile.Read<T>(file);
        if (known is null && File.Exists(file))
            damagedTables.Add(path);
        var meta = known is var (record, _) ? record : new T();
        meta.init();
        return meta;
    }

    /// <summary>
    /// False, with the reason in the log, while a table is damaged. What was noted then would be missing in it once it is mended.
    /// </summary>
    private bool canNote()
    {
        followTables();
        if (damagedTables.Count > 0)
            Util.LogF(LogLevel.Error, "{0} is damaged, so levels and map pool don't follow each other. Mend it, then save once more.", damagedTables[0]);
        return damagedTables.Count == 0;
    }

    /// <summary>Adds the levels of a mode from all files whose names begin so.</summary>
    private static void initJsonLevelMeta<TConfig, TUnit>(LevelMeta<TUnit> meta, string namePrefix, Func<TConfig, TUnit[]> getUnits)
        where TConfig : new() where TUnit : class
    {
        var folder = Game.getProjectPath(ConfigFolder);
        if (Directory.Exists(folder))
        {
            var files = Directory.GetFiles(folder, namePrefix + "*").Order();
            meta.Units = [.. meta.Units, .. files.SelectMany(file => ContentFile.Read<TConfig>(file) is var (config, _) ? getUnits(config) : [])];
        }
        meta.init();
    }

    /// <param name="force">Writes also the tables that have not changed.</param>
    public void saveMeta(bool force)
    {
        if (isInGenerateMeta)
            return;
        if (force || historyMeta.HasModified)
        {
            historyMeta.prepareForSave();
            WriteMeta(HistoryMetaPath, historyMeta);
        }
        if (force || mapMeta.NeedRestore)
        {
            mapMeta.prepareForSave();
            WriteMeta(MapMetaPath, mapMeta);
        }
        if (force || missionMeta.NeedRestore)
        {
            missionMeta.prepareForSave();
            WriteMeta(MissionMetaPath, missionMeta);
        }
        tablesWrittenAt = LastTableWrite;
    }

    /// <summary>A table that was damaged meanwhile is read anew once it is mended: there may be more in it by then.</summary>
    private void WriteMeta(string path, IMeta meta)
    {
        if (!MapEditorScene2D.trySaveFile(Game.getProjectPath(path), formatMeta(Json.Write(meta)), "save " + path))
            damagedTables.Add(path);
    }

    /// <summary>A line for each unit, so that the changes of two designers can be joined.</summary>
    public static string formatMeta(string text) => text.Replace("},{", "},\n{");

    public static string getMD5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    // --- Which level a map is

    public LevelConfig GetLevelConfig(MapInfo mapID)
    {
        var config = new LevelConfig { MapID = mapID };
        if (tryGetLevelID(mapID, out var levelID))
            FillLevelBaseConfig(levelID, config);
        return config;
    }

    public bool tryGetLevelID(MapInfo mapID, out int levelID)
    {
        levelID = -1;
        return MapEditorScene2D.getMapData(mapID) is { } data && missionMeta.tryGetUnit(data.guid, out levelID);
    }

    /// <summary>Null for a map that no level plays.</summary>
    public LevelBaseConfig? GetLevelBaseConfig(string guid)
    {
        if (!missionMeta.tryGetUnit(guid, out int levelID))
            return null;
        var config = new LevelBaseConfig();
        FillLevelBaseConfig(levelID, config);
        return config;
    }

    public bool hasLevelID(string guid) => missionMeta.tryGetUnit(guid, out int _);

    /// <summary>The map of the pool that a level plays.</summary>
    public MapMetaUnit? tryGetMapMeta(int levelID) => missionMeta.tryGetUnit(levelID, out string guid) ? mapMeta.GetUnit(guid) : null;

    /// <summary>The number is that of a level of the chapters, else that of a map.</summary>
    private void FillLevelBaseConfig(int levelID, LevelBaseConfig config)
    {
        if (FindMission(levelID) is { } mission)
            (config.LevelType, config.MissionConfig) = (LevelType.Normal, mission);
        else if (adventureMeta.GetLevelUnit(levelID) is { } adventure)
            (config.LevelType, config.AdventureConfig) = (LevelType.Adventure, adventure);
        else if (stageMeta.GetLevelUnit(levelID) is { } stage)
            (config.LevelType, config.StageConfig) = (LevelType.Stage, stage);
        else if (trialMeta.GetLevelUnit(levelID) is { } trial)
            (config.LevelType, config.TrialConfig) = (LevelType.Trail, trial);
        else if (climbTowerMeta.GetLevelUnit(levelID) is { } tower)
            (config.LevelType, config.ClimbTowerConfig) = (LevelType.ClimbTower, tower);
    }

    private static MissionConfigUnit? FindMission(int levelID)
    {
        Player.splitLevelID(levelID, out var chapter, out var mission);
        return Game.getInstance().missionConfig.tryGetMissionUnit(chapter, mission);
    }
}
