namespace LanternTiles;

/// <summary>"products.json.txt": what is sold for money, and what each product gives.</summary>
public class ProductConfig() : ConfigTable<ProductUnit>(nameof(ProductConfig));

public enum ProductType
{
    Consumable, NonConsumable, Subscription,
}

public class ProductUnit
{
    public string id = "";
    public ProductType type;

    /// <summary>The price in dollars for a store that has none of its own.</summary>
    public float usd;

    // --- For the scripts, which give the goods and fill the shop

    /// <summary>Item and count, such as "2|300".</summary>
    public string[] gives = [];

    /// <summary>"vip" or "road", and for how many days.</summary>
    public string privilege = "";
    public int days;

    /// <summary>The page of the shop, none for what is offered elsewhere.</summary>
    public string page = "";

    /// <summary>The one that stands out, and what its sign says it saves, in percent.</summary>
    public bool isBest;
    public int saves;
}
