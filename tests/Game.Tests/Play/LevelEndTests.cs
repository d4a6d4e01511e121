/*
 * Plays small boards to a win, a loss or a way out, and checks the hearts, scores and dialogs that
 * follow. Open lays out a board from text, taps or direct calls to the board play it, and Host.Run
 * or Host.WaitFor lets animations and dialogs come. The first move takes a heart and marks the
 * level as being played; a win gives the heart back. The order of steps matters, since changes to
 * the mission or the player must be made before the move that reads them. Many tests end by
 * checking that no error was logged on the way.
 */
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

/// <summary>Levels from the first move to their end.</summary>
public class LevelEndTests : PlayTest
{
    private static Player Player => Game.getInstance().player;

    [Fact]
    public void A_dealt_level_is_won_by_taking_the_pairs_as_they_were_placed()
    {
        StartLevel(20);
        WaitForPlay();
        var hearts = Player.getHeart();
        EVTCompleteMission? result = null;
        // Listens before the first tap, so that the result can't be missed.
        EventManager.GetInstance().AddEventListener<EVTCompleteMission>(GAME.COMPLETE_MISSION, this, e => result = e);

        TapNextPair();
        Assert.Equal((hearts - 1, true), (Player.getHeart(), Player.gamingInfo.isGaming));
        while (Board.mjList.Count > 0)
            TapNextPair();
        Assert.True(Board is { isGameOver: true, isGameWin: true });
        Host.WaitFor(() => result is not null);
        // The result is told before the win view has finished, so the dialog gets time to count up
        // its score.
        Host.Run(2);

        Assert.Equal((hearts, false), (Player.getHeart(), Player.gamingInfo.isGaming));
        Assert.Equal((3, true, 20), (result!.star, result.isUnlockNew, result.levelId));
        Assert.Equal((result.score, 3), (Player.getMissionScore(0, 20), Player.getStar(0, 20)));
        Assert.Equal(Score.Write(result.score), Host.Find("WinView").FindBelow("score")!.Get<Text>()!.Value);
        Assert.Empty(Host.Errors);

        void TapNextPair()
        {
            Host.Tap(Board.mjList[0].Node);
            // Relies on partners lying side by side in the list. If the first tile is still there
            // and selected, its partner is at 1; otherwise the partner has moved up to 0.
            Host.Tap(Board.mjList[Board.selectedMJ == Board.mjList[0] ? 1 : 0].Node);
        }
    }

    [Fact]
    public void Without_a_match_the_player_is_asked_to_shuffle()
    {
        Open(Stuck);
        Tap(2, 0, 2);
        Tap(4, 0, 2);
        Assert.True(Board is { isGameOver: true, isGameWin: false });
        // The question must come between 2.4 and 3.4 seconds after the last removal, not at once.
        Host.Run(2.4f);
        Assert.Null(Scenes.Root.FindBelow("ReviveView"));
        Host.Run(1);

        Host.Tap("btnShuffle");
        // Tiles are still moving after the tap, and the board takes no input until both locks are
        // off.
        Host.WaitFor(() => !Board.isTouchLock() && !Board.isAnimPause);
        Assert.True(Board is { isGameOver: false, isReviveGame: true, retryReviveTimes: 1 });
        Host.Run(1);
        // The shuffle has to leave a possible move: help finds a pair.
        Assert.Equal(2, Board.help().Count);
    }

    [Fact]
    public void Who_gives_up_has_lost_the_level()
    {
        Open(Stuck);
        var hearts = Player.getHeart();
        Tap(2, 0, 2);
        Tap(4, 0, 2);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
        Host.Tap("btnBack");
        Host.Run(1);

        Assert.NotNull(Host.Find("FailView"));
        // The heart taken by the first move is not given back, and the level no longer counts as
        // being played.
        Assert.Equal((hearts - 1, false), (Player.getHeart(), Player.gamingInfo.isGaming));
        Assert.Equal(1, Player.levelStreakData.ContinueLoseTimes);
        Host.Tap("btnAgain");
        Host.Run(1);
        Host.Tap("btnGo");
        // The old board may still be there for some frames, so only one that has begun and is not
        // over will do.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true, isGameOver: false });
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Without_a_free_tile_the_level_is_lost_at_once()
    {
        // Once the pair of 13 is gone, both tiles with 11 share their places with a 7169, so no
        // tile is free.
        Open("2 0 2 13, 4 0 2 13, 8 0 2 11, 8 0 2 7169, 12 0 2 11, 12 0 2 7169");
        Tap(2, 0, 2);
        Tap(4, 0, 2);
        Assert.True(Board is { isGameOver: true, isGameWin: false });
        Host.Run(4.5f);
        // Nobody has tapped btnBack, so the fail view came without an offer to shuffle.
        Assert.NotNull(Host.Find("FailView"));
    }

    [Fact]
    public void When_time_is_up_more_of_it_is_offered()
    {
        Open(FourInARow, limitTime: 20);
        Host.Run(5);
        // The clock waits for the first move: 5 seconds have passed and all 20 are left.
        Assert.Equal(20, Board.goTimer!.countDown);
        Tap(2, 0, 2);
        Host.Run(10);
        Host.Tap("btnPause");
        Host.Run(30);
        Host.Tap("btnContinue");
        Host.Run(1);
        // 20 - 10 - 1 leaves about 9. The 30 seconds in the pause dialog must not count, or time
        // would be up long ago.
        Assert.InRange(Board.goTimer.countDown, 8, 10);
        Host.Run(10);
        Assert.True(Board is { isGameOver: true, isGameWin: false });
        Host.Run(3.5f);
        Assert.Equal("Add 30 seconds and keep all this?", Host.Find("reason").Get<Text>()!.Value);

        Host.Tap("btnShuffle");
        Host.Run(4);
        // 30 seconds were added at an empty clock, and up to 4 of them have gone again.
        Assert.InRange(Board.goTimer.countDown, 20, 30);
        // Three taps are enough for four tiles: the one tapped before time ran out is still
        // selected, and tile 3 completes its pair.
        TapTiles(3, 1, 2);
        Assert.True(Board.isGameWin);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Time_doesnt_run_out_while_a_pet_takes_the_last_tiles()
    {
        Open(FourInARow, limitTime: 20);
        Board.tryFirstOp();
        Board.handleSkill((int)PetSkills.SkillID.HorizontalDispose);
        Host.WaitFor(() => Board.goTimer!.countDown == 1);
        // Little is left of the last second, so the clock would run out during the throw if it
        // didn't stand still.
        Host.Run(0.8f);
        Host.Tap(Board.petPanel.btnThrow.Node);
        Host.Run(5);
        Assert.True(Board is { isGameWin: true, goTimer.countDown: 1 });
    }

    [Fact]
    public void The_clock_stands_while_the_player_is_asked_to_go_on()
    {
        Open(Stuck, limitTime: 20);
        Board.tryFirstOp();
        // Takes both tiles of the pair without a tap, which leaves the stuck board without a
        // match.
        Board.hammer.handleHammer(1, true, true, [Tile(0), Tile(1)], GameScene2D.DisposeAnimType.HAMMER, null);
        Assert.True(Board.isGameOver);
        var left = Board.goTimer!.countDown;
        Host.Run(10);
        Assert.Equal(left, Board.goTimer.countDown);
    }

    [Fact]
    public void An_advertisement_takes_the_pause_dialog_away_and_the_combo_runs_on()
    {
        Open(FourInARow);
        TapTiles(0, 3);
        Host.Tap("btnPause");
        Host.Run(10);
        // The combo outlasts 10 seconds because the dialog holds it. Once the dialog is gone, the
        // same 10 seconds end it.
        Assert.Equal(2, Board.comboObject.getComboNum());

        // Pretends that the game comes back to the front during an advertisement.
        Game.getInstance().adManager.isInAD = true;
        EventManager.GetInstance().DispachEvent(GAME.GAME_FORGROUND);
        Assert.Null(Scenes.Root.GetBelow<PauseView>());
        Host.Run(10);
        Assert.Equal((false, 1), (Board.isGamePause, Board.comboObject.getComboNum()));
    }

    [Theory]
    [InlineData(20, true, true)]
    [InlineData(20, false, false)] // the clock doesn't run yet
    [InlineData(0, true, false)]
    public void A_level_with_a_clock_waits_for_who_turns_to_another_window(int limitTime, bool hasBegun, bool waits)
    {
        Open(FourInARow, limitTime: limitTime);
        // One tap is enough to start the clock; no pair has to be removed.
        if (hasBegun)
            TapTiles(0);
        Host.HasFocus = false;
        Host.Run(30);
        Assert.Equal((waits, waits), (Board.isGamePause, Scenes.Root.GetBelow<PauseView>() is not null));
        if (waits)
        {
            Host.Tap("btnContinue"); // this click may come before the news that the window has the focus again
            Host.Run(0.1f);
        }
        Host.HasFocus = true;
        Host.Run(1);
        // The focus came back after the click, and must not bring the pause up again.
        Assert.Equal((false, false), (Board.isGamePause, Board.isGameOver));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void If_a_show_runs_just_then_the_level_waits_when_that_has_ended(bool isBack)
    {
        Open(FourInARow, limitTime: 20);
        Board.tryFirstOp();
        Host.WaitFor(Game.getInstance().adManager.isCanShowVideo);
        Game.getInstance().adManager.showVideo(EventVideoType.FREE_BROOM, () => { });
        Host.Run(1);
        Host.HasFocus = false;
        Host.Run(ShowStage.Length - 2);
        // One second of the show is left. It runs on without the focus, so the level has no need
        // to pause yet.
        Assert.False(Board.isGamePause);
        Host.HasFocus = isBack;
        Host.Run(30);
        // Who is still away finds the level waiting. Who is back plays on, and in 30 seconds the
        // clock of 20 runs out.
        Assert.Equal((!isBack, isBack), (Board.isGamePause, Board.isGameOver));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(LevelType.Normal, false, 1)]
    [InlineData(LevelType.Normal, true, 0)]
    [InlineData(LevelType.Adventure, false, 1)]
    [InlineData(LevelType.Stage, false, 0)]
    [InlineData(LevelType.Magic, false, 0)]
    public void The_first_move_takes_a_heart_where_hearts_count(LevelType type, bool isInfinite, int taken)
    {
        Open(FourInARow);
        var hearts = Player.getHeart();
        Game.getInstance().preGame.isInFiniteLastEnterGame = isInfinite;
        Board.levelInfo.LevelType = type;
        Board.tryFirstOp();
        // The second call must change nothing: only the first move of a level takes a heart or
        // counts as a challenge.
        Board.tryFirstOp();
        Assert.Equal(hearts - taken, Player.getHeart());
        Assert.Equal(type == LevelType.Adventure ? 1 : 0, Player.adventureInfo.challengeTimes); // it counts for the day on which it begins
    }

    [Fact]
    public void Who_pays_for_time_on_an_empty_board_has_won()
    {
        Open(FourInARow, limitTime: 20);
        Board.tryFirstOp();
        Board.timeup();
        // Time is up already, but these removals were on their way and still empty the board.
        Board.handleDispelExt(Tile(0), Tile(3), 0, true, GameScene2D.DisposeAnimType.SKILL, null);
        Board.handleDispelExt(Tile(1), Tile(2), 0, true, GameScene2D.DisposeAnimType.SKILL, null);
        Host.Run(4);
        // Buys time for a board without tiles. No further move is possible, so the win has to come
        // from here.
        Host.Tap("btnShuffle");
        Host.Run(4);
        Assert.True(Board.isGameWin);
    }

    /// <summary>
    /// Traced through the rows: 5 - 1 + 1 grown is 5 again, and the win adds nothing. 3 - 1 + 1 is
    /// 3, and the win makes it 4. 5 - 1 + 2 bought is 6, and the win makes it 7. In the last row 5
    /// - 1 + 1 + 2 is 7 already and stays so.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 0, 5)] // it has grown again during the level
    [InlineData(3, 0, 0, 3)]
    [InlineData(3, 1, 0, 4)]
    [InlineData(8, 0, 0, 8)]
    [InlineData(5, 0, 2, 7)]
    [InlineData(5, 1, 2, 7)]
    public void A_win_gives_the_heart_back_but_never_one_more(int before, int grown, int bought, int after)
    {
        Open(FourInARow);
        Player.setHeart(before);
        TapTiles(0, 3);
        Host.Minimise();
        // One second more than a heart needs, so that rounding can't keep it back. With 0 only
        // that second passes.
        Host.StayMinimised(grown * Player.SECOND_EVERY_HEART + 1);
        Host.Restore();
        // The level may be waiting after the window was away, and the taps below have to reach the
        // board.
        Board.closePauseView();
        Player.addItemNum(Player.PROP_KEY.K_HEART, bought, "TEST");
        TapTiles(1, 2);
        Assert.Equal((true, after), (Board.isGameWin, Player.getHeart()));
    }

    [Fact]
    public void Leaving_before_the_first_move_costs_nothing()
    {
        Open(FourInARow);
        var hearts = Player.getHeart();
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnClose");
        // One tap on btnClose is enough here: without a move there is no question to confirm.
        Host.Run(1);
        Assert.Equal((hearts, false), (Player.getHeart(), Player.gamingInfo.isGaming));
        Assert.Null(Scenes.Root.FindBelow("FailView"));
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, false)]
    [InlineData(true, true, false)]
    [InlineData(false, false, true)]
    public void Tiles_that_are_left_when_the_goals_are_met_bring_points(bool isSkipped, bool isTappedOn, bool isHammered)
    {
        Open("2 0 2 11, 4 0 2 11, 8 0 2 3329, 8 1 2 12, 10 0 2 13, 12 0 2 14, 14 0 2 15, 16 0 2 16", mode: (int)MissionMode.Collect);
        if (isHammered)
            Board.hammer.handleHammer(1, true, true, [Tile(0), Tile(1)]);
        else
            TapTiles(0, 1);
        Assert.True(Board.isGameWin);
        // Read at the moment of the win, before the tiles that are left have brought their points.
        // The stored score must hold them already.
        var stored = (Player.getMissionScore(0, 4), Player.getStar(0, 4)); // he may close the window now
        Host.WaitFor(() => Board.mjList.Count == 0);
        Host.Step();
        Assert.Equal(("Audio/BounsTimeBGM.ogg", 1), (Music.Clip?.Name, Music.Volume));
        if (isSkipped)
        {
            Host.Run(0.7f);
            Host.Tap("goSkipQuickDisposeTips"); // some sparks are on their way
        }
        // Taps the middle of the screen without a break until the win view comes. These taps must
        // neither lose points nor count any twice.
        while (isTappedOn && Scenes.Root.FindBelow("WinView") is null)
            Host.Tap(Screen.Size / 2);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);

        // The pair brings 10, what is left 5 times a factor that rises from 2 to 6: 10 + 5 * 20 =
        // 110. Skipping, tapping and the hammer all lead to the same sum.
        Assert.Equal(10 + 5 * (2 + 3 + 4 + 5 + 6), Board.score.getScore());
        Assert.Equal((Board.score.getScore(), Board.score.getStar()), stored);
        Assert.Equal(stored, (Player.getMissionScore(0, 4), Player.getStar(0, 4)));
        Host.Run(3);
        // Sparks and tiles cut short by skipping must be gone too, or they would lie behind the
        // dialog.
        Assert.Empty(Board.mjLayer.AllBelow<MahjongUnit2D>());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_second_map_that_is_given_up_while_its_tiles_fall_never_begins()
    {
        Open(FourInARow);
        var first = Board;
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 2];
        TapTiles(0, 3, 1, 2);
        // The first board stays current for a while, so a new one with tiles is waited for.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: > 0 } board && board != first, 30);
        Host.Run(2);
        Assert.False(Board.isGameStarted);
        Board.failLevel(FailType.Quit);
        // Long enough for the tiles to land. That must not unlock the board or show its goal once
        // the level has failed.
        Host.Run(8);
        Assert.NotNull(Host.Find("FailView"));
        Assert.True(Board.isTouchLock());
        Assert.Null(Scenes.Root.GetBelow<GoalView>());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_level_of_two_maps_takes_one_heart_and_has_one_result()
    {
        Open(FourInARow, limitTime: 100);
        var first = Board;
        var hearts = Player.getHeart();
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 2];
        TapTiles(0, 3, 1, 2);
        // The first board is empty, but the level isn't won yet, so its heart is not given back.
        Assert.Equal(hearts - 1, Player.getHeart());
        WaitForPlay(after: first);

        Assert.Equal((1, 0), (Game.getInstance().mahjong.currentData.MapIndex, Player.levelStreakData.ContinueWinTimes));
        Assert.InRange(Board.goTimer!.countDown, 95, 100);
        // What was earned goes along to the second board: 10 for the first pair and 2 * 10 for the
        // second, four tiles and one combo.
        Assert.Equal((30, 4, 1), (Board.score.getScore(), Board.totalMatchCardNum, Board.comboObject.TotalComboNum));
        Board.tryFirstOp();
        // The first move on the second board belongs to the same level and takes no other heart.
        Assert.Equal(hearts - 1, Player.getHeart());
        Host.Run(2.5f);
        Assert.Null(Board.top.GetBelow<MultiLevelTransition>()); // the way there has told which board it is
        // Ends the second board as won without a tap, so the score stays at the 30 of the first.
        Board.setGameOver(true);
        Board.pass();
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        // Only now come the heart, the win in a row and the stored score, and each of them once
        // for both boards.
        Assert.Equal((hearts, 1, 30), (Player.getHeart(), Player.levelStreakData.ContinueWinTimes, Player.getMissionScore(0, 4)));
        Assert.Equal(1, Board.goMultiLevel.progressBar.FillAmount);
        Assert.Empty(Host.Errors);
    }
}
