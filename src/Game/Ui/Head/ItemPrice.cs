namespace LanternTiles;

/// <summary>What an item costs in coins. A subscriber sees the full price above it, struck out.</summary>
public class ItemPrice : Behaviour
{
    public Text coinNum = null!, originCost = null!;
    public Node disCountNode = null!;

    public void show(int price, int fullPrice)
    {
        coinNum.Value = $"{price}";
        originCost.Value = $"{fullPrice}";
        disCountNode.IsActive = Game.getInstance().player.isVip;
    }
}
