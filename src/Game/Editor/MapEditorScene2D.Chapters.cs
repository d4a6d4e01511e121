namespace LanternTiles;

// New chapters.
public partial class MapEditorScene2D
{
    private const string ChapterConfigPath = "Assets/Update/Data/config/chapter.json.txt";
    public const string MissionConfigPath = "Assets/Update/Data/config/mission.json.txt";

    /// <summary>Asks before it adds a chapter: nothing takes it away again.</summary>
    public void askForChapter()
    {
        if (!canAddChapter())
            return;
        var next = Game.getInstance().chapterConfig.data.Max(chapter => chapter.ChapterID) + 1;
        map.showDialog("New chapter", $"It comes with {Player.getMaxMissionNum(next)} empty levels.\nThis can't be undone.", "Add it", "Cancel", createChapter, null);
    }

    private static bool canAddChapter() =>
        IsAsAtStart(ChapterConfigPath, Game.getInstance().chapterConfig) && IsAsAtStart(MissionConfigPath, Game.getInstance().missionConfig);

    /// <summary>
    /// False, with the reason in the log, for a table that is damaged, was so at the start, or that somebody else has changed
    /// since. Written anew it would lose what the editor doesn't know of.
    /// </summary>
    private static bool IsAsAtStart<T>(string path, T known) where T : class, new()
    {
        if (ContentFile.Read<T>(Game.getProjectPath(path)) is var (table, _) && Json.Write(table) == Json.Write(known))
            return true;
        Util.LogF(LogLevel.Error, "no new chapter: {0} is damaged or has changed. Mend it if need be, then start the editor again.", path);
        return false;
    }

    /// <summary>Adds a chapter behind the last one, with as many levels as it needs. Their maps are empty where there are none yet.</summary>
    public void createChapter()
    {
        if (!canAddChapter())
            return;
        var (chapters, levels) = (Game.getInstance().chapterConfig, Game.getInstance().missionConfig);
        var chapter = AddChapter(chapters);
        saveFile(Game.getProjectPath(ChapterConfigPath), Json.Write(chapters, isIndented: true));

        var (last, count) = (levels.units[^1], levels.units.Length);
        var added = Enumerable.Range(count + 1, Player.getMaxMissionNum(chapter)).Select(number => AddLevel(last, number, chapter));
        levels.units = [.. levels.units.Concat(added).OrderBy(level => Util.parseInt(level.LevelID))];
        saveFile(Game.getProjectPath(MissionConfigPath), encodeMissionConfig(levels));
        levels.init();
        ChaptersChanged?.Invoke();
    }

    private static int AddChapter(ChapterConfig chapters)
    {
        ChapterConfigUnit[] sorted = [.. chapters.data.OrderBy(chapter => chapter.ChapterID)];
        var added = sorted[^1].ShallowCopy();
        added.ChapterID++;
        added.ChapterName = "Unknow";
        chapters.data = [.. sorted, added];
        return added.ChapterID;
    }

    private MissionConfigUnit AddLevel(MissionConfigUnit model, int number, int chapter)
    {
        var level = model.ShallowCopy();
        level.LevelID = level.MapID = $"{number}";
        level.ChapterID = $"{chapter}";
        var mapID = getMapInfo(level.MapID, findDefaultMapDirectory());
        if (!File.Exists(mapID.Path))
            EditorMap.saveMap(mapID, createNewMapData());
        return level;
    }

    /// <summary>The table with one level a line.</summary>
    public static string encodeMissionConfig(MissionConfig levels) => Json.Write(levels, isIndented: true)
        .Replace("\n" + new string(' ', 12), "")
        .Replace("\n" + new string(' ', 8) + "}", "}");
}
