using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

[Collection("Whole game")]
public class MapTests : GameTest
{
    private static Game Game => Game.getInstance();

    /// <summary>The dialogs that are open, the front-most last.</summary>
    private static string[] Dialogs => [.. Util.getCurrentCanvas()!.AllBelow<ViewAction>().Select(dialog => dialog.Node.Name)];

    public MapTests() => StartMap();

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Fact]
    public void A_tap_on_the_first_level_opens_the_dialog_before_it()
    {
        Host.Tap(Host.Find("now"));
        Host.Step();
        Assert.Equal(["PreGameView"], Dialogs);
        Assert.Equal((0, 1), (Game.preGame.currentSelectChapterId, Game.preGame.currentSelectMissionId));
    }

    [Theory]
    [InlineData(GAME.WIN_SHOW_MAP_SCENE)]
    [InlineData(GAME.SHOW_MAP_SCENE)]
    [InlineData(GAME.SHOW_STAGE_SCENE)]
    [InlineData(GAME.SHOW_TRAIL_SCENE)]
    [InlineData(GAME.SHOW_CLIMBTOWER_SCENE)]
    [InlineData(GAME.SHOW_ACTIVITY_SCENE)]
    public void Every_way_out_of_a_level_leads_to_the_map(GAME way)
    {
        QuickStart.OpenLevel(2);
        Host.WaitForScene("Game");
        EventManager.GetInstance().DispachLuaEvent(way, "{}");
        Host.WaitForScene("Map");
        Host.Run(1);
        Host.Tap("btnPlay");
        Host.Step();
        Assert.Equal(["PreGameView"], Dialogs);
    }
}
