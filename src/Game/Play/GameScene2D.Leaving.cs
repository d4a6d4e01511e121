using static LanternTiles.EventConfig;

namespace LanternTiles;

// Whoever leaves a level in the middle of it is asked first.
public partial class GameScene2D
{
    public Template pbConfirmView = null!;

    private ConfirmView? leaveQuestion;

    /// <summary>
    /// Leaving costs something once the first move is made, on any map of the level. A map that was won counts for nothing while
    /// the level has another one.
    /// </summary>
    private bool costsToLeave => (!isGameOver || isGameWin) && game.player.gamingInfo.isGaming;

    /// <summary>Shows what it costs to leave now. The level is paused already, and goes on when the player stays.</summary>
    public void askToLeave(Action leave)
    {
        var isBetweenBoards = isGameOver || !isGameStarted; // leaves or clouds would cover a question in the scene
        leaveQuestion = pbConfirmView.Make<ConfirmView>(isBetweenBoards ? Scenes.Survivors : Util.getCurrentCanvas());
        leaveQuestion.init(missionInfo, () => EventManager.GetInstance().DispachEvent(UI.PAUSEVIEW_CLOSED), leave);
    }

    /// <summary>The player closes the window. Whoever does so again, with the question before him, means it.</summary>
    private bool mayClose()
    {
        if (!costsToLeave || leaveQuestion.Exists())
            return true;
        if (pauseView.Exists())
            pauseView.Get<ViewAction>()!.close();
        else
            updateGamePauseLock(true, "pause open");
        askToLeave(Loop.Quit);
        return false;
    }
}
