namespace LanternTiles;

/// <summary>A store that takes real money. It tells the listener everything, on the main thread and never within a call.</summary>
public interface IStoreFront
{
    /// <summary>What it sells, in its own order. Empty before it is initialised.</summary>
    IReadOnlyList<StoreProduct> Products { get; }

    /// <param name="catalogue">
    /// All that the game can give. What was paid for anything else stays open, and is delivered when a catalogue has it again.
    /// </param>
    /// <param name="listener">Is told everything.</param>
    void Init(IReadOnlyList<ProductUnit> catalogue, IStoreListener listener);

    /// <summary>Asks the player to pay. It ends with a processed or a failed purchase.</summary>
    void Buy(string productId);
}

public interface IStoreListener
{
    void OnInitialized(IStoreFront controller);
    void OnInitializeFailed(StoreFault reason);

    /// <summary>
    /// The player has paid. Until the answer is <see cref="PurchaseResult.Complete"/> the store delivers the purchase again, at the
    /// latest when it is next initialised.
    /// </summary>
    PurchaseResult ProcessPurchase(StoreProduct purchase);

    void OnPurchaseFailed(StoreProduct product, PurchaseFault reason);
}

public enum StoreFault
{
    PurchasingUnavailable, NoProductsAvailable, AppUnknown,
}

public enum PurchaseResult
{
    Complete, Pending,
}

/// <param name="Reason">For people: cancelled, declined.</param>
/// <param name="StoreCode">What the store itself calls it.</param>
/// <param name="Message">May be empty.</param>
public readonly record struct PurchaseFault(string Reason, string StoreCode = "", string Message = "");

/// <summary>As shipped nothing is for sale.</summary>
public class NoStore : IStoreFront
{
    public IReadOnlyList<StoreProduct> Products => [];

    public void Init(IReadOnlyList<ProductUnit> catalogue, IStoreListener listener) =>
        MainThread.Post(() => listener.OnInitializeFailed(StoreFault.PurchasingUnavailable));

    public void Buy(string productId) { }
}
