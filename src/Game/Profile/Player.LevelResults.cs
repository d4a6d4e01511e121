using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// What the end of a level does to the profile, besides the results that the board notes itself.
public partial class Player
{
    /// <summary>Levels won since the program started.</summary>
    public int WinTimes { get; private set; }

    /// <summary>
    /// A level left by ending the program counts as lost, unless it was won or never begun. To be called when the scripts have told
    /// which pet is chosen.
    /// </summary>
    public void initGaming() => ByItself(settleLastLevel);

    private void settleLastLevel()
    {
        gamingInfo = initJsonInfo<GamingInfo>(K_GAMING_INFO);
        returnStakes();
        settleWin();
        if (gamingInfo.won is { hasFreeBox: true, result: var won })
            new WinBoxes(won.levelInfo, won.oldStar == 0, won.difficult).Open(boxId: 0, opened: 0);
        if (!gamingInfo.isGaming)
            return;
        gamingInfo.isGaming = false;
        saveGaming();

        var level = new LevelInfo(
            (LevelType)gamingInfo.levelType,
            new LevelInfoNormal(gamingInfo.chapter, gamingInfo.mission),
            new LevelInfoAdventure(gamingInfo.adventureID, gamingInfo.adventureTimes, 0, 0),
            new LevelInfoStage(gamingInfo.stageIssue, gamingInfo.stageLevel));
        var fail = new EVTFailMission(level)
        {
            mode = gamingInfo.mode,
            hasBoss = gamingInfo.hasBoss,
            isAppExit = true,
            failType = FailType.Quit,
            streak = streakInfo.streak,
        };
        afterFail(fail);
        Bus.DispachLuaEvent(GAME.FAIL_MISSION, Json.Write(fail));
    }

    // --- Won

    /// <summary>Keeps what a win brings until it is settled: here, or at the next start.</summary>
    public void noteWin(WonLevel won)
    {
        won.isPending = true;
        won.hasFreeBox = won.result.levelInfo.LevelType is LevelType.Normal or LevelType.Adventure;
        gamingInfo.won = won;
        saveGaming();
    }

    /// <summary>Counts the noted win for the tasks of the day and tells everybody of it. Once.</summary>
    public void settleWin()
    {
        var won = gamingInfo.won;
        if (!won.isPending)
            return;
        won.isPending = false;
        saveGaming();
        addDailyTaskProgress(TaskType.AccumulateStar, won.result.star);
        addDailyTaskProgress(TaskType.AccumulateScore, won.result.score);
        addDailyTaskProgress(TaskType.AccumulateMatchCard, won.matches);
        addDailyTaskProgress(TaskType.AccumulateCombo, won.combos);
        game.Tell(GAME.COMPLETE_MISSION, won.result);
    }

    /// <summary>Notes that the player has opened the free box.</summary>
    public void noteFreeBox()
    {
        gamingInfo.won = new();
        saveGaming();
    }

    private void afterWin(EVTCompleteMission? e) => WinTimes++;

    // --- Lost

    private void afterFail(EVTFailMission? e)
    {
        if (e is null)
            return;
        Util.LogF("afterFail: mode:{0}, chapter:{1}, mission:{2}, streak:{3}", e.mode, e.chapter, e.mission, e.streak);
        if (e.levelInfo.LevelType == LevelType.Normal)
        {
            CountFail(e);
            EndStreak(e);
        }
    }

    /// <summary>Only the newest level counts its fails.</summary>
    private void CountFail(EVTFailMission e)
    {
        if (e.chapter < getMaxChapter() || e.mission < getMaxMission(e.chapter))
            return;
        if (e.failType == FailType.TimeUp)
            Increase(K_TIME_UP_TIMES);
        Increase(K_NEW_LEVEL_REAL_FAIL_TIMES);
        if (game.couldColletcJewel)
            Increase(K_JEWEL_NEW_LEVEL_FAIL_TIMES);

        void Increase(PROP_KEY key) => saveProp(key, getPropInt(key, 0) + 1);
    }

    private void EndStreak(EVTFailMission e)
    {
        if (!isStreakAvailable(e.chapter, e.mission, false))
            return;
        Bus.DispachEvent(GAME.STREAK_FINISH,
            new EVTStreakFinish { chapter = e.chapter, mission = e.mission, streak = streakInfo.streak });
        if (e.hasBoss)
            return;
        streakInfo.streak = 0;
        streakInfo.needPlayStreakAdd = false;
        saveStreak();
    }
}
