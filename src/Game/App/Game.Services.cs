namespace LanternTiles;

// Answers and small views for levels, dialogs and scripts.
public partial class Game
{
    /// <summary>The player has opened the tester console.</summary>
    public bool IsSecretDoorOpen { get; set; }

    /// <summary>Losses and wins that the offers of the scripts go by.</summary>
    public int timelimitBundleFailTimes, timelimitBundleWinTimes;

    /// <summary>What the player has seen of the pet tutorial since the program started.</summary>
    public bool hasDoPetSkillGuide, hasDoFirstEnergyFullGuide;
    public int hasUsePetSkillUseTimes;

    /// <summary>Set by the scripts: snow and jewels count, and the road pass runs.</summary>
    public bool couldColletcSnow, couldColletcJewel, isRoadWitchVaild;

    /// <summary>Set by the scripts: the rewards for a streak with the pet, and the buffs to choose from.</summary>
    public string petStreakConfigStr = "", poolString = "";

    /// <summary>Losses of the same level, one after the other.</summary>
    public int failTimes { get; private set; }
    private LevelInfo? lastLevelInfo;

    public StageConfig? stageConfig => GetActivityLevelInfo(LevelType.Stage)?.Config as StageConfig;
    public ActivityBaseData? stageData => GetActivityLevelInfo(LevelType.Stage)?.Data;
    public TrailConfig? trailConfig => GetActivityLevelInfo(LevelType.Trail)?.Config as TrailConfig;
    public ActivityBaseData? trialData => GetActivityLevelInfo(LevelType.Trail)?.Data;

    /// <summary>A level is opened: losses of another one no longer count.</summary>
    public void initFailTime(LevelInfo info)
    {
        if (lastLevelInfo is null || !isSameLevel(info, lastLevelInfo))
            failTimes = 0;
    }

    public void recordLastFailTime(LevelInfo info)
    {
        failTimes++;
        lastLevelInfo = info.Clone();
    }

    public void resetFailTimes() => failTimes = 0;

    public bool isSameLevel(LevelInfo a, LevelInfo b) => a.LevelType == b.LevelType && a.LevelType switch
    {
        LevelType.Normal => a.getLevelId() == b.getLevelId(),
        LevelType.Stage => a.Stage.Level == b.Stage.Level,
        LevelType.Trail => a.Trail.Level == b.Trail.Level,
        LevelType.ClimbTower => a.ClimbTower.Level == b.ClimbTower.Level,
        _ => a.DisplayLevel == b.DisplayLevel,
    };

    public void showTipsOrShop(string src, string reason)
    {
        var evt = new EVTOpenShop { isManually = false, src = src, reason = reason };
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.OPEN_SHOP, evt);
        EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.OPEN_SHOP, Json.Write(evt));
    }

    /// <summary>Time and sound stand still.</summary>
    public void pause()
    {
        audioManager.PauseAll();
        Time.Scale = 0;
    }

    public void resume()
    {
        audioManager.UnPauseAll();
        Time.Scale = 1;
    }

    public void ExitApp() => Loop.Quit();
}
