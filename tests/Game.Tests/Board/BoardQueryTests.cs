/*
 * Checks what the board answers about pairs, free tiles and tiles on top, and which tiles the
 * boosters take. Lay fills a board object directly from a few coordinates, with no level opened,
 * and the tests compare the answers with entries of mjList by index, so the order in which tiles
 * are listed matters.
 */
namespace LanternTiles.Tests;

public class BoardQueryTests : GameTest
{
    private const int A = 11, B = 21, C = 31;

    private readonly GameScene2D board = new() { unitGenerator = new() { mjPb2D = Assets.Load<Template>("board/tile")! } };

    [Fact]
    public void Tiles_are_paired_in_the_order_of_the_board()
    {
        Lay((0, 0, 0, A), (4, 0, 0, B), (8, 0, 0, A), (12, 0, 0, B), (16, 0, 0, A));
        var mjs = board.mjList;

        // Tiles 0, 2 and 4 are A, 1 and 3 are B: the first A takes the next A, then B pairs with
        // B, and tile 4 is left over. Without tile 0 the B pair comes first.
        Assert.Equal([mjs[0], mjs[2], mjs[1], mjs[3]], board.getAllPairMJ());
        Assert.Equal([mjs[1], mjs[3], mjs[2], mjs[4]], board.getAllPairMJ([mjs[0]]));
        Assert.Equal([mjs[0], mjs[2], mjs[4]], board.getFreeCoupleMJ(-1, -1)[0]);
        Assert.Equal([mjs[0], mjs[2]], board.getFreeCoupleMJ(-1, 1)[0]);
        Assert.Equal([mjs[2]], board.getPairMJsExcept(mjs[0], count: 1));
        Assert.Null(board.getPairMJExcept(mjs[1], [mjs[3]]));
    }

    [Fact]
    public void What_lies_on_top_is_known()
    {
        Lay((0, 0, 0, A), (0, 1, 0, B), (0, 2, 0, C), (4, 0, 0, A), (6, 0, 0, B), (8, 0, 0, C));
        var mjs = board.mjList;

        Assert.Equal([mjs[2], mjs[3], mjs[4], mjs[5]], board.getSurfaceMjExcept(null));
        // Tile 4 at x 6 touches its neighbours at x 4 and x 8, so it is on the surface but not
        // free.
        Assert.Equal([mjs[2], mjs[3], mjs[5]], board.getFreeMjExcept());
        Assert.True(board.hasNotFreeOutsideMJ());
        Assert.Equal([new(0, 1, 0)], TopOf(isRecursion: false));
        Assert.Equal([new(0, 1, 0), new(0, 2, 0)], TopOf(isRecursion: true));

        HashSet<Int3> TopOf(bool isRecursion)
        {
            HashSet<Int3>? found = null;
            board.getTopPoss(ref found, [new(0, 0, 0)], isRecursion);
            return found!;
        }
    }

    [Fact]
    public void Boosters_rather_take_pairs_from_the_top()
    {
        Lay((0, 0, 0, A), (0, 1, 0, B), (4, 0, 0, B), (4, 1, 0, A), (8, 0, 0, A), (12, 0, 0, B));
        var mjs = board.mjList;
        // The A at 0 and the B at 2 are buried, so both pairs come from the four uncovered tiles.
        Assert.Equal([mjs[1], mjs[5], mjs[3], mjs[4]], board.charms.getSurfacePairMJ(board.mjList, 2));
        Assert.Null(board.charms.getSurfacePairMJ(board.mjList, 0));
    }

    [Theory]
    [InlineData("0 0 11, 4 0 11, 8 0 21, 12 0 21, 16 0 31", "0 1")] // two free pairs: one may go
    [InlineData("0 0 11, 4 0 11, 8 0 21, 8 8 21, 6 8 31, 10 8 32", "2 3")] // one: it stays
    [InlineData("0 0 11, 4 0 11, 8 0 3329", "2")] // it stays, a rock goes
    [InlineData("0 0 11, 4 0 11", "0 1")] // nothing else is left
    public void The_hammer_leaves_the_player_a_pair(string tiles, string struck)
    {
        // Each tile is given as x, z and id on layer 0. In the second row the tile at 8 8 is shut
        // in between 6 8 and 10 8, so the two 11s are the only free pair.
        Lay([.. tiles.Split(", ").Select(tile => Util.parseInts(tile, ' ')).Select(tile => (tile[0], 0, tile[1], tile[2]))]);
        Assert.Equal(Util.parseInts(struck, ' '), board.hammer.getHammerMJ(1)!.Select(mj => board.mjList.IndexOf(mj)));
    }

    private void Lay(params (int x, int y, int z, int id)[] tiles)
    {
        var layout = Boards.Of([.. tiles.Select(tile => Boards.At(tile.x, tile.y, tile.z, tile.id))]);
        board.layoutInfo.layout = layout;
        foreach (var tile in layout.Tiles.Values)
        {
            var mj = board.InstantiateMJ2D(tile.value);
            mj.init(tile.pos, tile.value, isUpdateSpace: false);
            mj.layout = layout;
            board.layoutInfo.Add(mj);
        }
    }
}
