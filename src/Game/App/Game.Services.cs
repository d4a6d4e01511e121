using static LanternTiles.Player;

namespace LanternTiles;

// Answers for levels, dialogs and scripts. None of this is stored.
public partial class Game
{
    /// <summary>Seconds that each time-up on the furthest level adds to its time limit.</summary>
    private const int ExtraSecondsPerTimeUp = 10;

    /// <summary>The player has opened the tester console.</summary>
    public bool IsSecretDoorOpen { get; set; }

    /// <summary>Losses and wins that the offers of the scripts go by.</summary>
    public int timelimitBundleFailTimes, timelimitBundleWinTimes;

    /// <summary>What has come out of win boxes since the program started.</summary>
    public int explodeCoinNum, explodeDustNum;

    /// <summary>What the player has seen of the pet tutorial. The scripts keep what he has learned.</summary>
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

    public bool isInGameScene() => mahjong.getRoot().Exists();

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

    /// <summary>The time limit of a level in seconds: longer after each time-up on the furthest one.</summary>
    public int getRealLimitTime(int limitTime, LevelInfo info)
    {
        if (limitTime <= 0 || info.LevelType != LevelType.Normal || player.isMissionPassed(info.Normal.Chapter, info.Normal.Mission))
            return limitTime;
        var timeUps = player.getPropInt(PROP_KEY.K_TIME_UP_TIMES, 0);
        Util.LogF("start timer with time up times: {0}, origin time: {1}", timeUps, limitTime);
        return limitTime + ExtraSecondsPerTimeUp * timeUps;
    }

    /// <summary>The back key closes no dialog: the tutorial points at something in it. The hand on the map waits behind any.</summary>
    public bool isBackeyLocked() => isLuaTrue("MapModule.isLocked")
        || guide.isGuidePlaying() && !guide.isGuideViewPlaying((int)GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE);

    public bool isNeedCheckDownloadTileset() => !isLuaTrue("TileSetsModule.dynamicLoader.isNotNow");

    public void showTipsOrShop(string src, string reason) =>
        Tell(EventConfig.GAME.OPEN_SHOP, new EVTOpenShop { isManually = false, src = src, reason = reason });

    /// <summary>Any avatar, of those shipped and those in the cloud.</summary>
    public string randomAvatar() => CollectHelper.Rand([.. localAvatarConfig.data, .. firebaseAvatarConfig.data])?.avatar ?? "";

    /// <summary>Avatars for a list of players, drawn by these weights. Those in the cloud come once each.</summary>
    public string[] randomBatchAvatar(int num, int localRate, int remoteRate)
    {
        var remote = firebaseAvatarConfig.data.Select(unit => unit.avatar).ToList();
        CollectHelper.Shuffle(remote);
        return [.. Enumerable.Range(0, num).Select(_ => Draw())];

        string Draw() => Util.Random(0, localRate + remoteRate) < localRate ? localAvatarConfig.randomAvatar() : TakeRemote();

        string TakeRemote()
        {
            var avatar = remote[^1];
            remote.RemoveAt(remote.Count - 1);
            return avatar;
        }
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

    /// <summary>Opens the page where the game is to be had.</summary>
    public static void androidGotoReview() => Browser.Open(IPConfig.GetString(IPConfig.UrlDownloadPage));

    private void countExplodedItems(EVTGainWinBox? evt)
    {
        explodeCoinNum += evt?.items.GetValueOrDefault((int)PROP_KEY.K_COIN) ?? 0;
        explodeDustNum += evt?.items.GetValueOrDefault((int)PROP_KEY.K_MAGIC_DUST) ?? 0;
    }

    private static bool isLuaTrue(string path) => ScriptHost.IsStarted && ScriptHost.Find(path).TryRead<bool>(out var value) && value;
}
