namespace LanternTiles.Tests;

/// <summary>The gift of the day, and the boxes on the path.</summary>
public sealed class GiftTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;

    private static Player Player => Game.getInstance().player;

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void ShowMap()
    {
        ScriptHost.Run("MapModule.show()", "test");
        Host.WaitFor(() => !Game.isLoadingScene);
        Host.Run(3);
    }

    [Fact]
    public void A_win_opens_the_box_that_waits_at_its_level()
    {
        StartMap(hasGifts: true);
        Player.resetLevel(0, 14, 1000, 3);
        Player.setMaxMission(0, 15, true, false);
        ShowMap();
        SavePicture("gift-day");
        Host.Tap("btnTake");
        Host.Run(4);
        SavePicture("gift-of-day");
        Host.Tap("btnTake");
        Host.Run(1);
        Assert.Equal(20, Player.getCoin());
        SavePicture("gift-path");
        Player.setMaxMission(0, 16, true, false);
        ShowMap();
        Host.Run(3);
        SavePicture("gift-box");
        Assert.Equal((70, 3), (Player.getCoin(), Player.getFountainRewardInfo(0)!.rewardNum));
        Host.Tap("btnTake");
        ShowMap();
        Assert.Equal(70, Player.getCoin());
    }
}
