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

    /// <summary>The tables are empty when they could not be read at the start. Written anew they would lose all that they hold.</summary>
    private static bool canAddChapter()
    {
        foreach (var (path, isEmpty) in new[]
        {
            (ChapterConfigPath, Game.getInstance().chapterConfig.data.Length == 0),
            (MissionConfigPath, Game.getInstance().missionConfig.units.Length == 0),
        })
        {
            if (!isEmpty && ContentFile.FindDamage(Game.getProjectPath(path)) is null)
                continue;
            Util.LogF(LogLevel.Error, "no new chapter: {0} is damaged. Mend it, then start the editor again.", path);
            return false;
        }
        return true;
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
