using Lua;

namespace LanternTiles;

/// <summary>What comes of a purchase is told by IAP_PURCHASE_FINISHED and IAP_PURCHASE_FAILED, with the product's id as text.</summary>
[LuaObject]
public sealed partial class ScriptIAP
{
    private static IAP Store => Game.getInstance().iAP;

    /// <summary>There is a store.</summary>
    [LuaMember("hasInitFinished")]
    public static bool HasInitFinished() => Store.hasInitFinished();

    /// <summary>What can be bought now, as JSON: data, a list of IAProduct.</summary>
    [LuaMember("getAllAvailableProductsInJson")]
    public static string GetAllAvailableProductsInJson() => Store.getAllAvailableProductsInJson();

    /// <summary>An IAProduct as JSON; an empty text when it isn't sold.</summary>
    [LuaMember("getProductByID")]
    public static string GetProductByID(string productID) => Store.getProductByID(productID);

    [LuaMember("pay")]
    public static void Pay(string productId) => Store.pay(productId);

    /// <summary>To be called within IAP_PURCHASE_FINISHED, when the goods are the player's. Without it the store delivers the purchase again.</summary>
    [LuaMember("noteGiven")]
    public static void NoteGiven(string productId) => Store.noteGiven(productId);
}
