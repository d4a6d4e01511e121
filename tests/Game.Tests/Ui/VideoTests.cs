/*
 * Plays the game against a fake ad network and checks what a video brings in a level, on the map
 * and in the shop. The constructor installs the fake before a test opens a scene; ads.IsSeen then
 * decides whether a shown video counts as watched, and ads.Shown counts the videos. A test
 * typically sets stocks, coins or hearts so that an offer must come, waits until a video is
 * loaded, taps, and lets Host.Run pass some game time before it checks. Watch takes an offer
 * through one broken-off and one finished video. Dispose fails a test that left an unexpected
 * error behind.
 */
using System.Numerics;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>What the player gets for videos. Each offer is pressed twice, and again when a video was closed too early.</summary>
public class VideoTests : PlayTest
{
    private readonly TestAds ads = new();

    /// <summary>
    /// Looked up on each use, so a test doesn't go on with a game or player it fetched before a
    /// restart.
    /// </summary>
    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;

    /// <summary>
    /// Network is static, while xunit makes a new instance of this class for each test: every test
    /// thus begins with its own TestAds and with none shown.
    /// </summary>
    public VideoTests() => AdManager.Network = ads;

    public override void Dispose()
    {
        // An error anywhere in the test fails it, even if its own asserts hold. The exception is
        // needed for the config "{" below, which can't be parsed.
        Assert.DoesNotContain(Host.Errors, error => !error.StartsWith("remote ")); // a value that can't be read is one
        base.Dispose();
    }

    [Fact]
    public void A_video_saves_a_level()
    {
        Open(Stuck);
        Player.setItemNum(K_ITEM_SHUFFLE, 0, "TEST");
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
        Watch("btnVideo");
        // Two videos and four taps, yet one revive: the video closed early counted for nothing.
        // The shuffle stock stays at 0, so the help given by the video neither comes from the
        // stock nor is added to it.
        Assert.Equal((1, 0), (Board.retryReviveTimes, Player.getItemNum(K_ITEM_SHUFFLE)));
    }

    /// <summary>The next video takes some seconds. "Give up" doesn't come where "Free" was.</summary>
    [Fact]
    public void Who_closes_a_video_early_and_taps_again_gives_up_no_level()
    {
        // Stays false for the whole test, so no video here earns anything.
        ads.IsSeen = false;
        Open(Stuck);
        WaitForVideo();
        Player.setItemNum(K_ITEM_SHUFFLE, 0, "TEST");
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
        SavePicture("revive-video");
        // A point a quarter of the button's width left of its origin. It is worked out once,
        // before the first tap, so the second tap hits whatever stands there after the dialog has
        // changed. Were that "Give up", FailView would open and the last assert would fail.
        var place = Host.Find("btnVideo").ToWorld(new(-Host.Find("btnVideo").Size.X / 4, 0));
        Host.Tap(place);
        Host.Run(1);
        SavePicture("revive-video-closed");
        Host.Tap(place);
        Host.Run(1);
        SavePicture("revive-video-after");
        Assert.Null(Scenes.Root.FindBelow("FailView"));
    }

    [Fact]
    public void Who_gets_coins_for_a_video_finds_the_offers_as_they_were()
    {
        Open(Stuck);
        WaitForVideo();
        // With neither a shuffle nor coins, the tap on btnShuffle below leads to the shop, where
        // the video offer is.
        Player.setItemNum(K_ITEM_SHUFFLE, 0, "TEST");
        Player.setCoin(0, "TEST");
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
        // Taken before the shop opens, to be compared once the shop has been closed with Escape. A
        // revive dialog that laid itself out anew would move this button.
        var place = Host.Find("btnBack").WorldPosition;
        Host.Tap("btnShuffle");
        Host.Run(1);
        Host.Tap(Host.Find("video").Find("button")!);
        Host.Run(0.7f);
        Assert.Equal(40, Player.getCoin());
        Host.Press(Key.Escape);
        Host.Run(0.5f);
        SavePicture("revive-after-shop");
        Assert.Equal(place, Host.Find("btnBack").WorldPosition);
    }

    /// <summary>
    /// The first case gives two videos from noPurchaseTimes, not purchaseTimes, as this player has
    /// bought nothing. The second has the same number but is switched off, so none is left. The
    /// third can't be parsed and falls back to the built-in three.
    /// </summary>
    [Theory]
    [InlineData("""{"enable":true,"noPurchaseTimes":2,"purchaseTimes":0}""", 2)]
    [InlineData("""{"enable":false,"noPurchaseTimes":2}""", 0)]
    [InlineData("{", 3)] // as released
    public void So_many_videos_a_day_save_a_level(string config, int times)
    {
        Open(FourInARow);
        SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.VideoReviveConfig, config);
        Player.setItemNum(K_ITEM_TIMER, 0, "TEST");
        for (var i = 0; i < times; i++)
            Host.Tap(Offer());
        // With times = 2, two offers were tapped and this opens the third, whose button must be
        // off. With times = 0 the very first one is off already.
        Assert.False(Offer().IsActive);

        Node Offer()
        {
            // Gives the revive of the round before time to finish. Waiting for a video afterwards
            // makes sure that an inactive button means the limit is reached, not that nothing is
            // loaded yet.
            Host.Run(2);
            WaitForVideo();
            Board.showTimeupView();
            Host.Run(1);
            // Returned even when it is inactive, since the caller asks for just that.
            return Host.Find("ReviveView").FindBelow("btnVideo")!;
        }
    }

    [Fact]
    public void A_video_brings_a_heart()
    {
        StartMap();
        WaitForVideo();
        Player.setHeart(1);
        Host.Tap("btnBuyHeart");
        Host.Run(1);
        Watch("video");
        // One heart before and two after: of the two videos that Watch shows, only the finished
        // one pays, and the double taps don't pay twice.
        Assert.Equal(2, Player.getHeart());
    }

    /// <summary>Else a tap on one heart would pay for all of them.</summary>
    [Fact]
    public void A_video_that_comes_later_moves_no_other_offer_of_hearts()
    {
        StartMap();
        // Makes the dialog open as if no video were loaded. The call of prepareVideo further down
        // then has one loaded while the dialog is open.
        Game.adManager.hasVideoLoaded = false;
        Player.setHeart(1);
        Host.Tap("btnBuyHeart");
        Host.Run(1);
        SavePicture("hearts-video-later");
        var places = FindPlaces();
        Game.adManager.prepareVideo();
        WaitForVideo();
        Host.Run(0.5f);
        SavePicture("hearts-video");
        Assert.Equal(places, FindPlaces());
        // Without this, equal places would prove nothing: the video offer must really have
        // appeared between the two measurements.
        Assert.True(Host.Find("video").IsActive);

        // World positions in the order of the children, so a swap of two offers shows as well as a
        // shift.
        Vector2[] FindPlaces() => [.. Host.Find("offers").Children.Select(offer => offer.WorldPosition)];
    }

    [Fact]
    public void After_the_last_video_of_the_day_the_next_one_is_promised_for_tomorrow()
    {
        StartMap();
        WaitForVideo();
        Game.preGame.showChallengeTimesView(needPregame: false);
        Host.Run(1);
        // Set only after the dialog has opened with its offer, so the tap meets a button whose
        // video is no longer allowed.
        Game.adManager.maxVideoTimes = 0; // an offer may still stand
        Host.Tap("btnVideo");
        Host.Run(1);
        SavePicture("tries-no-video");
        Assert.Equal(LanguageMgr.getInstance().GetText("shop_video_tomorrow"), Util.getCurrentCanvas()!.GetBelow<Toast>()!.goText.Value);
        Host.Press(Key.Escape);
        Host.Run(2);
        Game.showTipsOrShop("TEST", "TEST"); // lacks coins
        Host.Run(1);
        SavePicture("shop-no-video");
        // The shop is opened after the limit was reached, so here the button is off from the start
        // instead of answering with a toast.
        Assert.False(Host.Find("video").Find("button")!.IsActive);
    }

    [Fact]
    public void The_shop_has_free_coins_for_some_videos_a_day()
    {
        StartMap();
        SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.ShopVideoConfig, """{"maxTimes":2,"cd":60}""");
        Player.setCoin(0, "TEST");
        Game.showTipsOrShop("TEST", "TEST"); // lacks coins
        Host.Run(1);
        Watch("video");
        // The first video brings 40 coins. The button is off although one more is allowed today,
        // because the cd of 60 has just begun.
        Assert.Equal((40, false), (Player.getCoin(), Host.Find("video").Find("button")!.IsActive));
        Host.Run(61);
        WaitForVideo();
        Host.Tap(Host.Find("video").Find("button")!);
        // Longer than the cd, so what keeps the button off now is maxTimes: both videos are used
        // up, and the coins stand at 40 + 40 = 80.
        Host.Run(62);
        Assert.Equal((80, false), (Player.getCoin(), Host.Find("video").Find("button")!.IsActive));
    }

    /// <summary>
    /// The text must fit the offer: with no video left for the day it may not speak of one.
    /// </summary>
    [Theory]
    [InlineData(1, true, "Watch a video or spend coins for one more try.")]
    [InlineData(0, false, "Spend coins for one more try.")]
    public void One_more_try_is_offered_for_a_video_unless_all_of_today_are_seen(int videos, bool isOffered, string tip)
    {
        StartMap();
        Game.adManager.maxVideoTimes = videos;
        Game.preGame.showChallengeTimesView(needPregame: false);
        var dialog = Scenes.Root.GetBelow<ChallengeTimesView>()!;
        Assert.Equal((isOffered, tip), (dialog.videoOffer.IsActive, dialog.txtTips.Value));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)] // who has a torch needs no other
    public void A_video_brings_a_torch_into_the_level(bool hasTorch, int videos)
    {
        StartMap();
        Game.guide.skipAll();
        Player.resetLevel(0, 15, 1000, 3);
        Unlock(K_ITEM_TORCH);
        Game.preGame.autoSetCurrentSelectChapterId();
        Game.preGame.deal(isManual: true, isRevive: false);
        Host.Run(1);
        if (hasTorch)
            Host.Tap("torch");
        else
            Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        // The listener is added before btnGo is tapped, because the event comes while the level is
        // being entered.
        EVTEnterMission? entered = null;
        EventManager.GetInstance().AddEventListener<EVTEnterMission>(GAME.ENTER_MISSION, this, evt => entered = evt);
        WaitForVideo();
        Host.Tap("btnGo");
        Host.Run(1);
        // Without a torch, btnGo first brings up the offer, and btnWatch then leads on into the
        // level. With one chosen, btnGo goes straight there.
        if (!hasTorch)
            Host.Tap("btnWatch");
        Host.WaitForScene("Game");
        Assert.Equal(videos, ads.Shown);
        Assert.Equal([K_ITEM_TORCH], entered!.items);
        // The torch in use has left the stock: one of two remains for the player who had his own,
        // none for the one who got it by video.
        Assert.Equal(hasTorch ? 1 : 0, Player.getItemNum(K_ITEM_TORCH));

        WaitForPlay();
        Board.forceQuit(null); // before the first move
        // Quitting before the first move gives the torch back, 1 to 2 or 0 to 1. A torch from a
        // video is thus kept like any other.
        Assert.Equal(hasTorch ? 2 : 1, Player.getItemNum(K_ITEM_TORCH));
    }

    [Fact]
    public void The_torch_of_a_video_stays_when_endless_hearts_have_ended_meanwhile()
    {
        StartMap();
        Game.guide.skipAll();
        Player.resetLevel(0, 15, 1000, 3);
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        // With no hearts of his own, the player can start only while the endless ones last. They
        // run out while the offer stands, between btnGo and btnWatch.
        Player.setHeart(0);
        Player.setItemNum(K_INFINITE_HEART, 10, "TEST");
        Game.preGame.autoSetCurrentSelectChapterId();
        Game.preGame.deal(isManual: true, isRevive: false);
        Host.Run(1);
        WaitForVideo();
        Host.Tap("btnGo");
        Host.WaitFor(() => !Player.isInfiniteHeart());
        Host.Tap("btnWatch");
        Host.Run(2);
        // The level can't start without a heart, so HeartView comes instead. The video has been
        // watched, though, and its torch must be in the stock.
        Assert.NotNull(Scenes.Root.FindBelow("HeartView"));
        Assert.Equal(1, Player.getItemNum(K_ITEM_TORCH));

        Host.Press(Key.Escape);
        Host.Run(1);
        Player.setHeart(1);
        Host.Tap("btnGo"); // it comes along
        WaitForPlay();
        // The second btnGo uses the torch from the stock, 1 to 0, and asks for no further video:
        // Shown is still 1.
        Assert.Equal((true, 0, 1), (Board.isUseTorch(), Player.getItemNum(K_ITEM_TORCH), ads.Shown));
        Board.forceQuit(null); // before the first move
        Assert.Equal(1, Player.getItemNum(K_ITEM_TORCH));
    }

    [Fact]
    public void The_torch_for_the_next_try_does_not_burn_on_the_lost_board()
    {
        StartLevel(15);
        WaitForPlay();
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        // Held on to, as Board will be another one once the next try has started.
        var lost = Board;
        lost.tryFirstOp();
        lost.failLevel(FailType.NoMath);
        Host.Run(2);
        Host.Tap("btnAgain");
        Host.Run(1);
        WaitForVideo();
        Host.Tap("btnGo");
        Host.Run(1);
        Host.Tap("btnWatch");
        // The moment that matters: the torch is already given, but the lost board hasn't been
        // replaced yet and could take it.
        Host.WaitFor(() => Game.isLoadingScene);
        Assert.False(lost.hasUseTorchItem);
        WaitForPlay(after: lost);
        Assert.True(Board.isUseTorch());
    }

    [Fact]
    public void The_level_that_brings_the_torch_offers_no_video_for_another()
    {
        StartMap();
        Player.resetLevel(2, 9, 1000, 3);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        Player.normalFailTimes = 1;
        Player.guideInfo.markGuideFinish(39, (int)GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW);
        Game.preGame.autoSetCurrentSelectChapterId();
        Game.preGame.deal(isManual: true, isRevive: false);
        // A video is ready, so the missing offer can't be explained by a lack of ads. If there
        // were an offer, btnGo would stop at it and the scene would not come in time.
        WaitForVideo();
        Host.Run(1);
        Host.Tap("btnGo");
        Host.WaitForScene("Game", 5);
    }

    /// <summary>The torch's button says "free" only while there is a video, and takes no coins for what it called free.</summary>
    [Fact]
    public void A_video_lights_the_torch()
    {
        StartLevel(20);
        WaitForPlay();
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        Player.setCoin(100, "TEST");
        var button = Board.btnTorch;
        // In the first round the video is closed early: no torch burns and the button still says
        // free. In the second it is seen through: the torch burns and the sign goes. The 100 coins
        // stay untouched in both.
        for (var video = 1; video <= 2; video++)
        {
            ads.IsSeen = video == 2;
            Host.WaitFor(() => button.freeFlag.IsActive);
            Host.Tap(button.Node);
            Host.Run(1);
            Host.Tap("btnFree");
            Host.Run(3);
            Assert.Equal(video == 1, button.freeFlag.IsActive); // it stands while the next one is loaded
            Assert.Equal((video == 2, 100), (Board.isUseTorch(), Player.getCoin()));
        }
        Assert.Equal(2, ads.Shown);
        // Only with another video loaded does the last assert say anything; otherwise the sign
        // could be off for want of one.
        WaitForVideo();
        Host.Run(1);
        Assert.False(button.freeFlag.IsActive); // it burns
    }

    [Fact]
    public void The_sign_that_there_is_no_video_goes_when_the_next_one_is_there()
    {
        StartLevel(20);
        WaitForPlay();
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        ads.IsSeen = false;
        Host.WaitFor(() => Board.btnTorch.freeFlag.IsActive);
        Host.Tap("btnTorch");
        Host.Run(1);
        Host.Tap("btnFree");
        // Short enough that the tap after it comes before the next video is loaded, which is what
        // brings up the "offline" sign.
        Host.Run(0.8f);
        Host.Tap("btnTorch");
        Host.WaitFor(() => Scenes.Root.FindBelow("offline") is { IsActive: true });
        WaitForVideo();
        Assert.False(Scenes.Root.FindBelow("offline")!.IsActive);
    }

    [Fact]
    public void A_booster_for_coins_costs_what_it_costs_when_it_is_bought()
    {
        StartLevel(20);
        WaitForPlay();
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        Player.setCoin(100, "TEST");
        Host.Run(1);
        Host.Tap("btnTorch");
        Host.Run(1);
        // The offer opened with 100 coins. The purchase must look at the 50 there are now: nothing
        // is taken and the toast says that the money is lacking.
        Player.setCoin(50, "TEST"); // spent elsewhere while the offer stood
        Host.Tap("btnBuy");
        Host.Run(1);
        Assert.Equal(50, Player.getCoin());
        Assert.Equal(LanguageMgr.getInstance().GetText("toast_noMoney"), Util.getCurrentCanvas()!.GetBelow<Toast>()!.goText.Value);
    }

    [Fact]
    public void The_offer_of_a_torch_ends_with_the_level()
    {
        StartLevel(20);
        WaitForPlay();
        Unlock(K_ITEM_TORCH);
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        Host.WaitFor(() => Board.btnTorch.freeFlag.IsActive);
        Host.Tap(Board.btnTorch.Node);
        Host.Run(1);
        Assert.NotNull(Scenes.Root.GetBelow<ItemVideoPanel>());
        // The level ends while the panel is open. The panel must close with it, or a torch could
        // still be got for a level that is over.
        Board.timeup();
        Host.Run(1);
        Assert.Null(Scenes.Root.GetBelow<ItemVideoPanel>());
    }

    /// <summary>
    /// Goes through the same check that the game has for showing a video. Call it before expecting
    /// an offer, or before concluding from a missing one.
    /// </summary>
    private void WaitForVideo() => Host.WaitFor(() => Game.adManager.isCanShowVideo());

    /// <summary>The first video is closed too early.</summary>
    private void Watch(string offer)
    {
        // Fixed before the first video, so all four taps go to the same spot even if the dialog
        // changes in between.
        var place = Host.Find(offer).GetBelow<Button>()!.Node.WorldPosition;
        for (var video = 1; video <= 2; video++)
        {
            ads.IsSeen = video == 2;
            WaitForVideo();
            Host.Tap(place);
            // The second tap of a hurried player. It must not start another video, or Shown would
            // run ahead of the round. The count starts from 0, so call this only before any other
            // video in the test.
            Host.Tap(place);
            Host.Run(1);
            Assert.Equal(video, ads.Shown);
        }
    }
}
