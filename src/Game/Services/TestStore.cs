/*
 * Serves as the game's store when the service setting asks for it: Start installs it, Init turns
 * the catalogue into products, and Buy lets the tester pay or cancel. A paid sale is written to a
 * JSON file before the listener hears of it, and leaves the file only when the listener answers
 * Complete. Sales still in the file are delivered again after the next Init. Init must come before
 * Buy, which needs both the listener and the products.
 */
using System.Globalization;

namespace LanternTiles;

/// <summary>
/// For testers: it sells everything and takes nothing. A purchase that the game has not completed lies in a file, and is delivered
/// again at the next start, as real stores do.
/// </summary>
public class TestStore : IStoreFront
{
    /// <summary>The setting, and what it says for this store.</summary>
    public const string SETTING = "Store", VALUE = "test";

    private const string FILE = "test-store.json";

    private IStoreListener listener = null!;

    public IReadOnlyList<StoreProduct> Products { get; private set; } = [];

    private static string path => Path.Combine(UserFolder.Current, FILE);

    /// <summary>A purchase that was paid.</summary>
    public class Sale
    {
        public string id = "", transactionID = "";
    }

    public static void Start()
    {
        // An empty setting leaves IAP.Front as it was, and any other unknown value is reported.
        if (ServiceSettings.Get(SETTING) == VALUE)
            IAP.Front = new TestStore();
        else if (ServiceSettings.Get(SETTING) != "")
            ServiceSettings.Fail(SETTING, $"only \"{VALUE}\" is known");
    }

    public void Init(IReadOnlyList<ProductUnit> catalogue, IStoreListener listener)
    {
        this.listener = listener;
        Products = [.. catalogue.Select(ToProduct)];
        // The listener must hear OnInitialized before it gets open sales. Read builds its list
        // once, so Deliver can rewrite the file during the loop.
        MainThread.Post(() =>
        {
            listener.OnInitialized(this);
            foreach (var sale in Read())
                Deliver(sale);
        });
    }

    /// <summary>Shows what a store shows, with the words that it costs nothing.</summary>
    public void Buy(string productId)
    {
        // Throws if the id is not in the catalogue, or is there twice.
        var product = Products.Single(product => product.id == productId);
        var texts = LanguageMgr.getInstance();
        var question = new EvtStoreQuestion
        {
            titleKey = "store_test", showLeft = true, isShowRight = true,
            content = $"{texts.GetText("product_" + productId)}: {product.localizedPriceString}\n{texts.GetText("store_test_free")}",
        };
        Util.showInfoView(Json.Write(question), Cancel, Pay, Cancel);

        void Cancel() => listener.OnPurchaseFailed(product, new("cancelled"));

        void Pay()
        {
            var sale = new Sale { id = productId, transactionID = $"test-{Guid.NewGuid():N}" };
            // Saved before delivery, so that a sale the listener does not complete survives a
            // restart.
            Write([.. Read(), sale]);
            Deliver(sale);
        }
    }

    private class EvtStoreQuestion : EvtInfoViewParam
    {
        public bool showLeft;
    }

    private void Deliver(Sale sale)
    {
        // The catalogue may have changed since the sale was saved. Such a sale stays in the file
        // and is tried again at each start.
        if (Products.FirstOrDefault(product => product.id == sale.id) is not { } product)
            Util.Log($"{sale.id} was paid and is no longer known: the purchase stays open", LogLevel.Error);
        else if (listener.ProcessPurchase(product with { transactionID = sale.transactionID }) == PurchaseResult.Complete)
            Write([.. Read().Where(open => open.transactionID != sale.transactionID)]);
    }

    private static StoreProduct ToProduct(ProductUnit unit)
    {
        // A usd of 5 becomes "$ 5.00", with a point in every system language.
        var price = Math.Round((decimal)unit.usd, 2);
        return new(unit.id, unit.type == ProductType.Subscription, price, "USD")
        {
            localizedPriceString = "$ " + price.ToString("0.00", CultureInfo.InvariantCulture),
        };
    }

    private static List<Sale> Read()
    {
        try
        {
            return File.Exists(path) ? Json.Read<List<Sale>>(File.ReadAllText(path)) : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            // A file that fails to load counts as no open sales, so the store still starts.
            Log.Exception(error, path);
            return [];
        }
    }

    private static void Write(List<Sale> sales)
    {
        try
        {
            File.WriteAllText(path, Json.Write(sales));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A failed write is only logged; Pay goes on to deliver the sale in this run.
            Log.Exception(error, path);
        }
    }
}
