using static LanternTiles.EventConfig;
using static LanternTiles.GameBuffSys;
using static LanternTiles.Player;

namespace LanternTiles;

// The start of play, the first move, pauses and locks.
public partial class GameScene2D
{
    public Combo comboObject = null!;
    public Score score = null!;
    public Timer? goTimer;
    public Template timerPb = null!;
    public Template pauseViewPb = null!;
    public PauseView? pauseView;

    /// <summary>Boosters can't be used.</summary>
    public bool isLockItem;

    /// <summary>Boosters can't be used in boss time.</summary>
    public bool IsLockItemInBossTime = true;

    private LockInt gamePauseLock;

    /// <summary>When play began, in seconds of the game's clock.</summary>
    private long startAt;

    /// <summary>Somebody holds the pause: the countdowns stand still.</summary>
    public bool isGamePause => gamePauseLock.IsLocked;

    /// <summary>The countdowns stand still: something is shown (<see cref="StopClocks"/>), or the level is over.</summary>
    public bool isAnimPause => state.AreClocksStopped;

    /// <summary>The level has entered: the player may begin.</summary>
    public void startGame()
    {
        hasPlayBossFail = false;
        if (!state.Start())
            return;
        tellNews();
        charms.InitBuffPool(levelInfo);
        Util.Log("startGame");
        charms.TriggerBuff(BuffTrigger.GameStart, true, null, null);
        startTiming();
        dealMJInclusionDeps(false);
        if (isForceUseTorch())
            setTorch();
        resetTipsData();
        EventManager.GetInstance().DispachLuaEvent(GAME.GAME_START);
        game.guide.dealGameStart(GuideView, guideRoot);
    }

    public void startTiming() => startAt = Game.now(true);

    /// <summary>To be called by everything that counts as a move. The first one starts the clock and takes the heart.</summary>
    public void tryFirstOp()
    {
        if (isFirstOped)
            return;
        isFirstOped = true;
        game.player.gamingInfo.stakes.Clear();
        setIsGaming(true);
        startTimer();
        if (levelInfo.LevelType == LevelType.Normal && isTriggerDT2)
        {
            game.player.dt2Info.PlayTimes = game.player.dt2Info.FailTimes = 0;
            game.player.saveDT2();
        }
        if (game.mahjong.currentData.IsContinueMap)
            return;
        game.mahjong.currentData.IsHeartBack = false;
        if (isHeartAtStake)
            game.player.addHeart(-1);
        if (levelInfo.LevelType == LevelType.Adventure)
        {
            game.player.adventureInfo.AddChallengeTimes(Game.now(true), 1); // of the day on which it begins
            game.player.saveAdventure();
        }
        EventManager.GetInstance().DispachLuaEvent(GAME.GAME_OP_START, Json.Write(new EVTGameOpStart(levelInfo)));
    }

    /// <summary>The first move takes a heart, and only a win gives it back.</summary>
    public bool isHeartAtStake =>
        levelInfo.LevelType is LevelType.Normal or LevelType.Adventure && !game.preGame.isInFiniteLastEnterGame;

    public void startTimer() => goTimer?.startCountdown();

    /// <summary>A level that is in play when the program ends counts as lost.</summary>
    public void setIsGaming(bool isGaming)
    {
        game.player.gamingInfo.isGaming = isGaming;
        game.player.saveGaming();
    }

    // --- Locks

    public bool isTouchLock() => state.IsLocked;

    /// <summary>
    /// The board takes no taps until <see cref="unlockTouch"/> is called with the same reason. How to use it:
    /// <list type="bullet">
    /// <item>Lock when an animation begins that taps would disturb, and unlock at its end, in each way that it can end.</item>
    /// <item>Keep the reason in a constant. Several may lock at a time, and nobody frees the lock of another. Locking twice
    /// for one reason counts once.</item>
    /// <item>Don't lock for the end of a level or its opening: then it takes no taps anyway (<see cref="LevelState"/>), and a
    /// lock doesn't keep it from being decided. A revive frees nothing that others have locked.</item>
    /// <item>Ask <see cref="isTouchLock"/> before anything that a player does on the board, and <see cref="IsLockItem"/> before boosters.</item>
    /// <item>Clocks run on. What stops them is <see cref="StopClocks"/>, or <see cref="updateGamePauseLock"/> for dialogs.</item>
    /// </list>
    /// </summary>
    public void lockTouch(string reason)
    {
        Util.Log("i'm lockTouch reason = " + reason);
        state.Lock(reason);
    }

    /// <param name="reason">The one that was locked, to the letter.</param>
    public void unlockTouch(string reason)
    {
        if (state.Unlock(reason))
            Util.Log("i'm unlockTouch reason = " + reason);
        else
            Util.Log("nobody has locked the touch by reason = " + reason, LogLevel.Warning);
    }

    /// <summary>Boosters can't be used now.</summary>
    public bool IsLockItem() => isTouchLock() || areItemsResting;

    /// <summary>Boosters can't be used for a while, as in dessert time, and look like it.</summary>
    public bool areItemsResting => isLockItem || IsLockItemInBossTime && isInBossTime;

    // --- Pauses

    /// <summary>
    /// No countdown goes on until <see cref="RunClocks"/> is called with the same reason. Stop them while the player has to wait
    /// for what he sees; several may do so at a time, and each lets go only of his own. The end of a level stops them by itself,
    /// and a revive lets them run again.
    /// </summary>
    public void StopClocks(string reason)
    {
        Util.Log("clocks stop, reason = " + reason);
        state.StopClocks(reason);
    }

    public void RunClocks(string reason) => state.RunClocks(reason);

    /// <summary>Takes or releases the pause. It lasts until everybody who took it has released it.</summary>
    public void updateGamePauseLock(bool isLock, string reason)
    {
        if (isLock)
            gamePauseLock.Lock();
        else
            gamePauseLock.Unlock();
        Util.LogF("updateGamePauseLock: lock:{0}, reason:{1}, num:{2}", isLock, reason, gamePauseLock.LockNum);
        updatePauseCountDown();
    }

    public void updatePauseCountDown()
    {
        opening?.IsPaused = isGamePause; // during a pause the opening waits, so that the player misses nothing
        var isPaused = isGamePause || isAnimPause;
        wand?.setPause(isPaused);
        comboObject.setPause(isPaused);
        goTimer?.setPause(isPaused);
        battle?.Stage.bossTimer.setPause(isPaused);
    }

    public void showPauseView()
    {
        if (isGamePause || isGameOver || pauseView.Exists())
            return;
        if (game.adManager.isInAD)
        {
            Util.Log("skip pause in ad");
            return;
        }
        Util.Log("showPauseView");
        updateGamePauseLock(true, "pause open");
        pauseView = pauseViewPb.Make<PauseView>(Util.getCurrentCanvas());
        pauseView.init(missionInfo, costsToLeave);
    }

    /// <summary>No level runs out of time while the player is in another program.</summary>
    private void pauseWhenAway()
    {
        if (!Loop.HasFocus && goTimer is not null && isFirstOped)
            showPauseView();
    }

    /// <summary>Takes the dialog away, as if the player had closed it.</summary>
    public void closePauseView()
    {
        if (!pauseView.Exists())
            return;
        pauseView.Node.Destroy();
        EventManager.GetInstance().DispachEvent(UI.PAUSEVIEW_CLOSED); // which releases the pause
    }

    /// <summary>
    /// Closes the pause dialog or the question in its place, the offer of a booster, a lesson of the pet and what the tutorial only
    /// tells: they must not outlive the level.
    /// </summary>
    private void closeOpenDialogs()
    {
        closePauseView();
        petLessons.End();
        game.guide.dealGameOver(GuideView, guideRoot);
        Util.getCurrentCanvas()?.GetBelow<ItemVideoPanel>()?.close();
        if (!leaveQuestion.Exists())
            return;
        leaveQuestion.Node.Destroy();
        EventManager.GetInstance().DispachEvent(UI.PAUSEVIEW_CLOSED);
    }

    // --- Time

    /// <summary>Warns when the time of the level runs short.</summary>
    private void timeCountdown(int time)
    {
        if (time is 60 or 30)
            goTimer?.playTipsTimes(2, null);
        else if (time == 15)
            goTimer?.playTipsTimes(-1, null);
        if (time == 15 || time >= 30 && time % 30 == 0)
            game.audioManager.PlayEffect("TimerAlarm");
    }
}
