namespace LanternTiles;

/// <summary>"mission.json.txt": the map and the tuning of each normal level.</summary>
public class MissionConfig : IInitable
{
    public MissionConfigUnit[] units = [];

    /// <summary>The first level of each chapter, by chapter.</summary>
    public List<MissionConfigUnit> chapterList { get; private set; } = [];

    /// <summary>The levels of each chapter in their order.</summary>
    public Dictionary<int, List<MissionConfigUnit>> dicUnits { get; } = [];

    public void init()
    {
        chapterList = getChapterList();
        dicUnits.Clear();
        foreach (var chapter in chapterList)
            dicUnits[chapter.Chapter] = getUnitListByChapterID(chapter.Chapter);
    }

    public List<MissionConfigUnit> getChapterList() =>
        [.. units.DistinctBy(unit => unit.Chapter).OrderBy(unit => unit.Chapter)];

    public List<MissionConfigUnit> getUnitListByChapterID(int chapterId) =>
        [.. units.Where(unit => unit.Chapter == chapterId).OrderBy(unit => Util.parseInt(unit.LevelID))];

    /// <summary>The level file of the n-th mission of a chapter, −1 when there is none.</summary>
    public int getMapId(int chapterId, int missionId) =>
        tryGetMissionUnit(chapterId, missionId) is { } unit ? Util.parseInt(unit.MapID) : -1;

    public MissionConfigUnit getMissionUnit(int chapterId, int missionId) => dicUnits[chapterId][missionId - 1];

    public MissionConfigUnit? tryGetMissionUnit(int chapterId, int missionId) =>
        CollectHelper.GetItemWrap(dicUnits.GetValueOrDefault(chapterId), missionId - 1, null);
}

/// <summary>One normal level. Its numbers are texts in the file.</summary>
public class MissionConfigUnit
{
    public string LevelID = "";
    public string MapID = "";
    public string ChapterID = "";
    public int Difficult;

    /// <summary>Chance of the second dessert time: 0 never, below 0 worked out from how the player fares.</summary>
    public float dt2Probability;
    public bool dt2isFree;
    public int dessertPairNum;

    /// <summary>In seconds.</summary>
    public float dessertTime;

    internal int Chapter => Util.parseInt(ChapterID);

    public MissionConfigUnit ShallowCopy() => (MissionConfigUnit)MemberwiseClone();
}

/// <summary>"chapter.json.txt": entry k describes chapter k.</summary>
public class ChapterConfig
{
    public ChapterConfigUnit[] data = [];

    public ChapterConfigUnit? getDataById(int chapterId) => CollectHelper.GetItemWrap(data, chapterId, null);
}

public class ChapterConfigUnit
{
    public int ChapterID;
    public string ChapterName = "";
    public string DisplayNameKey = "";
    public int UnlockCost;

    /// <summary>Bundle and path of the board's background.</summary>
    public string AssetBundleName = "", BGPath = "";

    public ChapterConfigUnit ShallowCopy() => (ChapterConfigUnit)MemberwiseClone();
}
