/*
 * Tries to leave a level by closing the window or through the pause dialog, and checks whether the
 * question comes up, who can answer it and what the board does meanwhile. A first close after the
 * first move only asks and pauses the board; another one while the question is open quits.
 * Loop.IsQuitWanted tells whether the game would really end. Most time spans are chosen so that
 * the close or tap meets a show, a change of boards or a dialog that is just coming up.
 */
namespace LanternTiles.Tests;

/// <summary>A player who wants to leave a level in the middle of it is told what it costs.</summary>
public class LeavingTests : PlayTest
{
    /// <summary>
    /// Searched anew on each use, first among the nodes in Survivors, then in the scene; null means
    /// that nobody is being asked.
    /// </summary>
    private static ConfirmView? Question => Scenes.Survivors.GetBelow<ConfirmView>() ?? Scenes.Root.GetBelow<ConfirmView>();

    [Fact]
    public void Who_has_done_nothing_yet_may_close_the_window()
    {
        Open(FourInARow);
        // No tile has been tapped, so there is nothing to lose and one close is enough.
        Host.CloseWindow();
        Assert.True(Loop.IsQuitWanted);
    }

    [Theory]
    [InlineData]
    [InlineData("btnPause")]
    [InlineData("btnPause", "btnHowToPlay")]
    public void Closing_the_window_asks_first_and_a_second_time_closes(params string[] pressedBefore)
    {
        Open(FourInARow);
        TapTiles(0, 3);
        foreach (var button in pressedBefore)
        {
            Host.Tap(button);
            Host.Run(1);
        }
        Host.CloseWindow();
        Host.Run(1);
        // Dialogs that were open before must have made way: the question is the only view left on
        // the canvas.
        Assert.Equal(Question!.Get<ViewAction>(), Assert.Single(Util.getCurrentCanvas()!.AllBelow<ViewAction>()));
        Assert.Equal((true, false), (Board.isGamePause, Loop.IsQuitWanted));

        Host.Tap("btnContinue");
        Host.Run(1);
        Assert.Equal((false, null), (Board.isGamePause, Question));

        // The answer has closed the question, so it takes two closes again: one to ask, one to
        // quit.
        Host.CloseWindow();
        Host.CloseWindow();
        Assert.True(Loop.IsQuitWanted);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Behind_a_show_nobody_answers_the_question()
    {
        Open(FourInARow);
        TapTiles(0, 3);
        // A show can't start before it is ready, and without it the closes below would quit the
        // game.
        Host.WaitFor(Game.getInstance().adManager.isCanShowVideo);
        Game.getInstance().adManager.showVideo(EventVideoType.FREE_REVIVE, () => { }, () => { });
        Host.Run(1);
        Host.CloseWindow();
        Host.Run(0.1f);
        // This would be the second close that quits, but the show hides the question. A player who
        // hasn't seen it can't have confirmed it.
        Host.CloseWindow();
        Assert.False(Loop.IsQuitWanted);
        Host.Run(1);
        SavePicture("leave-show");
        Host.Tap("btnContinue");
        Host.Run(1);
        Assert.Equal((false, null), (Board.isGamePause, Question));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(5.5f)]
    [InlineData(6.5f)] // clouds cover the board
    [InlineData(null)] // in the very frame in which the next one comes
    [InlineData(7.9f)] // the next one is laid out behind them
    [InlineData(9f)]
    public void So_it_does_between_two_boards_of_a_level_and_the_next_one_waits(float? after)
    {
        Open(FourInARow);
        var first = Board;
        // Turns the open board into the first of two, so the win below leads on to another board
        // and not to the win view.
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 2];
        first.isMultiLevel = true;
        TapTiles(0, 3, 1, 2);
        if (after is { } seconds)
            Host.Run(seconds);
        else
            Host.WaitFor(() => Game.isLoadingScene);
        // Closes from within a frame, so that with null it falls into the one where the next scene
        // is being loaded.
        Host.Step(Host.CloseWindow);
        Host.Run(10);
        SavePicture($"leave-between-{after}");
        Assert.Equal((false, "4 tiles"), (Loop.IsQuitWanted, Question!.lossInfoView.txtRemoveNoramlTiles.Value));
        // Even after 10 seconds the next board may be there, but it must not have begun behind the
        // question.
        Assert.True(Board == first || !Board.isGameStarted);
        Host.Tap("btnContinue");
        WaitForPlay(after: first);
        Assert.Equal((false, null), (Board.isGamePause, Question));

        Host.CloseWindow();
        Host.CloseWindow();
        Assert.True(Loop.IsQuitWanted);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The question comes up under the finger that has tapped "Map".</summary>
    [Theory]
    [InlineData(0.45f)]
    [InlineData(0.6f)]
    [InlineData(0.8f)]
    public void A_second_tap_on_the_way_to_the_map_does_not_answer_the_question(float after)
    {
        Open(FourInARow);
        TapTiles(0, 3);
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnClose");
        Host.Run(after);
        // Comes 0.45 to 0.8 seconds after the first tap, when the question may already lie under
        // the finger. It must still be open a second later.
        Host.Tap("btnClose");
        Host.Run(1);
        Assert.NotNull(Question);
        // By now the question has been up long enough, so the same button counts as an answer and
        // ends the level.
        Host.Tap("btnClose");
        Host.Run(1);
        Assert.Equal((null, true), (Question, Board.isGameOver));
    }

    [Fact]
    public void Who_leaves_for_the_map_hears_of_no_goblins()
    {
        Open(FourInARow);
        TapTiles(0, 3);
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnClose");
        Host.Run(1);
        SavePicture("leave");
        Host.Tap("btnClose");
        Host.Run(1);
        SavePicture("left");
        var dialog = Host.Find("FailView");
        // The fail view knows why the level ended: who left is told of the loss alone.
        Assert.False(dialog.FindBelow("goblin")!.IsActive);
        Assert.Equal("You lost", dialog.FindBelow("what")!.Get<Text>()!.Value);
        Host.Tap("btnBack");
        Host.WaitForScene("Map");
        Assert.Empty(Host.Errors);
    }
}
