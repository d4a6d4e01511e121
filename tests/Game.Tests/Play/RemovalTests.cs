/*
 * Checks what the removal or move of tiles does to a board: turns, score, rocks, bubbles, and
 * whether the level is stuck. Each test opens a board from text and names tiles by their number
 * there. Most then tap pairs or call the board directly. The rules change at once while nodes
 * still animate, so tests look at the lists first and at the nodes after Host.Run.
 */
using static LanternTiles.GameScene2D;

namespace LanternTiles.Tests;

public class RemovalTests : PlayTest
{
    [Fact]
    public void Each_match_is_a_turn_and_brings_more_points_than_the_one_before()
    {
        Open(FourInARow + ", 2 0 8 21, 4 0 8 21");
        TapTiles(0, 3);
        // The first match brings 10 points and the second 20, which makes 30 in all.
        Assert.Equal((1, 10, 2), (Board.layout.ProgressStep, Board.score.getScore(), Board.comboObject.getComboNum()));
        TapTiles(1, 2);
        Assert.Equal((2, 30, 3), (Board.layout.ProgressStep, Board.score.getScore(), Board.comboObject.getComboNum()));

        // A removal by skill takes tiles but is no turn: the step stays 2, while the count of
        // removed tiles goes from 4 to 6.
        Board.handleDispelExt(Tile(4), Tile(5), 0, false, DisposeAnimType.SKILL, null);
        Assert.Equal(2, Board.layout.ProgressStep);
        Assert.Equal(6, Board.takenUnits.Settlement.removeNormalTilesNum);
    }

    [Fact]
    public void A_pair_that_turns_over_first_shows_no_old_numbers()
    {
        Open(FourInARow + ", 2 0 8 21, 4 0 8 21");
        Tile(0).setFlopBackForver(true, skipFlop: false);
        // Tile 0 has to turn over first, so the display of the first pair can come after that of
        // the second. It must not put back older numbers.
        TapTiles(3, 0, 1, 2);
        Host.Run(0.5f);
        Assert.Equal(("x3", "x2"), (Board.comboObject.text.Value, Board.goTargetIcon.Get<GameTargetIcon>()!.textTarget.Value));
    }

    [Fact]
    public void Rocks_break_when_nothing_else_touches_them()
    {
        // The two rocks lie between the pair of 11; the pair of 12 stands apart, so the level goes
        // on after them.
        Open("2 0 2 11, 4 0 2 3329, 6 0 2 3329, 8 0 2 11, 2 0 8 12, 4 0 8 12");
        var rock = Tile(1);
        TapTiles(0, 3);
        Assert.Equal("4 5", NumbersOf(Board.mjList));
        Assert.Equal(2, Board.takenUnits.Settlement.disposeRock);
        Assert.True(rock.Node.IsActive);
        Host.Run(1);
        Assert.False(rock.Node.IsActive);
        Host.Run(2);
        Assert.False(rock.Exists());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_tile_taken_from_under_others_leaves_a_bubble_that_holds_them_up()
    {
        // Tile 0 lies under tile 1, and the icing covers tile 6 beside it. Taking tile 0 alone
        // would leave tile 1 in the air and the icing without a neighbour.
        Open($"2 0 2 11, 2 1 2 12, 8 0 2 11, 8 1 2 12, 12 0 2 13, 16 0 2 13, 4 0 2 14, 4 0 8 14, 4 0 2 {(int)GameConfig.ICING.IcingHalf}");
        Board.handleDispelOneExt(Tile(0), 0, false, DisposeAnimType.SKILL, null);
        Assert.True(Board.mjIcings.Values.Single().HasDep); // its neighbour is the bubble now
        var (place, bubble) = Assert.Single(Board.mjBubbles);
        Assert.Equal((Tile(0).Pos, true), (place, bubble.isFixed()));
        // A lower index is drawn earlier, so the bubble stays behind the tile it carries.
        Assert.True(bubble.Node.Index < Tile(1).Node.Index);

        // Tile 1 was all that the bubble held up, so its place becomes empty at once, though the
        // node needs time to vanish.
        TapTiles(1, 3);
        Assert.Empty(Board.mjBubbles);
        Assert.False(Board.layout.IsTileExist(place));
        Host.Run(3);
        Assert.False(bubble.Exists());
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_removal_can_be_kept_from_losing_the_level(bool skipRevive, bool isLost)
    {
        // Once the pair of 11 is gone, 12 and 13 can't match, so only skipRevive keeps the level
        // from being lost.
        Open("2 0 2 11, 4 0 2 11, 8 0 2 12, 12 0 2 13");
        Assert.True(Board.handleDispelExt(Tile(0), Tile(1), 0, skipRevive, DisposeAnimType.NORMAL, null));
        Assert.Equal((isLost, false), (Board.isGameOver, Board.isGameWin));
    }

    /// <summary>
    /// The two checks differ: 11 and 12 without partners need a revive but are not reported as no
    /// way, while a free-standing pair under locks is both.
    /// </summary>
    [Theory]
    [InlineData("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 13", false, false)]
    [InlineData("2 0 2 11, 6 0 2 12", false, true)]
    [InlineData("2 0 2 11, 6 0 2 12, 10 0 2 73", false, false)] // an item can still be taken
    [InlineData("2 0 2 11, 6 0 2 11, 2 0 2 7169, 6 0 2 7170", true, true)] // locks without keys
    public void The_board_knows_when_it_is_stuck(string board, bool isNoWay, bool isRevive)
    {
        Open(board);
        Assert.Equal((isNoWay, isRevive), (Board.checkNoWay(), Board.checkRevive()));
    }

    [Theory]
    [InlineData("0 3", false)]
    [InlineData("1 2", true)]
    [InlineData("0 4", true)]
    [InlineData("0 1 2 3 4 5", false)] // nothing is left that could match
    public void The_board_can_look_ahead(string taken, bool isStuck)
    {
        Open("2 0 2 11, 4 0 2 12, 6 0 2 12, 8 0 2 11, 8 1 2 13, 2 1 2 14");
        var before = Board.layout.Tiles.ToArray();
        // The place at 50 holds no tile and must do no harm. Taking "0 4" leaves 12 at x = 4 free,
        // but its partner at x = 6 is still held between x = 4 and x = 8, so nothing matches.
        Assert.Equal(isStuck, Board.isNextNomatch([.. Util.parseInts(taken, ' ').Select(number => Tile(number).Pos), new Int3(50, 0, 50)]));
        Assert.Equal(before, Board.layout.Tiles);
    }

    [Fact]
    public void Tiles_that_move_free_what_they_held_in()
    {
        Open("2 0 2 11, 4 0 2 12, 6 0 2 11, 10 0 2 12, 10 0 8 13, 14 0 8 13");
        Assert.True(Tile(1).isFixed());
        var move = new MoveParam();
        move.Units.Add(new(Tile(2), Tile(2).Pos, new Int3(6, 1, 8)));
        // The target is occupied, so this move is dropped and tile 4 ends where it began, at x =
        // 10.
        move.Units.Add(new(Tile(4), Tile(4).Pos, Tile(5).Pos)); // taken
        Assert.False(Board.handleMoveMJ(move));
        // Tile 1 is free before any time passes: the rules don't wait for the glide.
        Assert.False(Tile(1).isFixed());

        Host.Run(1.1f);
        Assert.Equal(MahjongUnit2D.getPos(new Int3(6, 1, 8)), Tile(2).Node.Position);
        Assert.Equal(MahjongUnit2D.getPos(new Int3(10, 0, 8)), Tile(4).Node.Position);
        // Tile 2 is now the only one on layer 1, so it has to be drawn after the others.
        Assert.Equal(Board.mjList.OrderBy(mj => getUnitOrder(mj.Node)).Last(), Tile(2));
        Assert.Equal(Tile(2).Node, Board.mjLayer.Children[^1]);
        TapTiles(2, 0);
        Assert.Equal("1 3 4 5", NumbersOf(Board.mjList));
        Assert.Empty(Host.Errors);
    }
}
