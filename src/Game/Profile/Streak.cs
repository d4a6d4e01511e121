namespace LanternTiles;

/// <summary>The player's run of wins at the newest level.</summary>
public class StreakInfo
{
    public int streak;
    public bool isUnlocked;

    /// <summary>The "+1" of the last win is still to be shown.</summary>
    public bool needPlayStreakAdd;
    public int StartAt;
    public int issue;
}

/// <summary>"streak.json.txt": the streak event, open for some hours, then idle for some, again and again.</summary>
public class StreakConfig : IInitable
{
    public UnlockLevelCondition unLockCondition = new();
    public int maxStreakRecord;

    /// <summary>Both by rising streak.</summary>
    public RewardInfo[] rewards = [];
    public DifficultInfo[] difficult = [];
    public int RewardMinCombo;
    public TimingInfo timingInfo = new();

    public void init() => timingInfo.init();

    public bool IsUnlocked(int chapter, int mission) => unLockCondition.IsReached(chapter, mission);

    public int getStreakDifficult(int streak) => difficult.LastOrDefault(row => row.streak <= streak)?.difficult ?? 0;

    public List<int> getStreakRewards(int streak) =>
        [.. rewards.TakeWhile(row => row.streak <= streak).Select(row => row.reward)];

    public void updateStatus(long now) => timingInfo.updateStatus(now);

    public int getRestTime(long now) => timingInfo.getRestTime(now);
}

public class RewardInfo
{
    public int streak;
    public int reward;
}

public class DifficultInfo
{
    public int streak;
    public int difficult;
}

public class TimingInfo
{
    public const int SEC_PER_HOUR = 3600;

    /// <summary>Time stamp of the first opening; 0 or less: never.</summary>
    public int StartAt;
    public int ContinueTimeHour, IdleTimeHour;
    public int ContinueTime, IdleTime;
    public bool isOpen;

    /// <summary>The running period, from 1.</summary>
    public int issue;

    public int IntervalTime => ContinueTime + IdleTime;

    public void init()
    {
        ContinueTime = ContinueTimeHour * SEC_PER_HOUR;
        IdleTime = IdleTimeHour * SEC_PER_HOUR;
    }

    public void updateStatus(long now) => isOpen = getStatus(now, out issue);

    /// <summary>Seconds left in the open window, below 0 when it has passed.</summary>
    public int getRestTime(long now) => (int)(StartAt + ContinueTime + (long)IntervalTime * (issue - 1) - now);

    public bool getStatus(long now, out int issue)
    {
        issue = 0;
        var elapsed = now - StartAt;
        if (StartAt <= 0 || IntervalTime <= 0 || elapsed <= 0)
            return false;
        issue = (int)((elapsed + IntervalTime - 1) / IntervalTime);
        return elapsed < ContinueTime + (issue - 1L) * IntervalTime;
    }
}

/// <summary>What the scripts' pet widget shows.</summary>
public class StreakHead
{
    public int petID;
    public bool showStreak;
    public int streakNum;
}

/// <summary>When a rewarded video may be offered before and in a level.</summary>
public class GameVideoConfig
{
    public int unlockLevel;
    public int maxStreak;
    public bool preGameOpen, gameOpen, isSoftConditionOn;
}
