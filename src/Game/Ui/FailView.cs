/*
 * Plays the fail sound and offers two ways on: quitting the lost level or starting it again at
 * once with fresh data and the full time limit.
 */
namespace LanternTiles;

/// <summary>The level is lost.</summary>
public class FailView : Behaviour
{
    public Button btnBack = null!, btnAgain = null!;

    private LevelInfo levelInfo = new();

    // TODO: what was lost
    public void init(EVTFailMission e, PreGame.MissionInfo missionInfo)
    {
        levelInfo = e.levelInfo;
        // Other level types leave the player just the way back.
        btnAgain.Node.IsActive = levelInfo.LevelType is LevelType.Normal or LevelType.Adventure;
    }

    protected override void Started()
    {
        AudioManager.getInstance().PlayEffect("fail");
        btnBack.Clicked += () => Game.getInstance().mahjong.scene2D?.forceQuit(levelInfo);
        btnAgain.Clicked += playAgain;
    }

    private static void playAgain()
    {
        // TODO: by the dialog before the level
        var (mahjong, preGame) = (Game.getInstance().mahjong, Game.getInstance().preGame);
        // Reset comes first, so that it can't undo the time limit set after it.
        mahjong.currentData.Reset();
        mahjong.currentData.RestTime = preGame.missionInfo.LimitTime;
        mahjong.show(null, true, false);
    }
}
