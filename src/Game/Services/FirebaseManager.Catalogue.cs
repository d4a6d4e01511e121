/*
 * Connects the event bus to analytics: registerEvent adds the listeners, and each handler turns
 * the record it gets into a name and parameters for LogEvent. Listeners added through the generic
 * On run inside Guard.Call; the few added directly to the bus, and the one for low memory, don't.
 * Some handlers do more than report: they note that the remote settings have come, cancel the
 * download of an avatar or remember a step that was logged. A second call of registerEvent would
 * add the low-memory handler again and log each warning twice.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Parameter;
using static LanternTiles.Player;

namespace LanternTiles;

// Reports to analytics what the event bus tells. An error in here never reaches who has sent the event.
public partial class FirebaseManager
{
    private void registerEvent()
    {
        On<EVTUnlockChapter>(GAME.UNLOCK_CHAPTER, evt => LogEvent(EVENT_BUY_UNLOCK_CHAPTER, Create(EVENT_BUY_UNLOCK_CHAPTER, evt.cost)));
        On<EVTEnterMission>(GAME.ENTER_MISSION, LogEnter);
        On<EVTBuyPrepareItem>(GAME.BUY_PREPARE_ITEM, evt => LogBuy(evt.item, evt.cost));
        // Three ways for a level to end share LogEnd and differ only in the text that gives the
        // reason.
        On<EVTNoMoreMatch>(GAME.NO_MORE_MATCH, evt => LogEnd(evt.levelInfo, "NoMatch"));
        On<EVTTimeout>(GAME.TIME_UP, evt => LogEnd(evt.levelInfo, "TimeUp"));
        On<EVTConfirmQuit>(UI.CONFIRM_QUIT_CLICKED, evt => LogEnd(evt.levelInfo, "ConfirmQuit"));
        On<EVTCompleteMission>(GAME.COMPLETE_MISSION, LogWin);
        On<EVTFailMission>(GAME.FAIL_MISSION, LogFail);
        On<EVTRetryMission>(GAME.RETRY_MISSION, LogRetry);
        On<EVTStreakFinish>(GAME.STREAK_FINISH, LogStreak);

        On<EVTBuyRevive>(GAME.BUY_REVIVE, evt => LogEvent(EVENT_BUY_REVIVE, Create("coin", evt.cost), Create("item", evt.item.ToString())));
        On<EVTUseRevive>(GAME.USE_REVIVE, LogRevive);
        On<EVTBuyItem>(GAME.BUY_ITEM, LogBuyItem);
        On<EVTUseItem>(GAME.USE_ITEM, LogUse);
        // Goes through guideLogEvent, so an unlocked item is logged as a step of the tutorial,
        // with the prefix "Tut_" and once only.
        On<EVTUnlockItem>(GAME.UNLOCK_ITEM, evt => guideLogEvent(getMissionParam(evt.chapter, evt.mission, $"_{evt.prop}")));
        On<EVTGainWinBox>(GAME.GAIN_WIN_BOX, LogWinBox);
        On<EVTRiseHeart>(GAME.RISE_HEART, LogHeart);
        On<EVTPropChange>(GAME.PROP_CHANGE, LogPropChange);

        On<EVTSignReward>(GAME.SIGN_REWARD, LogSign);
        // Only type 1 is the special wheel; any other number is reported as the normal one.
        On<EVTTurnPlateShow>(GAME.TURNPLATE_SHOW, evt => LogEvent(evt.typ == 1 ? "SpinSpecialOut" : "SpinNormalOut"));
        On<EVTTurnPlateAbandon>(GAME.TURNPLATE_ABANDON, _ => LogEvent("SpinAbandon"));
        On<EVTTurnPlateRecieve>(GAME.TURNPLATE_RECIEVE, LogWheel);
        On<TaskEvent>(GAME.TASK_START, evt => LogEvent("TaskStart", Create("taskID", evt.taskID), Create("difficultyId", evt.difficultyId)));

        On<EVTVideoIsShowing>(GAME.VIDEO_IS_SHOWING, LogVideo);
        On<EVTInterstitialShown>(GAME.INTERSTITIAL_AD_SHOWN, evt => LogEvent(getADInterstitialParam(evt.param)));
        On<StoreProduct>(EventConfig.IAP.IAP_PURCHASE_FINISHED, evt =>
            LogEvent("PURCHASE_FINISHED", Create("transactionID", evt.transactionID), Create("receipt", evt.receipt)));

        On<EVTLogEvent>(GAME.LOG_EVENT, LogPrefixed);
        On<EVTHotUpdateFinished>(GAME.CONFIG_HOTUPDATE_FINISHED, evt => LogEvent("Loading_Download", Create("Download", evt.totalCount)));
        On<EVTFacebookConnect>(LOGIN.FACEBOOK_CONNECT, LogConnect);
        On<EVTPeformance>(GAME.PERFORMANCE_RECORD, LogPerformance);
        var bus = EventManager.GetInstance();
        // These three don't use On, which needs a record of a class: the first two ignore what is
        // sent, and the third expects a plain number.
        bus.AddEventListener(LOGIN.SAVE_USER_TO_CHOOSE, this, _ => LogEvent("Facebook_ChooseData"));
        bus.AddEventListener(GAME.FIREBASE_REMOTE_FINISHED, this, _ =>
        {
            // Sends a second event over the bus while this one is still being handled; the flag is
            // set after that.
            LogLoadingEvent("GetRemote");
            bRemoteFinished = true;
        });
        // If what is sent isn't an int, the id becomes 0.
        bus.AddEventListener(GAME.FIREBASE_AVATAR_DESTROY, this, id => cancelAvatar(id as int? ?? 0));
        Loop.MemoryLow += LogLowMemory;
    }

    /// <summary>Listens to an event that carries a record.</summary>
    private void On<T>(Enum name, Action<T> log) where T : class =>
        EventManager.GetInstance().On<T>(name, this, evt => Guard.Call(log, evt, this));

    private void LogPrefixed(EVTLogEvent evt)
    {
        // "Tut_" and "Start" give "Tut_Start"; with an empty prefix it is
        // "defaultEventPrefix_Start". For events that are logged once, this full name is also the
        // key that remembers them.
        var name = (evt.prefix == "" ? "defaultEventPrefix_" : evt.prefix) + evt.eventName;
        if (!evt.isOnlyOnce)
            LogEvent(name);
        else if (!hasPlayerKey(name) && LogEvent(name))
            trySetPlayerKey(name, 0); // not before it was logged: while analytics are off the first time isn't lost
    }

    private static void LogPerformance(EVTPeformance evt)
    {
        // The first entry isn't sent. Each later one becomes a parameter with its own name and its
        // milliseconds, read only if LogEvent gets past its switch; the dump below goes to the
        // program's log either way.
        var steps = MJPeformance.peformances.Skip(1);
        LogEvent("Performance" + evt.nameSuffix, steps.Select(unit => Create(unit.name, unit.Millisecond)));
        Util.LogF("Performance loading time: {0}", MJPeformance.Dump());
    }

    private static void LogLowMemory()
    {
        // Only this first report depends on the analytics switch; the two below are handed on
        // regardless.
        LogEvent("lowMemory");
        AmplitudeManager.track("lowMemory", null);
        AmplitudeManager.trackThinkingData("lowMemory", null);
    }

    private static void LogConnect(EVTFacebookConnect evt)
    {
        // Connecting an account that isn't new leaves no event.
        if (evt.isNew)
            LogEvent("Facebook_Connect");
    }

    // --- Gifts

    private static void LogSign(EVTSignReward evt)
    {
        // The box is part of the name, so box 3 gives "NormalSign_D3"; a doubled reward isn't
        // logged here.
        if (!evt.isDouble)
            LogEvent($"NormalSign_D{evt.boxId}");
    }

    private static void LogWheel(EVTTurnPlateRecieve evt)
    {
        // Only claims from wheel type 0 are logged.
        if (evt.typ == 0)
            LogEvent("SpinNormalClaim");
    }

    // --- Advertising

    private static void LogVideo(EVTVideoIsShowing evt)
    {
        LogEvent("ADS_REQ", Create("src", evt.typ.ToString()), Create("day", getDayParamDefault()),
            Create("intParam", string.Join('|', evt.param.intParams)), Create("strParam", string.Join('|', evt.param.strParams)),
            Create("network", evt.networkName));
        // Gets just the network, and is called even when LogEvent has refused the event.
        AmplitudeManager.trackAdsReq(evt.networkName);
    }

    /// <summary>
    /// The first case needs at least one number and takes only the first: [12, 3] gives
    /// "ADS_Int_LevelEnd12". An empty list falls to the second case, and any other type of
    /// advertisement to the last.
    /// </summary>
    private static string getADInterstitialParam(EventInterstitialParam param) => param switch
    {
        { typ: EventInterstitialADType.LevelEnd, intParams: [var level, ..] } => $"ADS_Int_LevelEnd{level}",
        { typ: EventInterstitialADType.LevelEnd } => "ADS_Int_UnKnowLevel_LevelEnd",
        _ => "ADS_Int_Return",
    };
}
