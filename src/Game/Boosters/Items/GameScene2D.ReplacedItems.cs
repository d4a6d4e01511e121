namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>Pairs of tiles that each item turns into its own.</summary>
    private readonly Dictionary<Player.PROP_KEY, int> replaceItemNums = new() { [Player.PROP_KEY.K_TABLET_DESSERT] = 6 }; // TODO: the others
    private readonly List<MahjongUnit2D> replacedItemMjs = [];

    public bool IsReplacedByItem(Int3 pos) => replacedItemMjs.Exists(mj => mj.Pos == pos);

    /// <summary>Turns tiles of the board into item tiles, so many for each item, and gives them.</summary>
    private List<MahjongUnit2D> replaceItemMJ_New(Dictionary<Player.PROP_KEY, int> needReplaceItemNums, bool ignoreSprite) => []; // TODO

    /// <summary>A tile shrinks and comes back with its new face.</summary>
    public Sequence DOItemReplaceAnim(MahjongUnit2D mj, bool isPlayAudio) => new Sequence()
        .Append(mj.Node.ScaleTo(8 / 15f, 0.1f))
        .AppendCallback(() =>
        {
            if (isPlayAudio)
                playChangeTileAudio();
            mj.setId(mj.id);
        })
        .Append(mj.Node.ScaleTo(11 / 15f, 2 / 15f))
        .Append(mj.Node.ScaleTo(MahjongUnit2D.DEFAULT_SCALE, 0.1f));

    private void handlePreGameReplaceItem() { } // TODO
    private void tryAddReplaceItemAnim(Sequence s, bool isOld) { } // TODO
}
