using System.Text.Json;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// The way through the normal levels.
public partial class Player
{
    public const int MISSION_MAX_STAR_NUM = 3;

    /// <summary>Chapter to its first mission not yet won, which lies beyond the last one when all are won.</summary>
    private readonly OrderedDictionary<int, int> chapterMissionDic = [];

    /// <summary>The best results by global level id.</summary>
    private readonly SortedDictionary<int, MissionData> starDic = [];

    // --- Chapters

    public int getMissionNum(int chapterId) => getMaxMissionNum(chapterId);

    public int getMaxMission(int chapterId) => chapterMissionDic.TryGetValue(chapterId, out var mission) ? mission : 1;

    public bool isChapterOpen(int chapterId) => chapterId == 0 || chapterMissionDic.ContainsKey(chapterId);

    public int getMaxChapter() => chapterMissionDic.Keys.Append(0).Max();

    /// <summary>The next level to play.</summary>
    public int getMaxLevel() => getLevelID(getMaxChapter(), getMaxMission(getMaxChapter()));

    public int getTopLevel() => getMaxLevel();

    public bool isMissionPassed(int chapterId, int missionId) => missionId < getMaxMission(chapterId);

    /// <summary>The mission lies beyond the next one to play. Asked before a win is noted: the win opens it.</summary>
    public bool isMissionUnlock(int chapterId, int missionId) => getMaxMission(chapterId) < missionId;

    public void setMaxMission(int chapterId, int missionId, bool isForce, bool skipSave)
    {
        if (!isForce && getMaxMission(chapterId) >= missionId)
            return;
        chapterMissionDic[chapterId] = missionId;
        if (!skipSave)
            saveChapterMissionInfo();
    }

    public void saveChapterMissionInfo()
    {
        var chapters = chapterMissionDic.Select(c => new ChapterMission { chapterId = c.Key, missionId = c.Value });
        savePropForceHttp(K_MAP_CHAPTER_MISSION_INFO, Json.Write(new ChapterMissionInfo { data = [.. chapters] }));
    }

    /// <summary>The next level to play of the profile in the cloud.</summary>
    /// <param name="cloudChapterMission">Its text of K_MAP_CHAPTER_MISSION_INFO.</param>
    public int getCloudMaxMission(string cloudChapterMission)
    {
        if (cloudChapterMission == "")
            return 1;
        var chapters = initJsonInfo<ChapterMissionInfo>(K_MAP_CHAPTER_MISSION_INFO, cloudChapterMission).data;
        var chapter = chapters.Select(c => c.chapterId).Append(0).Max();
        return getLevelID(chapter, chapters.LastOrDefault(c => c.chapterId == chapter)?.missionId ?? 1);
    }

    private void initChapterMission()
    {
        chapterMissionDic.Clear();
        foreach (var chapter in initJsonInfo<ChapterMissionInfo>(K_MAP_CHAPTER_MISSION_INFO).data)
            chapterMissionDic[chapter.chapterId] = Math.Max(chapter.missionId, getMaxMission(chapter.chapterId)); // an unreadable one is 0
        upgradeChapterMission();
    }

    /// <summary>An older profile has no chapter 0: the same levels lie in other chapters there, up to chapter 2.</summary>
    private void upgradeChapterMission()
    {
        if (chapterMissionDic.Count == 0 || chapterMissionDic.ContainsKey(0))
            return;
        var oldLevel = getOldLevelID(getMaxChapter(), getMaxMission(getMaxChapter()));
        splitLevelID(oldLevel, out var chapter, out var mission);
        foreach (var (little, missions) in littleChapter)
        {
            if (little < chapter)
                chapterMissionDic[little] = missions + 1;
            else if (little == chapter)
                chapterMissionDic[little] = mission;
            else
                chapterMissionDic.Remove(little);
        }
    }

    // --- Stars and scores

    public int getStar(int chapterId, int missionId) =>
        starDic.GetValueOrDefault(getLevelID(chapterId, missionId))?.star ?? 0;

    public int getMissionScore(int chapterId, int missionId) =>
        starDic.GetValueOrDefault(getLevelID(chapterId, missionId))?.score ?? 0;

    public int getChapterStar(int chapterId) =>
        Enumerable.Range(1, getMissionNum(chapterId)).Sum(mission => getStar(chapterId, mission));

    public int getAllStar() => starDic.Values.Sum(result => result.star);

    public int getFullStarChapterNum() => Enumerable.Range(0, getMaxChapter() + 1)
        .Count(chapter => getChapterStar(chapter) == getMissionNum(chapter) * MISSION_MAX_STAR_NUM);

    public void setStar(int chapterId, int missionId, int starNum, bool skipSave)
    {
        GetResult(chapterId, missionId).star = starNum;
        if (!skipSave)
            saveMissionStar();
    }

    public void setMissionScore(int chapterId, int mission, int score, bool skipSave)
    {
        GetResult(chapterId, mission).score = score;
        if (!skipSave)
            saveMissionStar();
    }

    private MissionData GetResult(int chapterId, int missionId)
    {
        var level = getLevelID(chapterId, missionId);
        if (!starDic.TryGetValue(level, out var result))
            starDic[level] = result = new MissionData();
        return result;
    }

    /// <summary>Stored are stars and score of each level from the first to the last one won.</summary>
    private void saveMissionStar()
    {
        var results = Enumerable.Range(1, starDic.Keys.LastOrDefault())
            .Select(level => starDic.GetValueOrDefault(level))
            .Select(result => new[] { result?.star ?? 0, result?.score ?? 0 });
        saveProp(K_MAP_STAR, JsonSerializer.Serialize(results));
    }

    private void initStarInfo()
    {
        starDic.Clear();
        var text = getProp(K_MAP_STAR, "");
        if (text == "")
            return;
        try
        {
            foreach (var (index, result) in (JsonSerializer.Deserialize<int[][]>(text) ?? []).Index())
            {
                if (result is [var star, var score])
                    starDic[index + 1] = new MissionData { star = star, score = score };
            }
        }
        catch (JsonException error)
        {
            Log.Exception(error, nameof(K_MAP_STAR));
        }
    }

    // --- For testers

    /// <summary>Makes a mission the next one to play; all before it are won with this result, and their gifts taken.</summary>
    public void resetLevel(int chapter, int mission, int score, int star)
    {
        chapterMissionDic.Clear();
        starDic.Clear();
        mission = Math.Clamp(mission, 1, getMissionNum(chapter) + 1);
        for (var c = 0; c <= chapter; c++)
            chapterMissionDic[c] = c == chapter ? mission : getMissionNum(c) + 1;
        for (var level = 1; level < getLevelID(chapter, mission); level++)
            starDic[level] = new MissionData { star = star, score = score };
        saveChapterMissionInfo();
        saveMissionStar();
        TakeFountainsAsGiven();
    }

    /// <summary>As <see cref="resetLevel"/>, with an empty stock of items and a fresh day.</summary>
    public void reset(int chapter, int mission, int score, int star)
    {
        resetLevel(chapter, mission, score, star);
        Store.Delete(nameof(K_TURNPLATE_STATUS));
        resetDailyTask();
        foreach (var key in itemDic.Keys.Where(key => isItem(key, false) && !isInfiniteKey(key)).ToArray())
            setItemNum(key, 0, PCR.TEST);
        printItemDic();
        ReloadData();
    }
}
