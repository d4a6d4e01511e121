namespace LanternTiles;

/// <summary>Something that the store sells, or has sold when there is a transaction.</summary>
public record StoreProduct(string id, bool isSubscription, decimal localizedPrice, string isoCurrencyCode, string transactionID = "", string receipt = "");
