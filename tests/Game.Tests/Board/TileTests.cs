/*
 * Checks single tiles without a board: their place and draw order, what covers or holds them, how
 * they turn and shake, and the pictures of their sets. Make creates a tile at a cell, and Link or
 * addInclusionDep tells it of its neighbours, since no layout does so here. The tests of movements
 * let the host run for a moment and then look at where the tile has come to rest.
 */
using System.Numerics;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles.Tests;

public class TileTests : GameTest
{
    private readonly UnitGenerator generator = new() { mjPb2D = Assets.Load<Template>("board/tile")! };

    /// <summary>
    /// A step in x is 32.5 to the right and a step in z is 42 up; layer 1 shifts the tile by -8.5
    /// and 10, so (2, 1, 2) lies at 65 - 8.5 and 84 + 10. The order starts at 20, rises with x,
    /// falls with z, and gains 400 for the layer.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 20)]
    [InlineData(1, 0, 0, 32.5f, 0, 21)]
    [InlineData(0, 0, 1, 0, 42, 19)]
    [InlineData(2, 1, 2, 56.5f, 94, 420)]
    public void A_cell_has_its_place_on_screen_and_in_the_draw_order(int x, int layer, int z, float right, float up, int order)
    {
        var mj = Make(x, layer, z);
        Assert.Equal(new Vector2(right, up), mj.Node.Position);
        Assert.Equal(order, GameScene2D.getUnitOrder(mj.Node));
    }

    /// <summary>
    /// Offsets are in cells, half a tile each. One tile straight above or two side by side cover
    /// all quarters; the three in the fifth row leave the one at 1 -1 open.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("0 0", true)]
    [InlineData("-1 0, 1 0", true)]
    [InlineData("0 1", false)]
    [InlineData("-1 1, -1 -1, 1 1", false)]
    [InlineData("-1 1, -1 -1, 1 1, 1 -1", true)]
    public void A_tile_is_hidden_when_others_lie_on_all_its_quarters(string offsets, bool isCovered)
    {
        var mj = Make(4, 0, 4);
        foreach (var offset in offsets.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(text => Util.parseInts(text, ' ')))
            mj.addInclusionDep(Make(4 + offset[0], 1, 4 + offset[1]), DIR.TOP);
        Assert.Equal(isCovered, mj.isTopAllCover());
    }

    [Fact]
    public void Without_a_board_the_neighbours_hold_a_tile()
    {
        var (mj, left, right, top) = (Make(4, 0, 4), Make(2, 0, 4), Make(6, 0, 4), Make(4, 1, 4));
        // A tile is held by neighbours on both sides or by one on top; a single side is not
        // enough.
        Assert.False(mj.isFixed());
        Link(mj, left, DIR.LEFT);
        Assert.False(mj.isFixed());
        Link(mj, right, DIR.RIGHT);
        Assert.True(mj.isFixed());

        // The removed tile takes itself out of its neighbours' links and returns those it was
        // linked to, so mj is free again.
        Assert.Equal([mj], right.disposeInclusionDep());
        Assert.False(mj.isFixed());
        Link(mj, top, DIR.TOP);
        Assert.True(mj.isFixed());
        Link(top, Make(4, 2, 4), DIR.TOP);
        Assert.Equal(2, mj.getMaxDepth());
    }

    [Fact]
    public void A_high_tower_is_measured_at_once()
    {
        // Four tiles a layer, each below all four of the next: ways upwards without number.
        var layers = Enumerable.Range(0, 30).Select(layer => Enumerable.Range(0, 4).Select(i => Make(i, layer, 0)).ToArray()).ToArray();
        // Only upward links are set, as the depth needs no others. There are 4 to the power of 29
        // ways from the bottom to the top, so the measuring must not follow each one separately.
        foreach (var (lower, upper) in layers.Zip(layers.Skip(1)))
            foreach (var mj in lower)
                mj.inclusions[DIR.TOP].AddRange(upper);
        Assert.Equal(29, layers[0][0].getMaxDepth());
    }

    [Fact]
    public void A_face_down_tile_turns_once_for_each_side()
    {
        var plain = Make(0, 0, 0);
        Assert.False(plain.tryPlayFlopAnim(true));

        var mj = generator.InstantiateMJ2D(Boards.Plain, generateFix: false, flopBackForver: true);
        Assert.True(mj.isBack);
        // A turn to the side already shown is refused, so a repeated call doesn't start the
        // animation again.
        Assert.False(mj.tryPlayFlopAnim(true));
        Assert.True(mj.tryPlayFlopAnim(false));
        Host.Run(0.3f);
        Assert.Equal(UnitGenerator.DefaultScale, mj.Node.Scale);
        Assert.False(mj.isBack);

        // The tile is still turning face down when it stops being a face-down one. That turn must
        // not have the last word.
        mj.playFlopAnim(true);
        mj.setFlopBackForver(false, skipFlop: false); // a shuffle has made it another tile
        Host.Run(0.3f);
        Assert.False(mj.isBack);
    }

    [Fact]
    public void Movements_end_where_they_began_however_often_they_are_started()
    {
        var mj = Make(0, 0, 0);
        for (var i = 0; i < 5; i++)
        {
            mj.playMahjongSelectAnim();
            mj.playMahjongFixAnim();
            mj.playTipsShakeScaleAnim();
            Host.Run(0.05f);
        }
        // Each of the three movements replaces its own earlier run, so five rounds leave three
        // tweens and not fifteen.
        Assert.Equal(3, Tweens.Count);
        // The shake of the tip is stopped by hand, while the other two end by themselves within
        // the half second. Scale and rotation must return to their resting values, not to those
        // found at a restart.
        mj.stopTipShakeScaleAnim();
        Host.Run(0.5f);
        Assert.Equal((UnitGenerator.DefaultScale, 0), (mj.Node.Scale, mj.Node.Rotation));
        Assert.Equal(0, Tweens.Count);
    }

    [Theory]
    [InlineData(MahjongUnit2D.TileSetId.Classic)]
    [InlineData(MahjongUnit2D.TileSetId.Pet)]
    public void Every_packaged_tile_set_has_all_faces(MahjongUnit2D.TileSetId set)
    {
        Assert.True(MahjongUnit2D.SelectTile(set));
        GameConfig.COLOR[] others = [GameConfig.COLOR.ITEM, GameConfig.COLOR.RUNE, GameConfig.COLOR.DESSERT, GameConfig.COLOR.ROCK,
            GameConfig.COLOR.ITEM_REPLACE_DESSERT, GameConfig.COLOR.BUBBLE, GameConfig.COLOR.BOSS, GameConfig.COLOR.MAGIC];
        // Walks through the common faces and those of the special colours, so a picture missing
        // from a set fails here by its id.
        foreach (var id in GameConfig.AllCommonMJIDs.Concat(others.SelectMany(colour => GameConfig.getAllIDsByColor(colour))))
        {
            Assert.NotNull(MahjongImage.getSpriteById(id));
            Assert.NotNull(MahjongImage.getBGSpriteById(id));
        }
        Assert.NotNull(MahjongImage.getBackSprite());
        Assert.NotNull(MahjongImage.getMaskSprite());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_set_that_is_not_there_leaves_the_classic_one()
    {
        Assert.True(MahjongImage.isTileExist((int)MahjongUnit2D.TileSetId.Pet));
        Assert.False(MahjongImage.isTileExist((int)MahjongUnit2D.TileSetId.Sea));
        Assert.StartsWith("""{"names":["dynamic-tileset-magic","dynamic-tileset-fruit",""", MahjongImage.GetAllDynamicTileSetABNamesJson());
        // Choosing a set that is missing returns false and leaves the current one in use, so tiles
        // still have pictures.
        Assert.False(MahjongImage.SelectTile(MahjongUnit2D.TileSetId.Sea));
        Assert.Equal(MahjongUnit2D.TileSetId.Classic, MahjongImage.CurrentTileInfo!.ID);
    }

    /// <summary>
    /// With isUpdateSpace the node is also moved to the place of its cell, which the test of
    /// positions relies on.
    /// </summary>
    private MahjongUnit2D Make(int x, int layer, int z)
    {
        var mj = generator.InstantiateMJ2D(Boards.Plain);
        mj.init(new Int3(x, layer, z), Boards.Plain, isUpdateSpace: true);
        return mj;
    }

    /// <summary>
    /// Links are kept on both tiles, the second in the reverse direction, because removing one tile
    /// has to find the others that refer to it.
    /// </summary>
    private static void Link(MahjongUnit2D mj, MahjongUnit2D other, DIR dir)
    {
        mj.addInclusionDep(other, dir);
        other.addInclusionDep(mj, MahjongLayoutTools.GetReverseDir(dir));
    }
}
