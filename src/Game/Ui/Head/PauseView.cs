using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>The level stands still: change the sound, read the rules, go on or leave.</summary>
public class PauseView : Behaviour
{
    public Button btnMusic = null!, btnSound = null!, btnHowToPlay = null!;

    /// <summary>Leaves the level; goes on.</summary>
    public Button btnClose = null!, btnContinue = null!;

    /// <summary>The faces of the switches: music off and on, sounds off and on.</summary>
    public List<Picture> lstSp = [];
    public Level level = null!;

    private bool needConfirm;

    private static AudioManager audio => AudioManager.getInstance();
    private static GameScene2D? board => Game.getInstance().mahjong.scene2D;

    /// <param name="needConfirm">Leaving costs something.</param>
    public void init(PreGame.MissionInfo missionInfo, bool needConfirm)
    {
        this.needConfirm = needConfirm;
        level.init(missionInfo.LevelInfo!);
        showSwitches();
    }

    protected override void Started()
    {
        audio.PlayEffect("toast");
        EventManager.GetInstance().DispachEvent(UI.PAUSEVIEW_OPEN);
        btnMusic.Clicked += () => turn(() => audio.MusicOn = !audio.MusicOn);
        btnSound.Clicked += () => turn(() => audio.EffectOn = !audio.EffectOn);
        ViewAction.press(btnHowToPlay, Game.getInstance().showHowToPlay);
        ViewAction.press(btnClose, quit);
        Get<ViewAction>()!.closeBy(goOn, btnContinue);
    }

    /// <summary>The rules that were opened from here go with it, whoever closes it.</summary>
    protected override void Destroyed() => Util.getCurrentCanvas()?.GetBelow<HowToPlayView>()?.Node.Destroy();

    /// <summary>The sound of the press comes after the change: when sounds were just switched off it is silent.</summary>
    private void turn(Action change)
    {
        change();
        audio.PlayEffect("button");
        showSwitches();
    }

    private void showSwitches()
    {
        btnMusic.Get<Image>()!.Picture = lstSp[audio.MusicOn ? 1 : 0];
        btnSound.Get<Image>()!.Picture = lstSp[audio.EffectOn ? 3 : 2];
    }

    private void goOn()
    {
        resume();
        close();
    }

    private void quit()
    {
        btnClose.IsInteractable = false;
        if (!needConfirm)
        {
            board?.forceQuit(null); // the next screen takes the dialog away
            return;
        }
        board?.askToLeave(() => board?.failLevel(FailType.Quit));
        close();
    }

    /// <summary>
    /// Lets the board go on. It waits for this event also when the dialog has given way to the question whether to leave.
    /// </summary>
    private static void resume() => EventManager.GetInstance().DispachEvent(UI.PAUSEVIEW_CLOSED);

    private void close() => Get<ViewAction>()!.close();
}
