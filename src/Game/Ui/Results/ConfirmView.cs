/*
 * Fills the loss view from the level being played, then ends in one of two ways, each of which
 * runs its callback from init before it closes the dialog.
 */
using static LanternTiles.LossInfoView;

namespace LanternTiles;

/// <summary>Asks whether to leave a level that has begun, and shows what that costs.</summary>
public class ConfirmView : Behaviour
{
    /// <summary>Leaves the level; goes on.</summary>
    public Button btnClose = null!, btnContinue = null!;
    public LossInfoView lossInfoView = null!;

    private LevelInfo levelInfo = new();
    private Action? continueCB, quitCB;

    public void init(PreGame.MissionInfo missionInfo, Action? continueCB, Action? quitCB)
    {
        var game = Game.getInstance();
        levelInfo = missionInfo.LevelInfo!;
        (this.continueCB, this.quitCB) = (continueCB, quitCB);
        // useAnim stays false, so the things appear as still at stake; without a board the number
        // of tiles is 0.
        lossInfoView.init(new LossInfo
        {
            missionInfo = missionInfo, levelInfo = levelInfo, streak = game.player.streakInfo.streak,
            removeNormalTilesNum = game.mahjong.scene2D?.takenUnits.clearedTilesNum ?? 0,
        });
    }

    protected override void Started()
    {
        ViewAction.press(btnClose, quit);
        Get<ViewAction>()!.holdBack(btnClose.Node); // which comes up where the pause had "Map"
        Get<ViewAction>()!.closeBy(goOn, btnContinue);
    }

    private void goOn()
    {
        continueCB?.Invoke();
        Get<ViewAction>()!.close();
    }

    private void quit()
    {
        quitCB?.Invoke();
        Get<ViewAction>()!.close();
        // Sent last, so quitCB has already run when listeners hear of it; with a null quitCB the
        // dialog still closes and the event still goes out.
        EventManager.GetInstance().DispachEvent(EventConfig.UI.CONFIRM_QUIT_CLICKED, new EVTConfirmQuit(levelInfo));
    }
}
