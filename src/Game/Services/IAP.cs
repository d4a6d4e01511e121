using System.Globalization;
using static LanternTiles.EventConfig.IAP;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <summary>
/// Purchases for real money. What a product gives is up to those who hear IAP_PURCHASE_FINISHED: the scripts and the profile.
/// </summary>
public class IAP : Behaviour, IStoreListener
{
    private IStoreFront? m_controller;
    private bool isInitFinished, isInitPending;

    /// <summary>The product whose goods the player has just got.</summary>
    private string givenId = "";

    /// <summary>Digests of the purchases that were paid out. One that the store delivers again gives nothing more.</summary>
    private List<string> lstPayloadMD5 = [];

    /// <summary>The one place that chooses the store.</summary>
    internal static IStoreFront Front { get; set; } = new NoStore();

    private static EventManager Bus => EventManager.GetInstance();
    private static Player player => Game.getInstance().player;

    protected override void Created() => initPayloadHistory();

    public void init()
    {
        if (isInitPending)
        {
            Util.Log("the iap is still init pending, do not init again until callback");
            return;
        }
        isInitPending = true;
        Front.Init([.. Game.getInstance().productConfig.data.Where(product => product.id != "")], this);
    }

    public bool hasInitFinished() => isInitFinished;

    /// <summary>There is nothing to restore: what was bought lies in the profile.</summary>
    public void restore() { }
    public bool needStoreButton() => false;

    // --- What there is

    /// <param name="filterProductId">Only these; null for all.</param>
    public IAPProductInfo getAllAvailableProducts(IReadOnlyCollection<string>? filterProductId)
    {
        if (m_controller is not null)
            return new() { data = [.. m_controller.Products.Where(product => product.availableToPurchase && filterProductId?.Contains(product.id) != false).Select(ToIAProduct)] };
        init();
        return new();
    }

    public string getAllAvailableProductsInJson() => Json.Write(getAllAvailableProducts(null));

    public IAProduct? GetProduct(string productID)
    {
        if (m_controller?.Products.FirstOrDefault(product => product.id == productID) is { } found)
            return ToIAProduct(found);
        Util.Log("attempted to get unknown product " + productID, LogLevel.Error);
        return null;
    }

    public string getProductByID(string productID) => GetProduct(productID) is { } product ? Json.Write(product) : "";

    private static IAProduct ToIAProduct(StoreProduct product) => new()
    {
        productId = product.id,
        isSubscribed = product.isSubscription,
        localizedPrice = product.localizedPriceString,
        transactionID = product.transactionID,
        localizedPriceNum = (double)product.localizedPrice,
        currencyCode = product.isoCurrencyCode,
    };

    // --- Buying

    /// <summary>The answer is IAP_PURCHASE_FINISHED or IAP_PURCHASE_FAILED, later.</summary>
    public void pay(string productId)
    {
        Util.Log("pay productId = " + productId);
        if (m_controller is null)
        {
            Util.Log("pay failed IAP has not been init");
            return;
        }
        m_controller.Buy(productId);
    }

    public void OnInitialized(IStoreFront controller)
    {
        (m_controller, isInitFinished, isInitPending) = (controller, true, false);
        Util.Log("OnInitialized Available items:");
        Game.getInstance().Tell(IAP_INIT_FINISHED);
    }

    public void OnInitializeFailed(StoreFault reason)
    {
        isInitPending = false;
        Util.Log("Billing failed to initialize!");
        Util.Log(reason switch
        {
            StoreFault.PurchasingUnavailable => "Billing disabled!",
            StoreFault.NoProductsAvailable => "No products available for purchase!",
            _ => "Is your App correctly uploaded on the relevant publisher console?",
        }, reason == StoreFault.AppUnknown ? LogLevel.Error : LogLevel.Log);
    }

    public PurchaseResult ProcessPurchase(StoreProduct purchase)
    {
        Util.Log("**********************************Purchase OK: " + purchase.id);
        var digest = SecretDoor.getMD5(purchase.transactionID);
        if (purchase.transactionID != "" && isPayLoadExist(digest))
        {
            Util.Log("IAP !!!!! the same receipt");
            AmplitudeManager.track("IAP_DUP_RECEIPT", new Dictionary<string, string> { ["transactionID"] = purchase.transactionID, ["productId"] = purchase.id });
            return CompleteWhenSaved();
        }
        givenId = "";
        Guard.Call(() => Bus.DispachLuaEvent(IAP_PURCHASE_FINISHED, purchase.id), this);
        if (givenId != purchase.id)
        {
            Util.Log($"{purchase.id} was paid and can't be given now: the purchase stays open", LogLevel.Error);
            Util.showToast(LanguageMgr.getInstance().GetText(Language.LanguageID.shop_waits), stayTime: 5);
            return PurchaseResult.Pending;
        }
        savePayload(digest); // with the goods or not at all: the disk gets both as one whole
        Guard.Call(() => Bus.DispachEvent(IAP_PURCHASE_FINISHED, purchase), this);
        Guard.Call(() => report(purchase), this);
        return CompleteWhenSaved();
    }

    /// <summary>The store never delivers a completed purchase again, so its goods have to be on the disk first.</summary>
    private static PurchaseResult CompleteWhenSaved() => Store.Flush(wait: true) ? PurchaseResult.Complete : PurchaseResult.Pending;

    /// <summary>The scripts have given the player all that he has paid for.</summary>
    public void noteGiven(string productId) => givenId = productId;

    public void OnPurchaseFailed(StoreProduct product, PurchaseFault reason)
    {
        Util.Log("Purchase failed: " + product.id);
        Util.Log(reason.Reason);
        Util.Log("Store specific error code: " + reason.StoreCode);
        if (reason.Message != "")
            Util.Log("Purchase failure description message: " + reason.Message);
        Bus.DispachLuaEvent(IAP_PURCHASE_FAILED, product.id);
    }

    /// <summary>
    /// Counts what the player has paid. Without a rate for the currency nobody knows what that was worth, and nothing is counted.
    /// </summary>
    private static void report(StoreProduct purchase)
    {
        if (purchase.isSubscription)
            AppsFlyerManager.trackSubscribe(purchase.transactionID, purchase.localizedPrice, purchase.isoCurrencyCode, purchase.id, $"{Util.getTimeStamp(true)}");
        var usd = Util.toUSD(purchase.isoCurrencyCode, (double)purchase.localizedPrice);
        player.addPayMoney(K_PAY_MONEY, (float)usd, "SHOP_BUY");
        if (purchase.isSubscription)
            return;
        AmplitudeManager.trackPurchase(purchase.id, usd.ToString(CultureInfo.InvariantCulture));
        AmplitudeManager.logRevenue(purchase.id, usd);
        Util.LogF("isoCurrencyCode = {0} localizedPrice = {1} usd = {2}", purchase.isoCurrencyCode, purchase.localizedPrice, usd);
        AppsFlyerManager.trackConsumable(purchase);
    }

    // --- What was paid out

    /// <summary>Reads again which purchases were paid out.</summary>
    public void initPayloadHistory()
    {
        var text = Store.Get(nameof(K_IPA_PAYLOAD_MD5_LIST));
        if (text == "")
            return;
        try
        {
            lstPayloadMD5 = Json.Read<List<string>>(text);
        }
        catch (FormatException error)
        {
            Log.Exception(error, nameof(K_IPA_PAYLOAD_MD5_LIST));
            lstPayloadMD5 = [];
        }
    }

    private bool isPayLoadExist(string payloadMD5) => lstPayloadMD5.Contains(payloadMD5);

    private void savePayload(string payloadMD5)
    {
        lstPayloadMD5.Add(payloadMD5);
        player.saveProp(K_IPA_PAYLOAD_MD5_LIST, Json.Write(lstPayloadMD5));
    }
}

/// <summary>A product as the scripts know it.</summary>
public class IAProduct
{
    public string productId = "";
    public bool isSubscribed;

    /// <summary>As the store writes it for this player.</summary>
    public string localizedPrice = "";
    public string transactionID = "";
    public double localizedPriceNum;
    public string currencyCode = "";
}

public class IAPProductInfo
{
    public List<IAProduct> data = [];
}
