/*
 * Tests what a boss's tricks do to tiles: choosing them, covering them with ink and turning them
 * over. Both tricks work in two steps, OperateMJ marking the tiles at once and PlayEffect showing
 * the result later. Tile numbers are positions in the board text, counted from 0, and each test
 * opens that board afresh.
 */
namespace LanternTiles.Tests;

public class BossSkillTests : PlayTest
{
    /// <summary>The third is a rock, the fourth has ice, the last lies on the fifth. Each other tile is on the surface.</summary>
    private static readonly string board =
        $"2 0 2 11, 6 0 2 12, 10 0 2 {Boards.Rock}, 14 0 2 13, 2 0 8 11, 6 0 8 12, 10 0 8 13, 2 1 8 14, 14 0 8 14, 2 0 14 15, 6 0 14 15, 14 0 2 {Boards.IcingHalf}";

    /// <summary>
    /// The first number is how many are wanted, and fewer may come: asking for 20 gives 8. Rock 2,
    /// iced tile 3, covered tile 4 and the ice itself, 11, stay out; the third parameter, false,
    /// lets 3 in.
    /// </summary>
    [Theory]
    [InlineData("20", "0 1 5 6 7 8 9 10")]
    [InlineData("20|8", "0 1 5 6 7 8 9 10")]
    [InlineData("20|9", "")]
    [InlineData("20|1|false", "0 1 3 5 6 7 8 9 10")]
    public void Tiles_are_chosen_among_those_on_which_nothing_lies(string param, string chosen)
    {
        Open(board);
        Assert.Equal(chosen, NumbersOf(new GameMechanicsMJSelector(Board, param).SelectMJ() ?? []));
        Assert.Equal(3, new GameMechanicsMJSelector(Board, "3").SelectMJ()!.Distinct().Count());
    }

    [Fact]
    public void Ink_covers_tiles_for_some_turns()
    {
        Open(board);
        var ink = new GameMechanicInkMJ(Board.pbInk, Board.mjScaleRoot, "2");
        Board.attachManagers.Add(ink);
        ink.OperateMJ([Tile(0), Tile(1), Tile(9)]);
        // The mark is set before the blot is visible, so a second trick can't pick the tile in
        // between.
        Assert.True(ink.Filter(Tile(1)));
        Assert.False(Blot(1)!.Node.IsActiveInTree);
        ink.PlayEffect([Tile(0), Tile(1), Tile(9)]);
        Host.Run(1);
        SavePicture("ink");

        // One goes with its tile, one moves, one stays at its place when the board is laid out anew.
        TapTiles(9, 10);
        Assert.Null(Blot(9));
        var move = new GameScene2D.MoveParam();
        move.Units.Add(new(Tile(1), Tile(1).Pos, new Int3(10, 0, 14)));
        Board.handleMoveMJ(move);
        Host.Run(2);
        Assert.NotNull(Blot(1));
        // Tiles 1 and 8 exchange places by hand. The blot belongs to the place, so after the
        // rebuild it must hang on tile 8.
        var place = Tile(1).Pos;
        (Tile(1).Pos, Tile(8).Pos) = (Tile(8).Pos, Tile(1).Pos);
        Board.updateRealBody(false);
        Board.updateAttachs();
        Assert.Null(Blot(1));
        Assert.Equal(place, Blot(8)!.Node.Parent!.Get<MahjongUnit2D>()!.Pos);

        // Its second turn is over: it dries, and serves again.
        var blot = Blot(0)!;
        Board.DoDelayTurn(null, false);
        // The tile is free at once while the blot's node is still drying; it is hidden later, and
        // the next OperateMJ must take that same node instead of making another.
        Assert.Null(Blot(0));
        Assert.True(blot.Node.IsActiveInTree);
        Host.Run(2.1f);
        Board.DoDelayTurn(null, false);
        Assert.False(blot.Node.IsActiveInTree);
        ink.OperateMJ([Tile(5), Tile(6), Tile(7)]);
        Assert.Contains(blot, new[] { Blot(5), Blot(6), Blot(7) });
        ink.PlayEffect([Tile(5)]);
        ink.UnattachAll();
        Assert.Null(Blot(5));
        Assert.Empty(Host.Errors);
    }

    private InkEffect? Blot(int number) => Tile(number).Node.GetBelow<InkEffect>();

    [Fact]
    public void Ink_counts_from_the_first_turn_after_it_was_seen()
    {
        Open(board);
        var blot = Board.pbInk.Make<InkEffect>(Tile(0).Node);
        blot.SetMaxCountDown(1);
        // No time has run since the blot was made, so this turn doesn't count. Otherwise a count
        // of 1 would be over before the player saw any ink.
        blot.UpdateCountDown();
        Host.Run(0.5f);
        Assert.False(blot.IsFinished);
        blot.UpdateCountDown();
        Assert.True(blot.IsFinished);
    }

    [Fact]
    public void Turned_tiles_show_their_backs_for_good()
    {
        Open(board);
        var turn = GameMechanicFlopMJ.Instance;
        turn.OperateMJ([Tile(0)]);
        Assert.Equal((true, false), (turn.Filter(Tile(0)), Tile(0).isBack));
        turn.PlayEffect([Tile(0)]);
        Host.Run(0.5f);
        Assert.True(Tile(0).isBack);

        TapTiles(1);
        // Tile 1 is selected here, so its turning is put off until the tap on tile 6, whose face
        // differs, moves the selection away.
        turn.OperateMJ([Tile(1)]);
        turn.PlayEffect([Tile(1)]);
        Host.Run(0.5f);
        Assert.False(Tile(1).isBack); // the player holds it
        TapTiles(6); // another one
        Host.Run(0.5f);
        Assert.True(Tile(1).isBack);
    }
}
