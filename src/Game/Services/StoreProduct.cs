namespace LanternTiles;

/// <summary>Something that the store sells, or has sold when there is a transaction.</summary>
public record StoreProduct(string id, bool isSubscription, decimal localizedPrice, string isoCurrencyCode, string transactionID = "", string receipt = "")
{
    /// <summary>As the store writes it for this player.</summary>
    public string localizedPriceString { get; init; } = "";

    public bool availableToPurchase { get; init; } = true;
}
