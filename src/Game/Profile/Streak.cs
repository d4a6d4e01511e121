using static LanternTiles.FirebaseManager;

namespace LanternTiles;

public partial class Player
{
    /// <summary>The chosen pet, −1 for none.</summary>
    public int selectPetId { get; private set; } = -1;

    /// <summary>The pet can use its skill. Kept by the scripts.</summary>
    public bool isPetEnergyFull;

    /// <summary>Normal levels failed since the program started.</summary>
    public int normalFailTimes;

    public enum GameVideoViewType
    {
        PreGameView,
        GameView,
    }

    public void setSelectPetId(int petID) => selectPetId = petID;

    /// <summary>Pets are open at this level; −1 asks for the next one to play.</summary>
    public bool isPetUnlock(int chapterId, int missionId)
    {
        var level = chapterId == -1 || missionId == -1 ? getMaxLevel() : getLevelID(chapterId, missionId);
        return level >= game.petConfig.UnlockLevel;
    }

    /// <summary>Wins count for the streak: a pet is chosen.</summary>
    public bool isStreakLevelAvailable(int chapterId, int missionId, bool isUnlockNew = false) =>
        selectPetId != -1 && isPetUnlock(-1, -1);

    /// <summary>This level counts for the streak: it is the newest one, too.</summary>
    public bool isStreakAvailable(int chapterId, int missionId, bool isUnlockNew = false) =>
        getLevelID(chapterId, missionId) >= getMaxLevel() && isStreakLevelAvailable(chapterId, missionId);

    /// <summary>The items that the pet gives at a streak.</summary>
    public List<int> getStreakRewards(int streak) =>
        [.. PetStreakRewards.TakeWhile(reward => reward.streak <= streak).Select(reward => reward.propId)];

    /// <summary>How many rewards the chosen pet has for wins in a row; −1 while the scripts haven't told them.</summary>
    public int getMaxStreakRecord() => game.petStreakConfigStr == "" ? -1 : PetStreakRewards.Length;

    /// <summary>By rising streak.</summary>
    public PetStreakReward[] PetStreakRewards => game.petStreakConfigStr == ""
        ? []
        : [.. Json.Read<PetStreakConfig>(game.petStreakConfigStr).StreakNum.Select(PetStreakReward.Parse)];

    /// <summary>Levels of this mode offer buffs.</summary>
    public static bool isRoguelike(LevelType levelType) => levelType is LevelType.Stage or LevelType.Trail
        or LevelType.Festival or LevelType.FestivalAdventure or LevelType.Magic;

    /// <summary>A rewarded video may be offered before or in this level.</summary>
    public bool isGameVideoShow(int chapterId, int missionId, GameConfig.DifficultLevel difficultLevel,
        GameVideoViewType gameVideoViewType)
    {
        var config = new GameVideoConfig();
        Game.parseRemote(REMOTE_CONFIG_KEY.GameVideoConfig, defaultGameVideoConfig,
            text => config = Json.Read<GameVideoConfig>(text));

        var needsFail = config.isSoftConditionOn && difficultLevel == GameConfig.DifficultLevel.Normal;
        var isOpen = gameVideoViewType switch
        {
            GameVideoViewType.GameView => config.gameOpen,
            GameVideoViewType.PreGameView => config.preGameOpen && (!needsFail || normalFailTimes > 0),
            _ => false,
        };
        return isOpen
            && (!isStreakAvailable(chapterId, missionId) || streakInfo.streak < config.maxStreak)
            && getLevelID(chapterId, missionId) >= config.unlockLevel
            && game.adManager.isCanShowVideo();
    }
}

/// <summary>From so many wins on the pet gives an item.</summary>
public record PetStreakReward(int streak, int propId, int count)
{
    /// <param name="text">"3_107|2": from three wins on, two of item 107.</param>
    public static PetStreakReward Parse(string text)
    {
        var numbers = Util.parseInts(text.Replace('_', '|'), '|');
        return new(numbers[0], numbers[1], numbers[2]);
    }
}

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
