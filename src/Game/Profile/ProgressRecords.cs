namespace LanternTiles;

/// <summary>The best result of one level.</summary>
public class MissionData
{
    public int star;
    public int score;
}

/// <summary>The first mission of a chapter that is not yet won.</summary>
public class ChapterMission
{
    public int chapterId, missionId;
}

public class ChapterMissionInfo
{
    public ChapterMission[] data = [];
}

/// <summary>Wins and losses in a row at each level. Lives for one run of the program.</summary>
public class LevelData : IInitable
{
    public LevelDataUnit[] data = [];

    private readonly OrderedDictionary<int, LevelDataUnit> dictData = [];
    private bool needSave;

    public void init()
    {
        needSave = false;
        dictData.Clear();
        foreach (var unit in data)
            dictData[unit.LevelID] = unit;
    }

    public LevelDataUnit? getUnit(int levelID, bool forceCreate)
    {
        if (!dictData.TryGetValue(levelID, out var unit) && forceCreate)
        {
            dictData[levelID] = unit = new LevelDataUnit { LevelID = levelID };
            needSave = true;
        }
        return unit;
    }

    /// <summary>Brings the written form up to date.</summary>
    public void save()
    {
        if (!needSave)
            return;
        data = [.. dictData.Values];
        needSave = false;
    }
}

public class LevelDataUnit
{
    public int LevelID;
    public int ContinueWinTimes, ContinueLoseTimes;
}

/// <summary>The run of wins or losses over all normal levels.</summary>
public class LevelStreakData
{
    public int ContinueWinTimes, ContinueLoseTimes;

    /// <summary>Above 0 a run of wins, below 0 of losses.</summary>
    public int Streak => ContinueWinTimes - ContinueLoseTimes;

    public void Increase(bool isWin)
    {
        ContinueWinTimes = isWin ? ContinueWinTimes + 1 : 0;
        ContinueLoseTimes = isWin ? 0 : ContinueLoseTimes + 1;
    }

    public void reset() => ContinueWinTimes = ContinueLoseTimes = 0;
}

/// <summary>The level in play, and what is still to be settled of it when the program ends too soon.</summary>
public class GamingInfo
{
    /// <summary>When this is still set at a start, the program was ended within the level, which then counts as failed.</summary>
    public bool isGaming;
    public int levelType;
    public int adventureID, adventureTimes;
    public int mode, chapter, mission;
    public int stageIssue, stageLevel;
    public int trialIssue, trialLevel;
    public bool hasBoss;

    /// <summary>The boosters that the player has put into the level. They are his again if he leaves it before his first move.</summary>
    public List<StakedBooster> stakes = [];

    public WonLevel won = new();
}

/// <summary>A booster, and the stock that it came from.</summary>
public class StakedBooster
{
    public Player.PROP_KEY stock;

    /// <summary>0 when it never expires.</summary>
    public long expireTime;
}

/// <summary>What a win brings, from the last pair until the player has all of it.</summary>
public class WonLevel
{
    /// <summary>The game hasn't told of the win yet; its free box is still closed.</summary>
    public bool isPending, hasFreeBox;
    public EVTCompleteMission result = new();

    /// <summary>For the tasks of the day.</summary>
    public int matches, combos;
}

/// <summary>Which tutorials of the boss battle the player has seen.</summary>
public class BossGuide
{
    public bool BossEnter, BossDisposeMagic, MagicShow;
}
