namespace LanternTiles;

/// <summary>Purchases in the store.</summary>
public class IAP
{
    /// <summary>Reads again which purchases were already paid out.</summary>
    public void initPayloadHistory() { } // TODO: with the store
}
