/*
 * Builds the game's reports for analytics and passes some of them to AmplitudeManager as well.
 * LogEvent is the gate: it needs an instance with analytics switched on, then an open service, and
 * it reads the parameters only after the first test is passed. Loading and tutorial steps take a
 * detour over the event bus, where LogPrefixed puts their names together and calls LogEvent. What
 * goes to AmplitudeManager doesn't depend on this gate.
 */
using System.Globalization;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// What the game reports about itself.
public partial class FirebaseManager
{
    public const string EVENT_ENTER_MISSION = "LevelStart", EVENT_COMPLETE_MISSION = "LevelWin";
    public const string EVENT_NO_MORE_MATCH = "LevelNoMatch", EVENT_FAIL_MISSION = "LevelLose";
    public const string EVENT_BUY_REVIVE = "BuyRevive", EVENT_USE_REVIVE = "UseRevive", EVENT_USE_ITEM = "UseItem";
    public const string EVENT_GAIN_WIN_BOX = "GainWinBox", EVENT_RISE_HEART = "RiseHeart", EVENT_EARN_COIN = "EarnCoin";
    /// <summary>
    /// EVENT_BUY_UNLOCK_CHAPTER names both the event and its one parameter, so a change of its text
    /// changes both.
    /// </summary>
    public const string EVENT_BUY_UNLOCK_CHAPTER = "BuyUnlcokChapter", EVENT_AD = "AD";

    /// <summary>Logs an event; nothing while analytics are off.</summary>
    /// <returns>The event was taken.</returns>
    public static bool LogEvent(string name, params IEnumerable<Parameter> parameters) =>
        instance is { isAnalyticsEnable: true } && EventServices.Log(EventService.Analytics, name, [.. parameters]);

    /// <summary>
    /// Reaches LogEvent only through the listener that registerEvent adds: "GetRemote" is logged as
    /// "Loading_GetRemote".
    /// </summary>
    public static void LogLoadingEvent(string content) =>
        EventManager.GetInstance().DispachEvent(GAME.LOG_EVENT, new EVTLogEvent { prefix = "Loading_", eventName = content });

    /// <summary>A step of the tutorial, logged once on each device.</summary>
    public static void guideLogEvent(string content)
    {
        Util.LogF("guide event: {0}", content);
        var evt = new EVTLogEvent { prefix = "Tut_", isOnlyOnce = true, eventName = content };
        EventManager.GetInstance().DispachEvent(GAME.LOG_EVENT, evt);
    }

    /// <summary>The player has got items.</summary>
    public static void LogGetItemEvent(EVTPropChange change, PROP_KEY key)
    {
        // Losses and changes of zero aren't logged. CurrentNum is worked out from the value in the
        // change, not from the present stock.
        if (change.changeValue > 0)
            LogEvent("GetItem", Parameter.Create("Reason", change.reason), Parameter.Create("ItemID", key.ToString()),
                Parameter.Create("Day", getDayParamDefault()), Parameter.Create("num", change.changeValue),
                Parameter.Create("CurrentNum", getItemNum(key, change.currentValue)));
    }

    /// <summary>A video was seen to its end and pays out.</summary>
    public static void LogAdsDoneEvent(EventVideoType type, string? coin, string? item) =>
        LogAdsDone(new EventVideoParam(type), coin, item, []);

    public static void LogAdsDoneEvent(EventVideoParam param, string? coin, string? item) => LogAdsDone(param, coin, item,
    [
        Parameter.Create("intParams", string.Join('|', param.intParams)),
        Parameter.Create("strParams", string.Join('|', param.strParams)),
    ]);

    private static void LogAdsDone(EventVideoParam param, string? coin, string? item, Parameter[] more)
    {
        // The order is src, then coin and item where there are any, then day and the extras. A
        // coin of "0" counts as none and is left out.
        List<Parameter> parameters = [Parameter.Create("src", param.typ.ToString())];
        if (coin is not (null or "" or "0"))
            parameters.Add(Parameter.Create("coin", coin));
        if (!string.IsNullOrEmpty(item))
            parameters.Add(Parameter.Create("item", item));
        LogEvent("ADS_DONE", [.. parameters, Parameter.Create("day", getDayParamDefault()), .. more]);
        // Runs whatever LogEvent has returned, so this report is made even while analytics are
        // off.
        AmplitudeManager.trackAdsDone(param, coin, item);
    }

    public static void LogEnterViewEvent(string viewName) => LogEvent("EnterView", Parameter.Create("name", viewName));

    public static void LogOpenViewEvent(string viewName, bool isManually, string? src, string? reason)
    {
        List<Parameter> parameters = [Parameter.Create("name", viewName), Parameter.Create("isManually", isManually.ToString())];
        // The two go together: if just one is given, the other is sent as an empty text.
        if (!string.IsNullOrEmpty(src) || !string.IsNullOrEmpty(reason))
            parameters.AddRange([Parameter.Create("src", src ?? ""), Parameter.Create("reason", reason ?? "")]);
        LogEvent("OpenView", parameters);
    }

    public static void SetUserProperty(string key, string value)
    {
        Util.Log($"SetUserProperty key = {key} value = {value}");
        // Only this call depends on the analytics switch; the one to AmplitudeManager below is
        // made in either case.
        if (instance is { isAnalyticsEnable: true })
            EventServices.SetUser(EventService.Analytics, Parameter.Create(key, value));
        AmplitudeManager.setUserProps(new() { [key] = value });
    }

    /// <summary>
    /// The level is read before LogEvent looks at the switch, so preGame needs its LevelInfo even
    /// while analytics are off.
    /// </summary>
    public static void trackInterstitial() => LogEvent("InterstitialShow",
        Parameter.Create("level_id", Game.getInstance().preGame.LevelInfo.getLevelId().ToString(CultureInfo.InvariantCulture)));

    /// <summary>What the player has of an item; of a time-limited one the seconds left.</summary>
    public static int getItemNum(PROP_KEY key, int? value = null)
    {
        // For a time-limited item the number is the moment it runs out, in seconds: with 1000
        // stored and the clock at 940 the result is 60, and at 1200 it is 0.
        var num = value ?? Game.getInstance().player.getItemNum(key);
        return isInfiniteProp(key) ? (int)Math.Max(num - Game.now(true), 0) : num;
    }

    /// <summary>On how many days the game has been played: "D5".</summary>
    public static string getDayParamDefault() => "D" + Game.instance?.player.LoginTimes;
}
