/*
 * Checks that a player learns when saving has stopped: on the map by the infoView dialog, in a
 * level by a toast first and the dialog once back on the map.
 */
namespace LanternTiles.Tests;

public class UnsavedTests : GameTest
{
    [Fact]
    public void The_player_is_told_once_that_nothing_is_saved()
    {
        StartMap();
        Store.StopSaving();
        Host.Run(2);
        SavePicture("unsaved");
        Host.Tap("btnRight");
        Host.Run(5);
        // Find throws for a node that isn't there, so this shows that the closed dialog has not
        // come back.
        Assert.Throws<InvalidOperationException>(() => Host.Find("infoView"));
    }

    [Fact]
    public void In_a_level_a_toast_tells_it_and_the_map_more()
    {
        StartLevel(3);
        WaitForPlay();
        Store.StopSaving();
        Host.Run(2);
        SavePicture("unsaved-level");
        Assert.Equal(LanguageMgr.getInstance().GetText("unsaved_toast"), Host.Find("toast").Get<Toast>()!.goText.Value);
        // Long enough for the toast to go by itself.
        Host.Run(8);
        Assert.Throws<InvalidOperationException>(() => Host.Find("toast"));
        StartModule.EnterMapScene();
        Host.WaitForScene("Map");
        Host.WaitFor(() => Scenes.Root.FindBelow("infoView") is not null, 3);
    }
}
