/*
 * Checks the boosters of a level: hint, hammer, shuffle and clock, from their buttons down to the
 * calls on Board. Most of their work is spread over frames, so the tests start a booster, let Host
 * run until isInHammer, isInShuffle or isTouchLock is false, and then compare the tiles left. Some
 * act in between, because taps, charms, ghosts or a second hammer may change the board while a
 * booster is at work. Others check the price and the stock of an item, which must stay untouched
 * when it has no effect.
 */
using static LanternTiles.Player;

namespace LanternTiles.Tests;

public class BoosterTests : PlayTest
{
    [Fact]
    public void Buttons_of_the_boosters_use_them()
    {
        StartLevel(20);
        WaitForPlay();
        var tiles = Board.mjList.Count;

        Host.Tap("btnHelp");
        Assert.True(Board.lstHelp.Count >= 2 && Board.lstHelp.TrueForAll(mj => !mj.isFixed()));
        Assert.Equal(2, Board.helpNum);

        Host.Tap("btnHammer");
        // This tap must be dropped and not kept for later, or a shuffle would be running by the
        // next check.
        Host.Tap("btnShuffle"); // not while the hammer is at work
        Assert.False(Board.isInShuffle);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        // The hammer takes five pairs.
        Assert.Equal(tiles - 10, Board.mjList.Count);
        // Pairs that the hammer takes do not use up the hint.
        Assert.Equal(2, Board.helpNum);

        Host.Tap("btnShuffle");
        Assert.True(Board.isInShuffle);
        Host.WaitFor(() => !Board.isInShuffle);
        Assert.Equal(tiles - 10, Board.mjList.Count);
        Assert.Empty(Host.Errors);
    }

    /// <summary>Between two blows other things happen on the board.</summary>
    [Fact]
    public void A_tile_that_is_to_be_struck_takes_the_partner_that_it_has_by_then()
    {
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 6 12, 6 0 6 12, 10 0 6 13, 14 0 6 13");
        // Three pairs are asked for. The faces change while the blows are still to come: 2 no
        // longer matches 3 but does match 4, and 3 now matches 5.
        Board.HandleMultiDisposel([Tile(0), Tile(1), Tile(2), Tile(3), Tile(6), Tile(7)], 3, true, GameScene2D.DisposeAnimType.SKILL, null);
        Board.SetMJID(Tile(3), 14, ignoreSprite: false);
        Board.SetMJID(Tile(5), 14, ignoreSprite: false);
        Host.WaitFor(() => !Board.isTouchLock());
        // 0 with 1, 2 with 4 and 3 with 5 make up the three pairs, so the 13s are spared although
        // they were on the list.
        Assert.Equal("6 7", NumbersOf(Board.mjList));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shuffle_moves_faces_between_the_places(bool isNew)
    {
        Open("2 0 2 11, 4 0 2 12, 6 0 2 13, 8 0 2 14, 2 0 4 11, 4 0 4 12, 6 0 4 13, 8 0 4 14, 3 1 3 15, 5 1 3 15");
        Board.isNewShuffle = isNew;
        var (faces, places) = (Board.mjList.Select(mj => mj.id).Order().ToList(), Board.mjList.Select(mj => mj.Pos).ToHashSet());
        Board.handleUserItem(PROP_KEY.K_ITEM_SHUFFLE, default);
        Host.Run(1.1f);
        // Touch stays locked while the tiles are on their way, as a tap would meet a tile between
        // two places.
        Assert.True(Board.isTouchLock());
        Host.WaitFor(() => !Board.isInShuffle);

        Assert.Equal(faces, Board.mjList.Select(mj => mj.id).Order());
        Assert.Equal(places, Board.mjList.Select(mj => mj.Pos).ToHashSet());
        // Each node must be back exactly where its position belongs, whatever way the animation
        // took.
        Assert.All(Board.mjList.Select(mj => mj.Node.Position - MahjongUnit2D.getPos(mj.Pos)), off => Assert.True(off.Length() < 0.01f, $"{off}"));
        // A face is held twice, in the unit and in the layout under its position, and the two must
        // agree after the shuffle.
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.False(Board.isTouchLock());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_shuffle_always_changes_something()
    {
        // Repeated, because a shuffle that may leave everything as it was could still pass once by
        // luck.
        for (var i = 0; i < 5; i++)
        {
            Open(FourInARow);
            Board.handleUserItem(PROP_KEY.K_ITEM_SHUFFLE, default);
            Host.WaitFor(() => !Board.isInShuffle);
            // In a row only the two ends are free, so they must be equal for a match: two 11s and
            // two 12s allow just two such orders.
            Assert.Equal([12, 11, 11, 12], Board.mjList.OrderBy(mj => mj.Pos.x).Select(mj => mj.id)); // the only other order
        }
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(PROP_KEY.K_ITEM_SHUFFLE, "btnShuffle", "2 0 2 11, 6 0 2 11", "toast_noShuffle")]
    [InlineData(PROP_KEY.K_ITEM_HAMMER, "btnHammer", "2 0 2 73", "toast_noHammer")]
    [InlineData(PROP_KEY.K_ITEM_TIMER, "btnTimer", FourInARow, "toast_noClock")]
    public void What_would_have_no_effect_costs_nothing(PROP_KEY item, string button, string tiles, string reason)
    {
        StartLevel(41);
        Unlock(item);
        // Each board makes its item useless: two equal tiles have no other order, a lone item tile
        // has no pair to strike, and a level without limitTime has no clock.
        Open(tiles);
        Game.getInstance().player.setItemNum(item, 1, "TEST");
        Host.Tap(button);
        Assert.Equal(LanguageMgr.getInstance().GetText(reason), Scenes.Root.GetBelow<Toast>()?.goText.Value);
        // The one in stock must still be there, as the refusal comes before payment.
        Assert.Equal(1, Game.getInstance().player.getItemNum(item));
        Assert.False(Board.isTouchLock());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void What_has_expired_a_moment_ago_is_not_paid_for_unasked()
    {
        StartLevel(41);
        WaitForPlay();
        var player = Game.getInstance().player;
        player.setItemNum(PROP_KEY.K_ITEM_HAMMER, 0, "TEST");
        player.setItemNum(PROP_KEY.K_COIN, 1000, "TEST");
        player.addItemNum(PROP_KEY.K_TIME_HAMMER, 1, "TEST");
        // The button is drawn while the timed hammer is still valid. The clock jumps a day only
        // after that, so what the button shows is out of date when it is tapped.
        Board.btnHammer.updateItem();
        (SecretDoor.isTimeTest, SecretDoor.timeTestDelta) = (true, Util.SECONDS_PER_DAY);
        Host.Tap("btnHammer");
        // The first tap only brings the button up to date: no hammer, no coin spent, but the price
        // is now in view.
        Assert.Equal((false, 1000, true), (Board.hammer.isInHammer, player.getCoin(), Board.btnHammer.coinFrame.Node.IsActive));
        Host.Tap("btnHammer"); // now he knows the price
        Assert.True(Board.hammer.isInHammer && player.getCoin() < 1000);
    }

    [Fact]
    public void A_hint_counts_the_pairs_that_are_taken_and_follows_the_board()
    {
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 18 0 2 13, 22 0 2 13");
        Board.handleUserItem(PROP_KEY.K_LEVEL_ITEM_TIPS, default); // a variant of the booster
        Assert.Equal([11, 11], Hinted());
        Tap(2, 0, 2);
        Tap(6, 0, 2);
        // One pair taken lowers the count from 2 to 1, and lstHelp already holds the next pair.
        Assert.Equal((1, 2), (Board.helpNum, Board.lstHelp.Count));
        // The 12s would be the first group, but the hint goes on to the 13s.
        Assert.Equal([13, 13], Hinted()); // the second group of those left
        Tap(18, 0, 2);
        Tap(22, 0, 2);
        Assert.Equal(0, Board.helpNum);
        Assert.DoesNotContain(Board.listHelpFrame, frame => frame.Node.IsActive);

        static IEnumerable<int> Hinted() => Board.lstHelp.Select(mj => mj.id);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData(", 2 0 8 13, 8 0 8 13", false)] // the button of a booster pulses
    public void Who_hesitates_is_shown_item_tiles_when_no_pair_is_left(string others, bool isShown)
    {
        // On the two stacks a 12 and an 11 lie on top, each with its partner under the other, so
        // no pair is free. The added 13s are a free pair.
        Open($"2 0 2 {(int)GameConfig.ITEM_TABLET.WAND}, 8 0 2 11, 8 1 2 12, 12 0 2 12, 12 1 2 11{others}");
        Game.getInstance().player.setMaxMission(0, 9, isForce: true, skipSave: true);
        Board.resetTipsData();
        // Half a second more than the wait after which the first help is due.
        Host.Run(GameScene2D.firstOperateTime + 0.5f);
        Assert.Equal(isShown ? "0" : "", NumbersOf(Board.lstHelp));
    }

    [Fact]
    public void Hinted_tiles_stay_over_their_neighbours_while_the_player_tries_others()
    {
        Open("2 0 2 11, 4 0 2 14, 10 0 2 11, 12 0 2 14, 2 0 8 13, 8 0 8 15");
        Board.handleHelpExt();
        var hinted = Board.lstHelp[0];
        AssertOnTop();
        // Picks a 13, then a 15 that does not match it, then the 15 again: selecting and dropping
        // tiles changes their order among the nodes.
        TapTiles(4, 5, 5);
        AssertOnTop();
        Board.hideHelpFrame();
        var orders = Board.mjLayer.Children.Select(GameScene2D.getUnitOrder);
        // When the hint ends, the nodes must stand in the order of getUnitOrder again, with
        // nothing left in front.
        Assert.Equal(orders.Order(), orders);

        void AssertOnTop() => Assert.All(Board.mjList.FindAll(mj => !Board.lstHelp.Contains(mj)), mj => Assert.True(mj.Node.Index < hinted.Node.Index));
    }

    [Fact]
    public void A_shuffle_that_finds_no_order_lays_the_tiles_out_flat()
    {
        Open("2 0 2 11, 2 1 2 12, 2 2 2 11, 2 3 2 12");
        // No attempts are allowed, so the shuffle goes straight to its last resort.
        Board.layout.MaxShuffleTimes = 0;
        Board.handleUserItem(PROP_KEY.K_ITEM_SHUFFLE, default);
        Host.WaitFor(() => !Board.isInShuffle);
        // The tower has become one layer with every tile free, so both pairs can be taken.
        Assert.Equal(4, Board.mjList.Count(mj => mj.Pos.y == 0 && !mj.isFixed()));
        Host.Tap(Board.mjList.First(mj => mj.id == 11).Node);
        Host.Tap(Board.mjList.Last(mj => mj.id == 11).Node);
        Assert.Equal(2, Board.mjList.Count);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_shuffle_that_leaves_no_match_ends_in_the_offer_to_go_on()
    {
        // Only the upper one is ever free, and no exchange of equal faces can change that.
        Open("2 0 2 11, 2 1 2 11"); // a pair that lies on itself
        Board.handleUserItem(PROP_KEY.K_ITEM_SHUFFLE, default);
        Host.WaitFor(() => !Board.isInShuffle);
        Assert.True(Board.isGameOver && !Board.isGameWin);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Tiles_that_a_charm_takes_during_a_shuffle_are_not_shuffled()
    {
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 6 13, 6 0 6 13");
        Board.handleShuffle(false, null);
        Host.Run(0.5f);
        // The pair goes in the middle of the shuffle, half a second after its start.
        Board.handleDispelExt(Tile(0), Tile(1), 0, false, GameScene2D.DisposeAnimType.SKILL, null);
        Host.WaitFor(() => !Board.isTouchLock());
        // No 11 may come back: the faces laid down are those of the tiles still there.
        Assert.Equal([12, 12, 13, 13], Board.layout.Tiles.Values.Select(tile => tile.value).Order());
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Winning_with_the_hammer_shows_the_win_and_calls_nobody_back()
    {
        Open(FourInARow);
        var isCalled = false;
        // Five pairs are asked for but there are only two, so the hammer has to stop at the empty
        // board.
        Board.hammer.handleHammer(5, false, false, null, GameScene2D.DisposeAnimType.HAMMER, () => isCalled = true);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        Host.Run(3);
        Assert.True(Board.isGameOver && Board.isGameWin);
        Assert.Empty(Board.mjList);
        // The callback is for a level that goes on; after a win it must stay silent.
        Assert.False(isCalled);
    }

    /// <summary>A ghost swaps the last two tiles on the right: then the outer ones match.</summary>
    [Fact]
    public void The_turn_after_a_hammer_can_bring_the_match_that_is_missing()
    {
        // The ghost takes no number: the row holds tiles 0, 1 and 2 with the faces 11, 11, 12, the
        // 21s are 3 and 4, and the runes 5 and 6.
        Open($"2 0 2 11, 4 0 2 {(int)GameConfig.GHOST.GhostSmall}, 6 0 2 11, 8 0 2 12, 2 0 8 21, 6 0 8 21, 2 0 14 {Boards.Rune1}, 6 0 14 {Boards.Rune1}");
        Board.mjGhosts.Values.Single().stateTurns[(int)AimingUnit2D.State.Charge] = 1;
        TapTiles(3, 4); // it aims
        // After this no pair is free until the ghost acts, as 11 and 12 are at the ends. The turn
        // that follows the hammer swaps the last two to 12, 11.
        Board.hammer.handleHammer(1, skipAnim: true, delLst: [Tile(5), Tile(6)]);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        Assert.Equal("0 2", NumbersOf(Board.getFreePairMJ()));
        // The check for a board without matches must come after the ghost's turn, or the level
        // would be lost here.
        Assert.False(Board.isGameOver);
    }

    [Fact]
    public void A_hammer_called_for_by_a_hammer_waits_for_it()
    {
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 18 0 2 13, 22 0 2 13, 2 0 8 14, 6 0 8 14");
        List<string> called = [];
        Board.hammer.handleHammer(1, true, true, [At(2, 0, 2), At(6, 0, 2)], GameScene2D.DisposeAnimType.SKILL, () => called.Add("first"));
        Board.hammer.handleHammer(2, true, true, [At(10, 0, 2), At(14, 0, 2), At(18, 0, 2), At(22, 0, 2)], GameScene2D.DisposeAnimType.SKILL, () => called.Add("second"));
        // Of eight tiles only the first call's two are gone; the second call waits with its four.
        Assert.Equal(6, Board.mjList.Count);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        Assert.Equal([14, 14], Board.mjList.Select(mj => mj.id));
        // Both callbacks run, once each and in the order of the calls.
        Assert.Equal(["first", "second"], called);
        Assert.False(Board.isTouchLock());
    }

    [Fact]
    public void The_end_of_a_hammer_starts_no_clock_that_somebody_else_has_stopped()
    {
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 18 0 2 13, 22 0 2 13", limitTime: 60);
        Board.tryFirstOp(); // which starts the clock
        Board.StopClocks("test");
        Board.hammer.handleHammer(1, false, false, null, GameScene2D.DisposeAnimType.HAMMER, null);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        Host.Run(3);
        // Had the end of the hammer set the clock going, three seconds would be missing here.
        Assert.Equal(60, Board.goTimer!.countDown);

        Board.RunClocks("test");
        Host.Run(3);
        // The clock goes on once "test", which stopped it, lets go. About 57 is due, with one
        // second of room either way.
        Assert.InRange(Board.goTimer.countDown, 56, 58);
    }

    [Fact]
    public void An_item_bought_again_in_the_same_level_is_dearer()
    {
        Open(FourInARow);
        var hammer = Board.getItemExchangeCoin(PROP_KEY.K_ITEM_HAMMER, true);
        var hint = Board.getItemExchangeCoin(PROP_KEY.K_ITEM_TIP, true);
        // The hammer is bought twice and the hint once: the one then costs 60 more, the other as
        // much as before.
        foreach (var key in new[] { PROP_KEY.K_ITEM_HAMMER, PROP_KEY.K_ITEM_HAMMER, PROP_KEY.K_ITEM_TIP })
            Board.increaseGoldItemTimes(key);
        Assert.Equal(hammer + 60, Board.getItemExchangeCoin(PROP_KEY.K_ITEM_HAMMER, true));
        Assert.Equal(hint, Board.getItemExchangeCoin(PROP_KEY.K_ITEM_TIP, true));
        Game.getInstance().player.isVip = true;
        // The reduction is taken from the raised price: a hammer of 100 would cost 160 * 8 / 10 =
        // 128.
        Assert.Equal((hammer + 60) * 8 / 10, Board.getItemExchangeCoin(PROP_KEY.K_ITEM_HAMMER, true));
    }
}
