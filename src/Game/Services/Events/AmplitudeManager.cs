using System.Globalization;
using Properties = System.Collections.Generic.OrderedDictionary<string, object>;

namespace LanternTiles;

/// <summary>
/// Product analytics, and the tracking of events beside it: what players do, as events with properties. Most of it comes
/// from the bus.
/// </summary>
public partial class AmplitudeManager : Behaviour
{
    private const string DEVICE_ID_KEY = "ANALYTICS_DEVICE_ID";

    /// <summary>The events by name.</summary>
    public enum EVT
    {
        EnterViewOld, EnterView, EnterLevel, LeaveLevel, EnterAdvLevel, LeaveAdvLevel, UseItem, AdvUseItem, UseCoin,
        GetItem, GetCoin, InAppPurchase, AdsReq, AdsDone, NoMatch, TimeOut, EnterDT, StreakCount, InterstitialShow,
        ManorStart, ManorReady, LevelTime, EnterStageLevel, LeaveStageLevel, PurchaseFinished, Performance, FirstVideo,
        FirstBuyItem, FirstUseItem,
    }

    /// <summary>Starts the tracking of events. Not before the player has agreed.</summary>
    public static void startThinkingData() => trackThinkingData("StartSession", null);

    // --- One event

    /// <summary>For product analytics alone, which then has every value as a text.</summary>
    public static void track(string evtName, IEnumerable<KeyValuePair<string, string>>? dicProp) =>
        EventServices.Log(EventService.Product, evtName, [.. (dicProp ?? []).Select(pair => Parameter.Create(pair.Key, pair.Value))]);

    /// <summary>For the tracking of events alone.</summary>
    public static void trackThinkingData(string evtName, Properties? dic) => EventServices.Log(EventService.Tracking, evtName, dic ?? []);

    /// <summary>For both, from a script.</summary>
    /// <param name="json">An object; anything else counts as an event without properties.</param>
    public static void trackJson(string evtName, string json)
    {
        var prop = new Properties();
        foreach (var (key, value) in Util.readObject(json) ?? [])
            prop[key] = value ?? (object)"";
        Send(evtName, prop);
    }

    // --- Ready-made ones

    public static void trackPurchase(string itemId, string price)
    {
        var prop = new Properties();
        TrackEventManager.AddIAPParam(prop);
        prop["item_id"] = itemId;
        prop["price"] = price;
        Send(nameof(EVT.InAppPurchase), prop);
    }

    /// <param name="price">In US dollars.</param>
    public static void logRevenue(string productId, double price) => EventServices.Log(EventService.Product, "Revenue",
        Parameter.Create("productId", productId), Parameter.Create("quantity", 1), Parameter.Create("price", price));

    public static void trackStreakCount(int levelId, int count) => SendNumbers(EVT.StreakCount, ("level_id", levelId), ("num", count));
    public static void trackLevelTime(int levelId, int time) => SendNumbers(EVT.LevelTime, ("level_id", levelId), ("time", time));

    public static void trackInterstitial() =>
        SendNumbers(EVT.InterstitialShow, ("level_id", Game.getInstance().preGame.LevelInfo.getLevelId()));

    public static void trackAdsReq(string networkName) => Send(nameof(EVT.AdsReq), new() { ["networkName"] = networkName });

    public static void trackAdsDone(EventVideoParam param, string? coin, string? item)
    {
        var prop = new Properties { ["src"] = param.typ.ToString() };
        if (coin is not (null or "" or "0"))
            prop["coin"] = coin;
        if (!string.IsNullOrEmpty(item))
            prop["item"] = item;
        prop["day"] = getDayParamDefault();
        prop["intParams"] = string.Join('|', param.intParams);
        prop["strParams"] = string.Join('|', param.strParams);
        Send(nameof(EVT.AdsDone), prop);
    }

    // --- The player

    /// <summary>The account that the player has logged in with.</summary>
    public static void identify(string id) => EventServices.SetUser(EventService.Product, Parameter.Create("user_id", id));

    public static void setUserProps(Properties dicUserProp)
    {
        var properties = EventServices.ToParameters(dicUserProp);
        EventServices.SetUser(EventService.Product, properties);
        EventServices.SetUser(EventService.Tracking, properties);
    }

    /// <summary>What all services call this device: drawn by chance, and telling nothing of it.</summary>
    public static string getDeviceId()
    {
        if (!Store.Has(DEVICE_ID_KEY))
            Store.Set(DEVICE_ID_KEY, Guid.NewGuid().ToString("N"));
        return Store.Get(DEVICE_ID_KEY);
    }

    public static int getDayParamDefault() => Game.instance?.player.LoginTimes ?? 0;

    private static void Send(string evtName, Properties prop)
    {
        EventServices.Log(EventService.Product, evtName, prop);
        trackThinkingData(evtName, prop);
    }

    /// <summary>Product analytics get them as texts.</summary>
    private static void SendNumbers(EVT evt, params (string Name, int Value)[] numbers)
    {
        track(evt.ToString(), numbers.Select(number => KeyValuePair.Create(number.Name, number.Value.ToString(CultureInfo.InvariantCulture))));
        trackThinkingData(evt.ToString(), new(numbers.Select(number => KeyValuePair.Create(number.Name, (object)number.Value))));
    }
}
