namespace LanternTiles;

// Normal levels have two names: chapter (from 0) with mission (from 1), and one running number, the global level id.
public partial class Player
{
    public const int CHAPTER_MISSION_NUM = 25;

    /// <summary>The first chapters, which are shorter than the others.</summary>
    public static readonly SortedDictionary<int, int> littleChapter = new() { [0] = 15, [1] = 15, [2] = 20 };

    public static int getMaxMissionNum(int chapterId) => littleChapter.GetValueOrDefault(chapterId, CHAPTER_MISSION_NUM);

    public static int getLevelID(int chapterId, int missionId)
    {
        var before = littleChapter.Where(c => c.Key < chapterId).Sum(c => c.Value);
        return littleChapter.ContainsKey(chapterId)
            ? missionId + before
            : missionId + before + (chapterId - littleChapter.Count) * CHAPTER_MISSION_NUM;
    }

    public static void splitLevelID(int levelID, out int chapterID, out int missionID)
    {
        missionID = levelID;
        foreach (var (chapter, missions) in littleChapter)
        {
            chapterID = chapter;
            if (missionID <= missions)
                return;
            missionID -= missions;
        }
        chapterID = littleChapter.Count + (missionID - 1) / CHAPTER_MISSION_NUM;
        missionID = (missionID - 1) % CHAPTER_MISSION_NUM + 1;
    }

    /// <summary>Older profiles count chapters from 1, each of 25 missions. The running number is the same in both.</summary>
    public static int getOldLevelID(int chapterId, int missionId) => missionId + (chapterId - 1) * CHAPTER_MISSION_NUM;

    public static void splitOldLevelID(int levelID, out int chapterID, out int missionID)
    {
        chapterID = (levelID - 1) / CHAPTER_MISSION_NUM + 1;
        missionID = (levelID - 1) % CHAPTER_MISSION_NUM + 1;
    }
}
