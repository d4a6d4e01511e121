using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>The way from the map into a level. The scene "init" stands in for the map.</summary>
[Collection("Whole game")]
public class PreGameTests : GameTest
{
    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;
    private static PreGame PreGame => Game.preGame;

    public PreGameTests()
    {
        GameStart.enterGame();
        Host.WaitFor(() => StartModule.Instance.IsLoaded);
        PreGame.autoSetCurrentSelectChapterId();
    }

    [Fact]
    public void The_play_button_opens_the_chosen_level_once_however_often_it_is_pressed()
    {
        var entered = 0;
        EventManager.GetInstance().AddEventListener<EVTEnterMission>(GAME.ENTER_MISSION, this, evt => entered += evt!.levelId);
        PreGame.deal(isManual: true, isRevive: false);
        Host.Step();
        Host.Tap("btnGo"); // too early: the dialog still opens
        Host.Run(1);
        Assert.Equal(0, entered);

        var go = Host.Find("btnGo").WorldPosition;
        Host.Tap(go);
        Host.Tap(go);
        Host.Press(Key.Escape);
        Host.WaitForScene("Game", 5);
        Host.Run(3);
        Assert.Equal(1, entered);
        Assert.Equal(1, Game.mahjong.scene2D!.missionInfo.LevelInfo!.getLevelId());
        Assert.Empty(Host.Errors);
    }
}
