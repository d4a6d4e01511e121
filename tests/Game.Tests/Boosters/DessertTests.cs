/*
 * Follows dessert time from its start by a wand or a golden tile, through the seconds that points
 * add, to the return of the ordinary faces. OpenWithWand lays four pairs and a wand at number 8;
 * tapping it locks the board while the faces change, and the tests wait for the lock to open
 * before they go on. When the meter is empty the board locks again until the old faces are back.
 * Winning, losing and the next map cut into this course at different points.
 */
namespace LanternTiles.Tests;

public class DessertTests : PlayTest
{
    private const int Wand = 74;
    private const string Pairs = "2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 6 13, 6 0 6 13, 10 0 6 14, 14 0 6 14";

    private void OpenWithWand(string more = "")
    {
        // Further tiles follow the wand, from number 9 on. The time is set after the board is open
        // and before the wand is tapped, when it is read.
        Open($"{Pairs}, 2 0 12 {Wand}{more}");
        Board.missionData.dessertTime = 10;
    }

    /// <summary>
    /// Looks at ordinary tiles only, so wands and other items don't count. It is also true when no
    /// ordinary tile is left.
    /// </summary>
    private bool IsSweet => Board.mjCommonList.TrueForAll(mj => GameConfig.isDessert(mj.id));

    [Fact]
    public void A_wand_turns_the_tiles_into_sweets_until_the_meter_is_empty()
    {
        OpenWithWand();
        // Sorted, because the faces must come back as a set and not each to its old place.
        int[] faces = [.. Board.mjCommonList.Select(mj => mj.id).Order()];
        TapTiles(8);
        Assert.True(Board.isTouchLock());
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.True(Board.isInDessertTime && IsSweet);
        // Eight tiles share two sweets, so matches are plentiful.
        Assert.Equal(2, Board.mjCommonList.CountBy(mj => mj.id).Count());
        Assert.False(Board.btnHelp.Get<Button>()!.IsInteractable);
        Assert.All(Board.mjList, mj => Assert.Equal(Board.layout.Tiles[mj.Pos].value, mj.id));

        Host.WaitFor(() => !Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal(faces, Board.mjCommonList.Select(mj => mj.id).Order());
        Assert.False(Board.isLockItem || Board.isAnimPause);
        // The wand's own effect leaves a little after the board is open again.
        Host.Run(2);
        Assert.False(Board.wand.Node.IsActive);
        Assert.True(Board.btnHelp.Get<Button>()!.IsInteractable);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Points_bring_seconds_and_the_last_sweet_wins_the_level()
    {
        OpenWithWand();
        // 5 points bring 7 seconds. One pair is enough for that, and up to a second may run off
        // while it is taken, hence the range from 6 to 7.
        Board.missionData.dessertTasks = [5];
        Board.missionData.dessertTaskRewards = [7];
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        var left = Board.wand.dessertTimeCountDown;
        TakePair();
        Assert.InRange(Board.wand.dessertTimeCountDown, left + 6, left + 7);
        while (!Board.isGameWin)
            TakePair();
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.False(Board.goWandEffect.IsActive);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The clocks stand while it strikes.</summary>
    [Fact]
    public void Points_of_a_hammer_bring_seconds_too_but_none_when_time_is_up()
    {
        OpenWithWand(", 6 0 12 71");
        // The hammer tile's 50 points miss the first task by 10, so reaching it shows that the
        // tiles it strikes count as well.
        Board.missionData.dessertTasks = [60, 5000]; // the hammer tile alone brings 50
        Board.missionData.dessertTaskRewards = [7, 8];
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        Host.Tap(Board.mjItemList.Single().Node);
        Assert.Equal((true, 0), (Board.isAnimPause, Board.wand.currentTaskIdx));
        var left = Board.wand.dessertTimeCountDown;
        Host.WaitFor(() => Board.wand.currentTaskIdx == 1);
        // Exactly 7 more, without a range as for a taken pair, because no time ran off during the
        // blow.
        Assert.Equal((left + 7, true), (Board.wand.dessertTimeCountDown, Signs().Contains("+7s")));

        Host.WaitFor(() => Board.wand.dessertTimeCountDown == 0);
        // Enough for the second task, but the meter stands at 0: a reward now would prolong a
        // dessert time that is already ending.
        Board.addWandScore(5000);
        Assert.DoesNotContain("+8s", Signs());
        Assert.Empty(Host.Errors);

        static IEnumerable<string> Signs() => Board.mjScaleRoot.AllBelow<Text>().Select(text => text.Value);
    }

    [Fact]
    public void Flowers_and_seasons_come_back()
    {
        // Each of these faces lies here once, as flowers and seasons match within their group.
        // Faces given back two by two would not restore this list.
        OpenWithWand(", 10 0 12 51, 14 0 12 53, 2 0 16 61, 6 0 16 62, 10 0 16 63, 14 0 16 64");
        int[] faces = [.. Board.mjCommonList.Select(mj => mj.id).Order()];
        Board.missionData.dessertTime = 1;
        TapTiles(8);
        Host.WaitFor(() => Board.isInDessertTime && IsSweet);
        Host.WaitFor(() => !Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal(faces, Board.mjCommonList.Select(mj => mj.id).Order());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_golden_tile_starts_it_too_even_when_no_match_was_left()
    {
        StartLevel(1);
        // Probability 1 makes sure that a golden tile is laid. It must be set before the board
        // opens, since the tile is chosen while the board is built.
        Game.getInstance().missionConfig.tryGetMissionUnit(0, 4)!.dt2Probability = 1;
        Open("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 13, 18 0 2 12, 20 0 2 13, 20 0 6 12, 20 0 10 13");
        var golden = Assert.Single(Board.layoutInfo.mjDT2s).Key;
        Host.Tap(Board.mjList.Find(mj => mj.Pos == golden)!.Node);
        // Which tile is golden is left to chance, so its partner is searched for: another tile
        // that matches it and is free to be taken.
        Host.Tap(Board.mjList.Find(mj => mj.Pos != golden && MahjongUnit2D.isCouple(mj, Board.mjList.Find(other => other.Pos == golden)!) && !mj.isFixed())!.Node);
        Assert.True(Board.isAnimPause); // no time runs out meanwhile
        Host.WaitFor(() => Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.True(IsSweet);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_clock_that_a_golden_tile_hides_is_seen_while_it_gains_time()
    {
        Open(Pairs, limitTime: 30);
        // Marked by hand so that the test knows the pair; the level's limit of 30 gives the board
        // a clock to hide.
        Board.layoutInfo.MarkGolden(Tile(0).Pos);
        TapTiles(0, 1);
        Host.WaitFor(() => Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        var (clock, left) = (Board.goTimer!, Board.goTimer!.countDown);
        Assert.Equal(0, clock.Node.Alpha);
        Board.handleUserItem(Player.PROP_KEY.K_TABLET_TIMER, default);
        // The clock shows itself for the gain and fades again. It ends at exactly 15 more,
        // although seconds have passed, because it stands during dessert time.
        Host.Run(0.7f);
        Assert.Equal(1, clock.Node.Alpha);
        Host.Run(2);
        Assert.Equal((0, left + 15), (clock.Node.Alpha, clock.countDown));
    }

    [Fact]
    public void A_golden_tile_that_a_pet_or_a_hammer_takes_saves_the_board_as_well()
    {
        // Nothing matches once the first pair is gone. The golden tile has to hold back the defeat
        // until the sweets arrive and bring new matches.
        Open(Stuck);
        Board.layoutInfo.MarkGolden(Tile(0).Pos);
        Board.hammer.handleHammer(1, true, true, [Tile(0), Tile(1)], GameScene2D.DisposeAnimType.SKILL, null);
        Host.WaitFor(() => !Board.hammer.isInHammer);
        Assert.False(Board.isGameOver);
        Host.WaitFor(() => Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.True(IsSweet);
    }

    [Fact]
    public void A_level_that_is_won_has_no_dessert_time()
    {
        Open(Pairs, mode: (int)MissionMode.Collect); // won with a golden pair
        Board.layoutInfo.MarkGolden(Tile(0).Pos);
        // The golden pair wins the level and would start dessert time in the same move; the win
        // takes precedence.
        TapTiles(0, 1);
        Host.Run(4);
        Assert.True(Board is { isGameWin: true, isInDessertTime: false } && !Board.wand.Node.IsActive);

        OpenWithWand(); // won in the middle of dessert time
        Board.missionData.dessertTasks = [50];
        Board.missionData.dessertTaskRewards = [7];
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        Board.missionData.mode = (int)MissionMode.Collect; // the rest brings points
        // From here the remaining tiles give points. The task asks for just 50, so an index still
        // at 0 shows that these points no longer buy time.
        Board.setGameOver(true);
        Board.pass();
        Host.Run(2);
        Assert.False(Board.wand.Node.IsActive || Board.goWandEffect.IsActive);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Equal(0, Board.wand.currentTaskIdx);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The first map was won in the middle of its dessert time.</summary>
    [Fact]
    public void The_next_map_of_an_adventure_has_one_of_its_own()
    {
        OpenWithWand();
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        Host.Run(2);
        // An adventure with two maps is put in place by hand, so that pass leads on to a second
        // map instead of the win view.
        Game.getInstance().adventureConfig.Clear();
        Game.getInstance().adventureConfig.AddLevelUnit(new() { LevelMap = 1, level1 = 1, level2 = 3 });
        (Board.levelInfo.LevelType, Board.levelInfo.Adventure) = (LevelType.Adventure, new LevelInfoAdventure(1, 0, 0, 0));
        Board.setGameOver(true);
        Board.pass();
        Host.Run(3);
        Host.WaitFor(() => !Board.isTouchLock());

        Board.handleUserItem(Player.PROP_KEY.K_TABLET_WAND, default);
        Host.WaitFor(() => Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        // Time left over or state kept from the first map would show here as tiles that stay
        // ordinary or a meter that never fills.
        Assert.True(IsSweet && Board.wand.dessertTimeCountDown > 0);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Sweets_that_a_charm_takes_at_the_end_leave_whole_pairs()
    {
        OpenWithWand();
        Board.missionData.dessertTime = 3;
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        // Three waits find the narrow moment wanted: play begins, the meter runs out and locks the
        // board, then dessert time is over while the faces are still changing.
        Host.WaitFor(() => Board.isTouchLock()); // the meter is empty
        Host.WaitFor(() => !Board.isInDessertTime);
        Host.Run(0.5f);
        var pair = Board.getFreePairMJ();
        // Taps are refused during the lock, so the pair is removed directly, as a charm would do
        // it.
        Board.handleDispelExt(pair[0], pair[1], 0, false, GameScene2D.DisposeAnimType.SKILL, null);
        Host.WaitFor(() => !Board.isTouchLock());
        // The faces to be given back were worked out for two tiles more. Board and layout must
        // still agree, with no face left in an odd number.
        Assert.Equal(Board.mjList.Select(mj => mj.tile.ToString()).Order(), Board.layout.Tiles.Values.Select(tile => tile.ToString()).Order());
        Assert.All(Board.mjList.CountBy(mj => mj.id), kind => Assert.Equal(0, kind.Value % 2));
        Assert.False(IsSweet);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_second_wand_gives_more_time_and_nothing_else()
    {
        OpenWithWand($", 6 0 12 {Wand}");
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        var left = Board.wand.dessertTimeCountDown;
        Host.Tap(Board.mjItemList.Single().Node);
        Host.Run(0.5f);
        // Still unlocked after half a second: the faces are not changed a second time. The meter
        // shows more than before, even with that half second gone.
        Assert.False(Board.isTouchLock());
        Assert.True(IsSweet && Board.wand.dessertTimeCountDown > left);
        Assert.Empty(Host.Errors);
    }

    private void TakePair()
    {
        // The first two entries form a pair. There must be one, or the index fails; among sweets
        // that holds until the board is cleared.
        var pair = Board.getFreePairMJ();
        Host.Tap(pair[0].Node);
        Host.Tap(pair[1].Node);
    }

    [Fact]
    public void On_a_lost_board_its_end_waits_for_the_revival()
    {
        OpenWithWand();
        Board.missionData.dessertTime = 3;
        TapTiles(8);
        Host.WaitFor(() => !Board.isTouchLock());
        Host.WaitFor(() => Board.isTouchLock()); // the meter is empty
        // Lost in the moment between the empty meter and the return of the faces. That return must
        // stand still for the 2 seconds and go on after the revival, or the board would stay
        // locked or sweet.
        Board.setGameOver(false);
        Host.Run(2);
        Assert.True(Board.isInDessertTime);
        Board.reviveGame();
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.False(IsSweet || Board.isLockItem);
        Assert.Empty(Host.Errors);
    }
}
