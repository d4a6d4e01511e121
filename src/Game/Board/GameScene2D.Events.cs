/*
 * Connects the board to clicks, the back key and the global event bus, and turns what arrives into
 * calls on the rest of the scene. registerEvents is the entry: it wires the buttons and then runs
 * the groups for play, pauses and the tutorial, which subscribe through the two On helpers with
 * this board as the listener. Interruptions such as the shop or a tutorial tip all end in
 * updateGamePauseLock, while a loss runs through handleFail and a revival through handleRevive.
 * Tutorial actions pass OnGuide first, which drops those meant for another view.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.GameBuffSys;
using static LanternTiles.Guide;
using static LanternTiles.Player;

namespace LanternTiles;

// What the board listens to while it stands.
public partial class GameScene2D
{
    /// <summary>The board among the views that the tutorial knows.</summary>
    public const int GuideView = (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW;

    /// <summary>
    /// To be called once for a board: a second call would add the Clicked handlers again, and one
    /// click would then run them twice.
    /// </summary>
    private void registerEvents()
    {
        ViewAction.press(btnPause, showPauseView);
        goSkipQuickDisposeTips.Clicked += bonusClear.trySkipQuickDispose;
        runePanel.Clicked += () => game.guide.dealClickUI(((int)GuideMap.GAME_VIEW.RUNE_PANEL).ToString(), GuideView, guideRoot);
        BackeyManager.getInstance()?.registBackeyHandlerEvent(this, handleBackey, BackeyPriority.MAIN_VIEW);
        registerGameEvents();
        registerPauses();
        registerGuideEvents();
        registerTesterEvents();
        On(GAME.ADD_BUFF_IN_POOL, (string id) => charms.addBuffInPool(Util.parseInt(id)));
        On(GAME.CMD_ADD_ENERGY, (string energy) => addPetEnergy(Util.parseInt(energy)));
        registerPetPanel();
    }

    /// <summary>While the board is busy the key does nothing, but is taken.</summary>
    private bool handleBackey()
    {
        if (!isTouchLock())
            showPauseView();
        return true;
    }

    private void registerGameEvents()
    {
        On(GAME.USE_ITEM, (EVTUseItem e) =>
        {
            if (isGameOver)
                return; // the player takes a torch into his next try while the lost board still stands
            resetTipsData();
            handleUserItem(e.item, e.tilePos);
        });
        On(GAME.REVIVE_GAME, (EVTReviveGame e) => handleRevive(e.item));
        // With a maximum of 5, the heart that time brings from 4 to 5 sets the flag; one from 3 to
        // 4 leaves it as it is. Nothing here clears it.
        On(GAME.RISE_HEART, (EVTRiseHeart e) =>
        {
            // The one that makes them full has grown only because this level took one.
            if (e.type == RiseHeartType.Time && game.player.getHeart() >= game.player.getMaxHeart())
                game.mahjong.currentData.IsHeartBack = true;
        });
        On<EVTFailMission>(GAME.FAIL_MISSION, handleFail);
        On(GAME.UNLOCK_ITEM, (EVTUnlockItem e) =>
        {
            // Props without a button on this board are passed over.
            if (item2Btn.ContainsKey(e.prop))
                initItem(e.prop);
        });
        On(GAME.GAME_BACKGROUND, () =>
        {
            if (!isGameOver)
                showPauseView();
        });
        On(GAME.GAME_FORGROUND, () =>
        {
            // After an advertisement play goes on by itself; after any other absence the pause
            // view stays until it is closed.
            if (!isGameOver && game.adManager.isInAD)
                closePauseView();
        });
        On(UI.BEFORE_SCENE_LOAD, hideSpritePS);
    }

    /// <summary>
    /// Calls handleUserItem directly, because a USE_ITEM event would be ignored while the game
    /// counts as over. The board is revived before the item acts on it, and the item gets no chosen
    /// position.
    /// </summary>
    private void handleRevive(PROP_KEY item)
    {
        retryReviveTimes++;
        reviveGame();
        handleUserItem(item, default);
    }

    /// <summary>The level is lost, whoever says so.</summary>
    private void handleFail(EVTFailMission e)
    {
        // The state decides whether this loss counts: if it refuses to leave, nothing below runs,
        // so no loss is counted and no dialog opens.
        if (!state.Leave())
            return;
        // Kills the falls or the introduction, whichever is running; otherwise its last callback
        // could still start play on a lost board.
        breakOpening();
        game.guide.resetCurrentTrigger(); // else its hand would point past the dialog that follows
        charms.TriggerBuff(BuffTrigger.FailGames, true, null, null);
        // Giving up skips only the counting; the clean-up and the dialog below follow for every
        // kind of failure.
        if (e.failType != FailType.Quit && levelInfo.LevelType == LevelType.Normal)
            countLoss(game.player);
        game.recordLastFailTime(levelInfo);
        setIsGaming(false);
        saveEnergy();
        cancelSkill(false);
        game.player.clearLevelOnlyItems();
        destroyEnergyPrivilegeView();
        showFailView(e);
    }

    /// <summary>Counts a loss: losses bring help, and a golden tile sooner.</summary>
    private void countLoss(Player player)
    {
        // A level in which DT2 has been triggered leaves both counters alone.
        if (!isTriggerDT2)
        {
            player.dt2Info.FailTimes++;
            player.dt2Info.PlayTimes++;
            player.saveDT2();
        }
        // The count starts from 0 when nothing is stored, so the first loss saves 1.
        if (isNewestLevel)
            player.saveProp(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, player.getPropInt(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 0) + 1);
        updateLevelStreak(false);
    }

    private void registerPauses()
    {
        On(UI.PAUSEVIEW_CLOSED, () =>
        {
            pauseView = null;
            updateGamePauseLock(false, "event pause close");
        });
        On(GAME.VIDEO_CLOSED, pauseWhenAway); // meanwhile the level couldn't be paused
        pauseDuring(GAME.SHOP_OPENING, "shop opening", GAME.SHOP_OPENING_FINISH, "shop opening finish");
        pauseDuring(GAME.SHOP_OPENED, "shop opened", GAME.CLOSE_SHOP, "shop close");
        pauseDuring(UI.GUIDE_TIPS_OPENED, "guide tips open", UI.GUIDE_TIPS_CLOSED, "guide tips close");

        // Ties a pair of events to the lock: the first sets it, the second releases it. A start
        // whose end is never sent gets no release from here.
        void pauseDuring(Enum start, string startReason, Enum end, string endReason)
        {
            On(start, () => updateGamePauseLock(true, startReason));
            On(end, () => updateGamePauseLock(false, endReason));
        }
    }

    private void registerGuideEvents()
    {
        OnGuide(GUIDE_ACTION_TYPE.GUIDE_PAUSE, _ => updateGamePauseLock(true, "guide pause"));
        OnGuide(GUIDE_ACTION_TYPE.GUIDE_CONTINUE, _ => updateGamePauseLock(false, "guide pause finish"));
        OnGuide(GUIDE_ACTION_TYPE.CHECK_NO_WAY, _ => noway());
        // Kept in a flag of its own, apart from the game's pause lock.
        OnGuide(GUIDE_ACTION_TYPE.NOWAY_PAUSE, _ => isNoWayPause = true);
        OnGuide(GUIDE_ACTION_TYPE.NOWAY_CONTINUE, _ => isNoWayPause = false);
        OnGuide(GUIDE_ACTION_TYPE.LOCK_TOUCH, _ => guideMask.IsActive = true);
        OnGuide(GUIDE_ACTION_TYPE.UNLOCK_TOUCH, _ => guideMask.IsActive = false);
        registerGuideActions();
    }

    /// <summary>
    /// For events whose argument doesn't matter: it is dropped before the call.
    /// </summary>
    private void On(Enum name, Action call) => EventManager.GetInstance().AddEventListener(name, this, _ => call());

    private void On<T>(Enum name, Action<T> call) where T : class => EventManager.GetInstance().On(name, this, call);

    /// <summary>An action of the tutorial that is meant for the board.</summary>
    private void OnGuide(GUIDE_ACTION_TYPE action, Action<string> call) => On(action, (GuideEVT e) =>
    {
        if (e.viewIndex == GuideView)
            call(e.param);
    });
}
