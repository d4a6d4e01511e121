using System.Numerics;
using static LanternTiles.LossInfoView;

namespace LanternTiles;

/// <summary>The level is lost: back to where it was chosen, or try it again. The next screen takes the dialog away.</summary>
public class FailView : Behaviour
{
    /// <summary>Pixels by which the panel is lower without the button that tries the level again.</summary>
    private const float HeightOfAgain = 132;

    public Node panel = null!;
    public Button btnBack = null!, btnAgain = null!;
    public LossInfoView lossInfoView = null!;
    public Text txtTitle = null!, txtWhat = null!;

    /// <summary>Sits on the panel where goblins live in the level.</summary>
    public Node goGoblin = null!;

    private LevelInfo levelInfo = new();

    private static Game game => Game.getInstance();

    public void init(EVTFailMission e, PreGame.MissionInfo missionInfo)
    {
        levelInfo = e.levelInfo;
        tellWhy(isLeft: e.failType == FailType.Quit, game.mahjong.scene2D is { hasGoblins: true });
        lossInfoView.init(new LossInfo
        {
            missionInfo = missionInfo, levelInfo = levelInfo, useAnim = true, streak = e.streak,
            removeNormalTilesNum = game.mahjong.scene2D?.takenUnits.clearedTilesNum ?? 0,
        });
        if (levelInfo.LevelType == LevelType.Normal)
            game.player.normalFailTimes++;
        btnAgain.Node.IsActive = levelInfo.LevelType is LevelType.Normal or LevelType.Adventure;
        if (!btnAgain.Node.IsActive)
            panel.Size -= new Vector2(0, HeightOfAgain);
    }

    /// <summary>Who has left on purpose needs no comfort, and only goblins can get away with something.</summary>
    private void tellWhy(bool isLeft, bool hasGoblins)
    {
        var texts = LanguageMgr.getInstance();
        goGoblin.IsActive = hasGoblins;
        txtTitle.Value = texts.GetText(isLeft ? Language.LanguageID.fail_title_left : Language.LanguageID.fail_title);
        txtWhat.Value = texts.GetText(hasGoblins && !isLeft ? Language.LanguageID.fail_goblins : Language.LanguageID.fail_lost);
    }

    protected override void Started()
    {
        AudioManager.getInstance().PlayEffect("fail");
        ViewAction.press(btnBack, goBack);
        ViewAction.press(btnAgain, tryAgain);
        Get<ViewAction>()!.onBack(btnBack.Click);
    }

    private void goBack()
    {
        choose();
        if (levelInfo.LevelType == LevelType.Normal)
            LevelExit.SettlePiggyGain(levelInfo.Normal);
        LevelExit.AfterInterstitial(() => LevelExit.Leave(levelInfo, EVTShowMapScene.Reason.FAIL, EVTShowStageScene.Reason.LOSE));
    }

    private void tryAgain()
    {
        choose();
        LevelExit.AfterInterstitial(() =>
        {
            btnAgain.IsInteractable = btnBack.IsInteractable = true; // the player may close the dialog that comes
            game.preGame.deal(isManual: true, isRevive: false);
            EventManager.GetInstance().DispachEvent(EventConfig.GAME.RETRY_MISSION, new EVTRetryMission(levelInfo));
        });
    }

    /// <summary>One way excludes the other.</summary>
    private void choose() => btnAgain.IsInteractable = btnBack.IsInteractable = false;
}
