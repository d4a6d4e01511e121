namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>Pairs of tiles that each item turns into its own.</summary>
    private readonly Dictionary<Player.PROP_KEY, int> replaceItemNums = new() { [Player.PROP_KEY.K_TABLET_DESSERT] = 6 }; // TODO: the others
    private readonly List<MahjongUnit2D> replacedItemMjs = [];

    public bool IsReplacedByItem(Int3 pos) => replacedItemMjs.Exists(mj => mj.Pos == pos);

    /// <summary>Turns tiles of the board into item tiles, so many for each item, and gives them.</summary>
    private List<MahjongUnit2D> replaceItemMJ_New(Dictionary<Player.PROP_KEY, int> needReplaceItemNums, bool ignoreSprite) => []; // TODO

    private void handlePreGameReplaceItem() { } // TODO
    private void tryAddReplaceItemAnim(Sequence s, bool isOld) { } // TODO
}
