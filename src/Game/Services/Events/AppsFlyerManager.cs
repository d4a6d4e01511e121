using System.Globalization;

namespace LanternTiles;

/// <summary>Finds out which advertisement has brought the player here.</summary>
public interface IAttribution
{
    /// <param name="told">Gets what is known, as a JSON object, on the main thread.</param>
    void Start(Action<string> told);
    void Stop();
}

/// <summary>As shipped nobody asks.</summary>
public class NoAttribution : IAttribution
{
    public void Start(Action<string> told) { }
    public void Stop() { }
}

/// <summary>Attribution: which advertisement brought the player here, and what it was worth.</summary>
public class AppsFlyerManager : Behaviour
{
    /// <summary>The last subscription that was reported.</summary>
    private const string APPSFLYER_SUBSCRIBE_KEY = "APPSFLYER_SUBSCRIBE_KEY";

    private static AppsFlyerManager? instance;

    /// <summary>The one place that chooses the service.</summary>
    internal static IAttribution Service { get; set; } = new NoAttribution();

    public static AppsFlyerManager? GetInstance() => instance;

    protected override void Created() => instance = this;

    /// <summary>Starts the service. Not before the player has agreed.</summary>
    public void initSDK()
    {
        Util.Log("=======AppsFlyerManager initSDK========");
        EventServices.SetOpen(EventService.Attribution, true);
        Service.Start(onConversionDataSuccess);
    }

    /// <summary>What the service calls this device.</summary>
    public static string getAppsFlyerId() => AmplitudeManager.getDeviceId();

    /// <summary>Ends the service where the player refuses, and everywhere where the law asks for his consent.</summary>
    public void dealGDPR(bool isAgreed)
    {
        if (isAgreed && !LWConsent.IsNeedTargetingAdsAgree())
            return;
        EventServices.SetOpen(EventService.Attribution, false);
        Service.Stop();
    }

    private void onConversionDataSuccess(string conversionData)
    {
        if (Util.readObject(conversionData)?["campaign"] is { } campaign)
            FirebaseManager.SetUserProperty("c", campaign.ToString());
    }

    /// <summary>Every value goes as a text.</summary>
    public static void track(string evtName, IEnumerable<KeyValuePair<string, object>> prop) =>
        EventServices.Log(EventService.Attribution, evtName, [.. prop.Select(pair => Parameter.Create(pair.Key, TrackEventManager.ToText(pair.Value)))]);

    public static void track(string evtName, string key, string value) =>
        EventServices.Log(EventService.Attribution, evtName, Parameter.Create(key, value));

    /// <summary>Something was bought that is no subscription.</summary>
    public static void trackConsumable(StoreProduct product) =>
        TrackPurchase(product.transactionID, product.localizedPrice, product.isoCurrencyCode, product.id);

    /// <summary>A subscription was bought. The same report twice in a row counts once.</summary>
    public static void trackSubscribe(string transactionID, decimal localizedPrice, string isoCurrencyCode, string contentId, string expDate)
    {
        var key = $"{transactionID}|{expDate}";
        if (Store.Get(APPSFLYER_SUBSCRIBE_KEY) == key)
        {
            Util.Log("same trackSubscribe key = " + key);
            return;
        }
        TrackPurchase(transactionID, localizedPrice, isoCurrencyCode, contentId);
        Store.Set(APPSFLYER_SUBSCRIBE_KEY, key);
    }

    private static void TrackPurchase(string transactionID, decimal price, string currency, string contentId)
    {
        var revenue = Util.toUSDInDecimal(currency, price).ToString("0.##", CultureInfo.InvariantCulture);
        EventServices.Log(EventService.Attribution, "af_purchase",
            Parameter.Create("af_currency", "USD"), Parameter.Create("af_revenue", revenue), Parameter.Create("af_order_id", transactionID),
            Parameter.Create("af_quantity", "1"), Parameter.Create("af_validated", "TRUE"), Parameter.Create("af_content_id", contentId));
    }
}
