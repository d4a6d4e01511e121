/*
 * Checks what a tap does: choose a tile, let it go, take a pair or shake a blocked tile. Most
 * tests tap through the host, which needs the tile to be hit on the screen; some call Board.Click
 * or touchMJUnit directly, to set exactly what was pressed.
 */
namespace LanternTiles.Tests;

public class TapTests : PlayTest
{
    /// <summary>
    /// In "0 3 1 4" the pair 0 and 3 goes, which frees 1; then 4 has another face and takes over
    /// the choice. So 4 is chosen and 1 2 4 5 are left.
    /// </summary>
    [Theory]
    [InlineData("0", "0", "0 1 2 3 4 5")]
    [InlineData("0 0", "", "0 1 2 3 4 5")]
    [InlineData("0 0 0", "0", "0 1 2 3 4 5")]
    [InlineData("0 1", "0", "0 1 2 3 4 5")] // blocked: nothing changes
    [InlineData("0 4", "4", "0 1 2 3 4 5")] // another face takes the place of the first
    [InlineData("0 4 5", "", "0 1 2 3")]
    [InlineData("0 3 1 4", "4", "1 2 4 5")]
    [InlineData("0 3 1 2 4 5", "", "")]
    public void A_tap_chooses_a_tile_or_takes_a_pair(string taps, string chosen, string left)
    {
        Open(FourInARow + ", 2 0 8 21, 4 0 8 21");
        TapTiles(Util.parseInts(taps, ' '));

        Assert.Equal(chosen, NumbersOf(Board.selectedMJ is { } selected ? [selected] : []));
        Assert.Equal(left, NumbersOf(Board.mjList));
        Assert.Equal(left == "", Board.isGameWin);
        // Taken tiles leave the list at once but their nodes later, so the two counts agree only
        // after the animations.
        Host.Run(3);
        Assert.Equal(Board.mjList.Count, Board.mjScaleRoot.AllBelow<MahjongUnit2D>().Count());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_tile_that_was_taken_while_the_player_held_it_down_is_not_chosen()
    {
        Open(FourInARow);
        TapTiles(0, 3);
        // Tile 0 is gone already, so the event is made by hand with its old node.
        Board.Click(new PointerEvent { Pressed = Tile(0).Node });
        Assert.Null(Board.selectedMJ);
    }

    [Fact]
    public void A_chosen_tile_that_bounces_hides_nothing_of_what_lies_higher()
    {
        Open("5 0 3 12, 7 0 3 11, 7 1 3 11, 7 2 3 12");
        TapTiles(0);
        // Short enough that the second tap falls into the bounce of tile 0.
        Host.Run(0.05f);
        TapTiles(3); // would fail if that were covered
        Assert.Equal("1 2", NumbersOf(Board.mjList));
    }

    [Fact]
    public void A_tap_reaches_the_tile_under_what_rides_it()
    {
        Open("2 0 2 11, 8 0 2 11, 2 0 2 6913");
        var key = Board.mjKeys.Values.Single();
        // The press lands on an image deep inside the key, and the board has to find the tile
        // below it.
        var pressed = key.Node.AllBelow<Image>().Last().Node;
        Board.Click(new PointerEvent { Pressed = pressed });
        Assert.Equal(Tile(0), Board.selectedMJ);
    }

    [Theory]
    [InlineData(FourInARow, 1, "0 1 2")]
    [InlineData("2 0 2 11, 3 1 2 11, 8 0 2 12", 0, "0 1")]
    [InlineData("2 0 2 11, 4 0 2 11, 2 0 2 3586", 0, "0")] // nothing but its armour holds it
    [InlineData("2 0 2 11, 4 0 2 11, 9 0 2 12, 2 0 2 7169, 9 0 2 6913, 4 0 2 6914", 0, "0 2")] // its lock, which has one key
    [InlineData("2 0 2 3329, 4 0 2 11, 8 0 2 11", 0, "")]
    public void A_blocked_tile_shakes_with_all_that_holds_it(string board, int tapped, string shaken)
    {
        Open(board);
        Board.touchMJUnit(Tile(tapped));
        Assert.Equal(shaken, NumbersOf(Board.dictRealBodyAnim.Keys));

        // At 0.2 seconds the tiles are tilted; by 0.5 the shake must be over and have left them
        // upright.
        Host.Run(0.2f);
        Assert.All(Board.dictRealBodyAnim.Keys, unit => Assert.NotEqual(0, unit.Node.Rotation));
        Host.Run(0.3f);
        Assert.Empty(Board.dictRealBodyAnim);
        Assert.All(Board.mjList, mj => Assert.Equal(0, mj.Node.Rotation));
    }
}
