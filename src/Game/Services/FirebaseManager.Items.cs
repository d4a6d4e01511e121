/*
 * Turns changes in coins, items and hearts into analytics events. Each handler takes one EVT
 * object, keeps only the cases that are to be counted, builds the parameters and ends in LogEvent.
 * Road levels (Normal) and adventure levels get events of different names and shapes, and other
 * level types are passed over. Nothing is stored here: day and stock are read when the event is
 * logged, so they show the state at that moment.
 */
using static LanternTiles.Parameter;
using static LanternTiles.Player;

namespace LanternTiles;

// Coins, items and hearts in the events of analytics.
public partial class FirebaseManager
{
    /// <summary>
    /// The item's name serves twice: in the event's name, and as the name of the parameter that
    /// holds the cost.
    /// </summary>
    private static void LogBuy(PROP_KEY item, int cost) => LogEvent($"Buy_{item}", Create(item.ToString(), cost));

    private static void LogBuyItem(EVTBuyItem evt)
    {
        if (evt.levelInfo.LevelType == LevelType.Normal)
            LogBuy(evt.item, evt.cost);
    }

    private static void LogUse(EVTUseItem evt)
    {
        if (evt.inGameTile || evt.free)
            return;
        var level = evt.levelInfo;
        if (level.LevelType == LevelType.Normal)
            LogUseItem(level, evt.item, evt.streak);
        else if (level.LevelType == LevelType.Adventure)
            LogEvent("Adventure_UseItem", [.. AdventureParams(level), .. ItemParams("itemID", evt.item), Create("Streak", evt.streak)]);
    }

    /// <summary>
    /// Sends two events for one use. LogEnter calls it too, for unfree items brought into a level.
    /// The level must be Normal, because getMissionParam reads level.Normal.
    /// </summary>
    private static void LogUseItem(LevelInfo level, PROP_KEY item, int streak)
    {
        LogEvent(getMissionParam(level, $"Use_{item}"));
        var (id, stock) = (Create("ItemID", item.ToString()), Create("CurrentNum", getItemNum(item)));
        LogEvent(EVENT_USE_ITEM, id, Create("Level", level.getLevelId()), Create("Day", getDayParamDefault()), stock, Create("Streak", streak));
    }

    private static Parameter[] ItemParams(string idName, PROP_KEY item) =>
        [Create(idName, item.ToString()), Create("day", getDayParamDefault()), Create("CurrentNum", getItemNum(item))];

    private static void LogRevive(EVTUseRevive evt)
    {
        var level = evt.levelInfo;
        var (src, item) = (Create("src", level.LevelType.ToString()), Create("item", evt.item.ToString()));
        if (level.LevelType == LevelType.Normal)
            LogEvent(EVENT_USE_REVIVE, src, Create("level", level.getLevelId()), item, Create("streak", evt.streak));
        else if (level.LevelType == LevelType.Adventure)
            LogEvent(EVENT_USE_REVIVE, [src, .. AdventureParams(level), item]);
    }

    private static void LogWinBox(EVTGainWinBox evt)
    {
        // The slice keeps rank and mapid and leaves out level. On the road a box without coins
        // logs nothing; one with cost 20 and 50 coins gives Box20 = 50.
        if (evt.levelInfo.LevelType == LevelType.Adventure)
            LogEvent("Adventure_OpenBox", [.. AdventureParams(evt.levelInfo)[..2], Create("boxid", evt.index)]);
        else if (evt.levelInfo.LevelType == LevelType.Normal && evt.items.TryGetValue((int)PROP_KEY.K_COIN, out var coins))
            LogEvent(EVENT_EARN_COIN, Create($"Box{evt.cost}", coins));
    }

    /// <summary>Only hearts that were earned or bought are told of.</summary>
    private static void LogHeart(EVTRiseHeart evt)
    {
        if (evt.type is not (RiseHeartType.Video or RiseHeartType.Buy))
            return;
        // A rise by INITIAL_HEART_NUM counts as a refill: a bought one is "BuyRefill", while one
        // heart from a video is "Video1".
        var name = evt.type + (evt.delta == INITIAL_HEART_NUM ? "Refill" : $"{evt.delta}");
        LogEvent(EVENT_RISE_HEART, Create(EVENT_RISE_HEART, name));
        if (evt.type == RiseHeartType.Buy)
            LogEvent(name, Create(name, evt.cost));
    }

    private static void LogPropChange(EVTPropChange evt)
    {
        if (evt.changeValue == 0)
            return;
        // A key that is no PROP_KEY is reported as an error; a known key that is neither coin,
        // item nor infinite prop is ignored silently.
        if (!Enum.TryParse<PROP_KEY>(evt.key, out var key))
            Util.LogF(LogLevel.Error, "firebase listen: unexpect prop:{0}", evt.key);
        else if (key == PROP_KEY.K_COIN)
            LogCoins(evt);
        else if (isItem(key, false) || isInfiniteProp(key))
            LogGetItemEvent(evt, key);
    }

    /// <summary>
    /// LogPropChange has already dropped zero, so the else branch sees only losses. The sign is
    /// turned there: a change of -30 is sent as cost 30.
    /// </summary>
    private static void LogCoins(EVTPropChange evt)
    {
        var day = getDayParamDefault();
        var current = Create("CurrentNum", evt.currentValue);
        if (evt.changeValue > 0)
            LogEvent("GetCoin", Create(day, evt.reason), Create("num", evt.changeValue), current);
        else
            LogEvent("UseCoin", Create("Day", day), Create("Reason", evt.reason), Create("cost", -evt.changeValue), current);
    }
}
