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

    /// <summary>Without a server. The second day is missed, and one midnight passes in play.</summary>
    [Fact]
    public void Nine_days_bring_all_seven_gifts()
    {
        var coins = 0;
        for (var day = 1; day <= 9; day++)
        {
            if (day == 2)
                continue;
            if (day != 6)
                StartDay(day, day == 5 ? "23:59:50" : "18:00");
            else
                Host.WaitFor(() => Host.Find("left").Find("gift")!.IsActive);
            if (day == 6)
                Host.Tap(Host.Find("gift").Find("button")!);
            Host.WaitFor(() => Scenes.Root.FindBelow("SignView") is not null);
            Host.Run(1);
            SavePicture($"day-{day}");
            Host.Tap("btnTake");
            Host.Run(4);
            Host.Tap("btnTake");
            Host.Run(1);
            coins += day switch { 1 or 3 => 20, 5 => 30, 8 => 50, 9 => 60, _ => 0 };
            Assert.Equal((coins, false), (Player.getCoin(), Host.Find("left").Find("gift")!.IsActive));
        }
        Assert.True(Player.isInfiniteHeart());
        Assert.Equal(4, Player.getItemNum(Player.PROP_KEY.K_ITEM_TIP)); // two at the start
    }

    private void StartDay(int day, string time)
    {
        Restart(folder);
        Host.UtcNow = DateTime.SpecifyKind(DateTime.Parse($"2026-06-0{day} {time}"), DateTimeKind.Utc);
        StartMap(hasGifts: true);
        if (day > 1)
            return;
        Player.resetLevel(0, 15, 1000, 3);
        ShowMap();
    }

    [Fact]
    public void A_video_doubles_the_gift_of_some_days()
    {
        AdManager.Network = new TestAds();
        StartMap(hasGifts: true);
        Host.WaitFor(Game.getInstance().adManager.isCanShowVideo);
        Game.getInstance().signConfig.data[0].isDouble = "1";
        Player.resetLevel(0, 15, 1000, 3);
        ShowMap();
        SavePicture("gift-double");
        Host.Tap("btnDouble");
        Host.Run(5);
        Assert.Equal("40", Host.Find("rewards").FindBelow("number")!.Get<Text>()!.Value);
        Assert.Equal(40, Player.getCoin());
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
