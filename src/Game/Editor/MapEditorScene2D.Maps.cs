namespace LanternTiles;

// The level files: where they lie, what they hold, and how they are written.
public partial class MapEditorScene2D
{
    /// <summary>What was read of a level file. The text is the whole file.</summary>
    public record EditorDataWrap(EditorData data, string jsonStr);

    /// <summary>Compares units by nothing but their tile id.</summary>
    public static readonly IEqualityComparer<EditorMJUnit> unitValueCmp =
        EqualityComparer<EditorMJUnit>.Create((a, b) => a?.v == b?.v, unit => unit.v);

    private static readonly Dictionary<string, (EditorDataWrap Map, DateTime WrittenAt)> dictMaps = [];

    private string currentWorkDirectory = "";

    // --- Reading

    /// <summary>
    /// A level file, read once and again when it has been written since; null when there is none, or none that can be read.
    /// </summary>
    public static EditorDataWrap? getMapDataWrap(MapInfo mapID)
    {
        var writtenAt = File.GetLastWriteTimeUtc(mapID.Path);
        if (dictMaps.TryGetValue(mapID.Path, out var known) && known.WrittenAt == writtenAt)
            return known.Map;
        if (ContentFile.Read<EditorData>(mapID.Path) is not var (data, text))
            return null;
        var map = new EditorDataWrap(data, text);
        dictMaps[mapID.Path] = (map, writtenAt);
        return map;
    }

    public static EditorData? getMapData(MapInfo mapID) => getMapDataWrap(mapID)?.data;

    /// <summary>To be called when a record was worked on: as it differs from its file, the next reader needs a new one.</summary>
    public static void removeMapCache(MapInfo mapID) => dictMaps.Remove(mapID.Path);

    // --- Names and folders

    /// <summary>The folder of the levels that the game plays.</summary>
    public static string findDefaultMapDirectory() => Game.getProjectPath(Mission.getMapPath());

    /// <summary>The folder of the game's levels, or the one that the designer works in.</summary>
    public string findMapDirectory(bool isChapter)
    {
        if (isChapter)
            return findDefaultMapDirectory();
        if (currentWorkDirectory == "")
            initWorkDirectory();
        return currentWorkDirectory;
    }

    public void initWorkDirectory() => currentWorkDirectory = findDefaultMapDirectory();

    /// <param name="subPath">Below the folder of the map pool.</param>
    public void updateWorkDirectory(string subPath) => currentWorkDirectory = Game.getProjectPath(Path.Combine(MissionPath, subPath));

    /// <summary>
    /// A folder of the project, made when it is missing: git takes it away on a branch that has nothing there. Without the levels
    /// the whole project is away.
    /// </summary>
    public static string MakeFolder(string path)
    {
        var folder = Game.getProjectPath(path);
        if (Directory.Exists(findDefaultMapDirectory()))
            Directory.CreateDirectory(folder);
        return folder;
    }

    /// <param name="name">Of the file; its ending may be left out.</param>
    /// <param name="directory">The one that the designer works in when left out.</param>
    public MapInfo getMapInfo(string name, string? directory = null) =>
        new(Path.Combine(directory ?? findMapDirectory(isChapter: false), name.EndsWith(MapInfo.MapFileSubfix) ? name : name + MapInfo.MapFileSubfix));

    /// <summary>A name that no map has yet: the time.</summary>
    public MapInfo getNewMapInfo() => getMapInfo($"{Time.LocalNow.Ticks}");

    /// <summary>The highest of the maps that are called by a number alone.</summary>
    public int findMaxMapID()
    {
        var directory = findMapDirectory(isChapter: false);
        if (Directory.Exists(directory))
            return Directory.GetFiles(directory, "*" + MapInfo.MapFileSubfix)
                .Max(file => int.TryParse(new MapInfo(file).Name, out var number) ? number : (int?)null) ?? 0;
        Util.LogF(LogLevel.Error, "directory:{0} don`t exist", directory);
        return 0;
    }

    // --- Writing

    public static EditorData createNewMapData() => new()
    {
        guid = $"{Guid.NewGuid()}",
        modes = [(int)MissionMode.Normal],
        pairsCount = 34,
        samePairMaxCount = 2,
        specialType = (int)MahjongLayout.SpecialType.Both,
        specialCount = 1,
    };

    public void createAndShowMap()
    {
        var mapID = getNewMapInfo();
        EditorMap.saveMap(mapID, createNewMapData());
        showMap(mapID);
    }

    /// <summary>
    /// Writes a file exactly as given. The old one stays whole until the new one is; a failure leaves it and goes on to the caller.
    /// What is damaged isn't written over: there may be more in it than in its new text.
    /// </summary>
    public static void saveFile(string path, string content)
    {
        if (ContentFile.FindDamage(path) is { } damage)
            throw new IOException($"{path} is damaged. Mend it, or delete it: {damage.Message}", damage);
        if (!File.Exists(path))
            Util.LogF("save file: create path:{0}", path);
        var unfinished = path + ".new";
        try
        {
            File.WriteAllText(unfinished, content);
            File.Move(unfinished, path, overwrite: true);
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    /// <summary>As <see cref="saveFile"/>; false after a failure, which the log then tells.</summary>
    /// <param name="task">What was to be done, for the log.</param>
    public static bool trySaveFile(string path, string content, string task)
    {
        try
        {
            saveFile(path, content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Util.LogF(LogLevel.Error, "{0}, {1}", task, error.Message);
            return false;
        }
    }
}
