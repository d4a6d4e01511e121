/*
 * Checks the snow that falls on tiles during a level, and the jewel that waits in it. OpenInSnow
 * starts a level, switches both on and writes their configuration before it opens the board. The
 * tests then take pairs, because flakes come, melt and return by the count of removals and not by
 * time. Carrier looks for the tile with a flake anew at each use, and TakeCarrier and TakeOther
 * build on it.
 */
namespace LanternTiles.Tests;

public class SnowTests : PlayTest
{
    /// <summary>
    /// All tiles lie free and each face occurs twice, so the pairs can go in any order.
    /// </summary>
    private const string SixPairs = "2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 6 13, 6 0 6 13, 10 0 6 14, 14 0 6 14, 2 0 10 15, 6 0 10 15, 10 0 10 16, 14 0 10 16";

    private void OpenInSnow(string board, params ReadOnlySpan<string> showUp) => OpenInSnow(board, MissionMode.Normal, showUp);

    private void OpenInSnow(string board, MissionMode mode, params ReadOnlySpan<string> showUp)
    {
        StartLevel(1);
        var game = Game.getInstance();
        game.couldColletcSnow = game.couldColletcJewel = true;
        game.jewelConfig.init("""{"data": [{"ChallengeTimes": 1, "Quality": 2}, {"ChallengeTimes": 3, "Quality": 4}]}""");
        // Each text of showUp is a range "from|to" in removals: "0|0" brings a flake at the start.
        // No texts give an empty list.
        game.snowConfig.init($$"""{"data": [{"termination": 0.2, "Complexity1": 9, "CD": 2, "SnowStep": 2, "SnowCycle": "3|3", "SnowShowUp": [{{string.Join(", ", showUp.ToArray().Select(text => $"\"{text}\""))}}]}]}""");
        Open(board, (int)mode);
    }

    [Fact]
    public void A_flake_is_caught_with_its_tile_and_falls_again_later()
    {
        OpenInSnow(SixPairs, "0|0");
        Assert.True(Board.hasSnow);
        TakeCarrier();
        Assert.Equal(1, Board.snowNum);
        Assert.Null(Carrier);
        TakeOther();
        Assert.Null(Carrier);
        TakeOther();
        Assert.NotNull(Carrier); // three removals after it fell first
        Host.Run(3);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_flake_that_is_not_caught_melts()
    {
        OpenInSnow(SixPairs, "0|0");
        TakeOther();
        // Kept, since Carrier finds nothing once the flake has left its tile, though its view
        // lives on until it has melted.
        var view = Carrier;
        Assert.NotNull(view);
        TakeOther();
        Assert.Null(Carrier);
        Host.Run(2);
        Assert.False(view.Exists());
        Assert.Equal(0, Board.snowNum);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The bonus brings it, also when the player closes the window before he has seen that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Snow_on_the_tiles_that_are_left_belongs_to_the_win(bool isHammered)
    {
        var creature = (int)GameConfig.COLLECTION.CollectionSmall;
        OpenInSnow($"2 0 2 11, 4 0 2 {creature}, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 8 13, 6 0 8 13, 10 0 8 14, 14 0 8 14", MissionMode.Collect, "0|0", "0|0", "0|0");
        // A creature takes no number: the 11s are tiles 0 and 1, and 4 and 5 are the 13s.
        TapTiles(4, 5);
        if (isHammered)
            Board.hammer.handleHammer(1, skipAnim: true, delLst: [At(2, 0, 2), At(6, 0, 2)]);
        else
            TapTiles(0, 1);
        Assert.True(Board.isGameWin);
        // The result holds all three flakes at the moment of the win, while 12s and 14s still lie
        // there. Once the window is up, the board's own count must agree with it.
        Assert.Equal(3, Game.getInstance().player.gamingInfo.won.result.snowNum);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Equal((3, 3), (Board.snowNum, Game.getInstance().player.gamingInfo.won.result.snowNum));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Snow_whose_range_stands_the_wrong_way_round_locks_no_level()
    {
        OpenInSnow(SixPairs, "2|0");
        // With "2|0" there is no flake after the first removal but one after the second.
        TakeOther();
        Assert.Null(Carrier);
        TakeOther();
        Assert.NotNull(Carrier);
    }

    [Fact]
    public void The_jewel_gets_better_with_each_failure_and_waits_on_the_newest_level_alone()
    {
        OpenInSnow(SixPairs);
        Assert.Equal((true, 2), (Board.hasJewel, Board.JewelQuality));
        Game.getInstance().player.saveProp(Player.PROP_KEY.K_JEWEL_NEW_LEVEL_FAIL_TIMES, 2);
        Open(SixPairs);
        // Two failures make this the third try, which reaches the entry with ChallengeTimes 3. The
        // first try had quality 2.
        Assert.Equal(4, Board.JewelQuality);
        Game.getInstance().player.setMaxMission(0, 5, isForce: true, skipSave: true);
        Open(SixPairs);
        Assert.Equal((false, false), (Board.hasJewel, Board.hasSnow));
    }

    [Fact]
    public void What_is_left_of_a_lost_jewel_stays_on_its_card()
    {
        OpenInSnow(SixPairs);
        Board.failLevel(FailType.NoMath);
        Host.Run(4);
        var jewel = Host.Find("FailView").FindBelow("jewel")!.GetBelow<Puppet>()!;
        Assert.Equal((0f, true), (jewel.Playing()!.Time, jewel.Node.Alpha > 0)); // its movement ends in nothing
        SavePicture("fail-jewel");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_complexity_of_a_row_grows_to_the_middle()
    {
        Open("2 0 2 11, 4 0 2 12, 6 0 2 13, 8 0 2 12, 10 0 2 11, 14 0 2 13");
        var complexity = new Snowfall.Complexity(Board);
        // A tile is 2 wide, so x runs over 2, 4, 6, 8, 10. The value is how many tiles must go
        // before a side is free: none at the ends, two for the middle one.
        Assert.Equal([0, 1, 2, 1, 0], Enumerable.Range(1, 5).Select(x => complexity[new(2 * x, 0, 2)]));
    }

    /// <summary>
    /// The first tile with a flake below its node, or null when no flake lies on a tile.
    /// </summary>
    private SnowUnit2D? Carrier => Board.mjList.Select(mj => mj.Node.GetBelow<SnowUnit2D>()).FirstOrDefault(snow => snow is not null);

    private void TakeCarrier() => Take(Carrier!.Node.GetAbove<MahjongUnit2D>()!);
    /// <summary>
    /// Compares faces and not tiles, as otherwise the partner taken along could be the carrier
    /// itself.
    /// </summary>
    private void TakeOther() => Take(Board.mjList.First(mj => Carrier is null || mj.id != Carrier.Node.GetAbove<MahjongUnit2D>()!.id));

    private void Take(MahjongUnit2D mj)
    {
        var partner = Board.mjList.First(other => other != mj && other.id == mj.id);
        Host.Tap(mj.Node);
        Host.Tap(partner.Node);
    }

    [Fact]
    public void A_game_that_comes_from_elsewhere_brings_its_snow()
    {
        StartMap();
        var game = Game.getInstance();
        Assert.False(game.couldColletcSnow);
        game.player.setMaxMission(1, 10, isForce: true, skipSave: true);
        // Raising the player's level is followed by this event, on which the game works out anew
        // whether snow can be collected.
        game.Tell(EventConfig.LOGIN.RELOAD_DATA);
        Assert.True(game.couldColletcSnow);
    }
}
