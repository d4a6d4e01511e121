namespace LanternTiles;

/// <summary>The level stands still: go on, or leave it.</summary>
public class PauseView : Behaviour
{
    public Button btnContinue = null!, btnClose = null!;

    private PreGame.MissionInfo missionInfo = new();
    private bool needConfirm;

    // TODO: the switches for music, sounds and vibration, and the question before a level is lost
    public void init(PreGame.MissionInfo missionInfo, bool needConfirm) => (this.missionInfo, this.needConfirm) = (missionInfo, needConfirm);

    protected override void Started()
    {
        AudioManager.getInstance().PlayEffect("toast");
        EventManager.GetInstance().DispachEvent(EventConfig.UI.PAUSEVIEW_OPEN);
        btnContinue.Clicked += () =>
        {
            AudioManager.getInstance().PlayEffect("button");
            EventManager.GetInstance().DispachEvent(EventConfig.UI.PAUSEVIEW_CLOSED);
            Get<ViewAction>()!.close();
        };
        btnClose.Clicked += quit;
    }

    private void quit()
    {
        AudioManager.getInstance().PlayEffect("button");
        var board = Game.getInstance().mahjong.scene2D;
        if (needConfirm)
            board?.failLevel(FailType.Quit);
        else
            board?.forceQuit(null);
        Get<ViewAction>()!.close();
    }
}
