using static LanternTiles.EventConfig;

namespace LanternTiles;

// Whoever leaves a level in the middle of it is asked first.
public partial class GameScene2D
{
    public Template pbConfirmView = null!;

    private ConfirmView? leaveQuestion;

    /// <summary>Leaving costs something once the first move is made, on any map of the level.</summary>
    private bool costsToLeave => !isGameOver && (isFirstOped || game.mahjong.currentData.IsContinueMap);

    /// <summary>Shows what it costs to leave now. The level is paused already, and goes on when the player stays.</summary>
    public void askToLeave(Action leave)
    {
        leaveQuestion = pbConfirmView.Make<ConfirmView>(Util.getCurrentCanvas());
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
