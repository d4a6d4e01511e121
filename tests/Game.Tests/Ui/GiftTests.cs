/*
 * Plays the map with gifts switched on and checks what the daily gift dialog and the boxes on the
 * path pay out. Tests that span several days or starts pass one temporary folder to Restart, so
 * coins, hearts and level progress carry over from start to start. ShowMap asks the map script for
 * a fresh map and waits for it, and StartDay sets the clock between a restart and the opening of
 * the map. The dialogs are then tapped like a player would, and the result is read from Player.
 */
namespace LanternTiles.Tests;

/// <summary>The gift of the day, and the boxes on the path.</summary>
public sealed class GiftTests : GameTest
{
    /// <summary>
    /// Holds the saved game across Restart calls within one test, and is removed with it in
    /// Dispose.
    /// </summary>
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
        // Running total of the coins expected: 70 after day 5, 120 after day 8 and 180 after day
        // 9. The other days add none, so their gifts must leave the total as it was.
        var coins = 0;
        for (var day = 1; day <= 9; day++)
        {
            if (day == 2)
                continue;
            // Day 5 starts ten seconds before midnight. Day 6 therefore comes without a restart:
            // the gift entry at the left wakes up by itself, and the dialog has to be opened from
            // it by a tap.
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
            if (day == 9) // the last one comes in a chest
                Host.Tap("btnTake");
            Host.Run(1);
            coins += day switch { 1 or 3 => 20, 5 => 30, 8 => 50, 9 => 60, _ => 0 };
            // The entry at the left has to be gone again once the gift is taken, or the wait on
            // day 6 would prove nothing.
            Assert.Equal((coins, false), (Player.getCoin(), Host.Find("left").Find("gift")!.IsActive));
        }
        Assert.True(Player.isInfiniteHeart());
        Assert.Equal(4, Player.getItemNum(Player.PROP_KEY.K_ITEM_TIP)); // two at the start
    }

    /// <summary>
    /// The clock has to be set before StartMap, since the gift depends on the day the map sees. The
    /// day fills a single digit of the date, so it must lie between 1 and 9.
    /// </summary>
    private void StartDay(int day, string time)
    {
        Restart(folder);
        Host.UtcNow = DateTime.SpecifyKind(DateTime.Parse($"2026-06-0{day} {time}"), DateTimeKind.Utc);
        StartMap(hasGifts: true);
        // Later days go on from the level and coins that the folder kept; resetting them would
        // spoil the running total.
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
        // Pretends that no video has arrived, so that the dialog opens with its second button
        // hidden.
        Game.getInstance().adManager.hasVideoLoaded = false;
        ShowMap();
        var button = Scenes.Root.FindBelow("btnDouble")!;
        Assert.False(button.IsActive);
        SavePicture("gift-double-later");
        // The button to take the gift must not move when the other one appears, or a tap meant for
        // it could miss.
        var place = Host.Find("btnTake").Position;
        Game.getInstance().adManager.prepareVideo(); // it comes later than the dialog
        Host.WaitFor(() => button.IsActive);
        Assert.Equal(place, Host.Find("btnTake").Position);
        SavePicture("gift-double");
        Host.Tap("btnDouble");
        Host.WaitFor(() => Host.Find("risen").FindBelow("number") is not null);
        Assert.Equal("x40", Host.Find("risen").FindBelow("number")!.Get<Text>()!.Value);
        // The 20 coins of the first gift, doubled, are booked at once, while the counter on screen
        // still shows 0 and catches up later.
        Assert.Equal((40, "0"), (Player.getCoin(), CoinsInSight()));
        Host.Run(5);
        Assert.Equal("40", CoinsInSight());

        string CoinsInSight() => Host.Find("coinText").Get<Text>()!.Value;
    }

    [Fact]
    public void Who_closes_the_gifts_while_the_video_begins_gets_his_in_a_box()
    {
        AdManager.Network = new TestAds();
        StartMap(hasGifts: true);
        Host.WaitFor(Game.getInstance().adManager.isCanShowVideo);
        Game.getInstance().signConfig.data[0].isDouble = "1";
        Player.resetLevel(0, 15, 1000, 3);
        ShowMap();
        Host.Tap("btnDouble");
        Host.Tap("close");
        Host.Run(2);
        // Closing the dialog right after the tap must not cost the doubled gift: the 40 coins are
        // booked, and a GiftView shows them.
        Assert.Equal(40, Player.getCoin());
        Assert.NotNull(Scenes.Root.FindBelow("GiftView"));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_daily_gift_opens_neither_over_the_tutorial_nor_after_a_win()
    {
        StartMap(hasGifts: true);
        SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.SignLevelID, "1");
        ShowMap();
        Assert.Equal((true, false), (Game.getInstance().guide.isGuidePlaying(), IsOffered()));
        Game.getInstance().guide.skipAll();
        // The first map after this win stays without the dialog; the second one, with no new win
        // before it, offers it.
        Player.setMaxMission(0, 2, true, false);
        ShowMap();
        Assert.False(IsOffered());
        ShowMap();
        Assert.True(IsOffered());

        static bool IsOffered() => Scenes.Root.FindBelow("SignView") is not null;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the start gives it
    public void A_box_on_the_path_is_given_once(bool endsBeforeTheMap)
    {
        Restart(folder);
        StartMap(hasGifts: true);
        Player.resetLevel(0, 10, 1000, 3);
        ShowMap();
        SavePicture("gift-path");
        Player.setMaxMission(0, 11, true, false);
        // Winning the level pays nothing yet. The box is paid either on the map or, if the program
        // ends before that, at the next start.
        Assert.Equal(0, Player.getCoin());
        if (!endsBeforeTheMap)
        {
            ShowMap();
            Host.Run(2);
            SavePicture("gift-box");
            Host.Tap("btnTake");
        }
        // The first start shows whether the box got lost, the second whether it is paid again:
        // both must find 30 coins.
        for (var start = 0; start < 2; start++)
        {
            Host.Step();
            Restart(folder);
            StartMap(hasGifts: true);
            Host.Run(3);
            Assert.Equal((30, 2), (Player.getCoin(), Player.getFountainRewardInfo(0)!.rewardNum));
            Assert.Null(Scenes.Root.FindBelow("GiftView"));
        }
    }
}
