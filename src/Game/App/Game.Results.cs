using static LanternTiles.Player;

namespace LanternTiles;

// What wins and losses leave behind as long as the program runs.
public partial class Game
{
    /// <summary>Seconds that each time-up on the furthest level adds to its time limit.</summary>
    private const int ExtraSecondsPerTimeUp = 10;

    /// <summary>Losses and wins that the offers of the scripts go by.</summary>
    public int timelimitBundleFailTimes, timelimitBundleWinTimes;

    /// <summary>What has come out of win boxes since the program started.</summary>
    public int explodeCoinNum, explodeDustNum;

    /// <summary>Losses of the same level, one after the other.</summary>
    public int failTimes { get; private set; }
    private LevelInfo? lastLevelInfo;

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

    private void countExplodedItems(EVTGainWinBox evt)
    {
        explodeCoinNum += evt.items.GetValueOrDefault((int)PROP_KEY.K_COIN);
        explodeDustNum += evt.items.GetValueOrDefault((int)PROP_KEY.K_MAGIC_DUST);
    }
}
