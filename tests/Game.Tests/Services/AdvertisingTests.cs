/*
 * Checks videos and interstitials from the game's side: who gets paid, when something is shown,
 * and that play goes on exactly once afterwards. Some tests run the shows that come with the game,
 * others put a TestAds network in place before StartMap. Callbacks raise local counters such as
 * paid, failed and went, which are compared after the host has run for a while. Interstitials
 * depend on how far the player has come and on ENTER_GAME events, so tests set the level and send
 * those events before calling LevelExit.AfterInterstitial.
 */
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class AdvertisingTests : PlayTest
{
    private static Game Game => Game.getInstance();
    private static AdManager Ads => Game.adManager;

    /// <summary>The game stands still behind a show, also its clock, and its music goes on afterwards.</summary>
    [Theory]
    [InlineData(14.5f, false)]
    [InlineData(15.5f, true)]
    public void A_show_pays_when_it_was_seen_to_its_end(float seconds, bool isPaid)
    {
        Open(FourInARow);
        Host.WaitFor(Ads.isCanShowVideo);
        var music = AudioManager.getInstance().CurrentMusic;
        // The game's own clock, to be compared after the show.
        var (before, paid, failed) = (Time.Now, 0, 0);
        List<string> told = [];
        foreach (var name in (GAME[])[GAME.VIDEO_IS_SHOWING, GAME.FirstVideo, GAME.VIDEO_REWARDED_FINISHED, GAME.VIDEO_CLOSED])
            EventManager.GetInstance().AddEventListener(name, this, _ => told.Add($"{name}"));

        Ads.showVideo(EventVideoType.FREE_REVIVE, () => paid++, () => failed++);
        // The show ends at about 15 seconds: after 14.5 it is still on and gets closed with
        // Escape, after 15.5 it has been seen.
        Host.Run(seconds);
        Assert.True(Ads.isInAD || isPaid);
        if (!isPaid)
            Host.Press(Key.Escape);
        Host.Run(0.4f);

        Assert.Equal(isPaid ? (1, 0) : (0, 1), (paid, failed));
        // The order counts too: the reward is announced before the closing, and not at all when
        // closed early.
        Assert.Equal(isPaid ? ["VIDEO_IS_SHOWING", "FirstVideo", "VIDEO_REWARDED_FINISHED", "VIDEO_CLOSED"] : ["VIDEO_IS_SHOWING", "FirstVideo", "VIDEO_CLOSED"], told);
        Assert.Equal(isPaid ? 1 : 0, Game.player.hasShowVideoTimes);
        // The host ran for about 15 seconds, but the game's clock may have moved by one at most.
        Assert.InRange(Time.Now - before, 0, 1);
        Assert.Equal((false, music, 1), (Ads.isInAD, AudioManager.getInstance().CurrentMusic, Time.Scale));
        Host.WaitFor(Ads.isCanShowVideo); // the next one
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData("show/last-light")]
    [InlineData("show/race")]
    [InlineData("show/just-one")]
    public void Each_show_finds_all_that_it_plays(string show)
    {
        StartMap();
        Host.FrameTime = 0.05f;
        // Stays null until the stage answers, so that no answer differs from false, a show closed
        // early.
        bool? isSeen = null;
        ShowStage.Open(Assets.Load<Template>(show)!, answer => isSeen = answer);
        // One picture per second of the show, so each scene of it is drawn at least in part.
        for (var second = 1; second <= ShowStage.Length; second++)
        {
            Host.Run(1);
            SavePicture($"{show.Replace('/', '-')}-{second:00}");
        }
        Host.Run(0.5f);
        Assert.True(isSeen);
        Assert.Empty(Host.Errors);
    }

    /// <summary>After some levels, and whatever happens play goes on once.</summary>
    [Theory]
    [InlineData(20, 3, true, 1)]
    [InlineData(20, 2, true, 0)]
    [InlineData(6, 9, true, 0)]
    [InlineData(20, 3, false, 0)]
    [InlineData(20, 3, true, 1, "x")] // as released
    public void Interstitials_come_between_levels(int furthest, int entered, bool isLoaded, int shown, string? rules = null)
    {
        // Without a network in place its count simply stays 0, so the same assertions serve for
        // all rows.
        var ads = new TestAds();
        if (isLoaded)
            AdManager.Network = ads;
        StartMap();
        if (rules is not null)
            SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.InterstitialGameOver, rules);
        Player.splitLevelID(furthest, out var chapter, out var mission);
        Game.player.setMaxMission(chapter, mission, isForce: true, skipSave: false);
        // Shown and closed with Escape beforehand, so that it doesn't get in the way of the
        // interstitial.
        Game.player.showIntersititialTip(null); // the day's tip
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        // Three levels entered are enough and two are not; with level 6 as the furthest, even nine
        // bring nothing.
        for (var i = 0; i < entered; i++)
            EventManager.GetInstance().DispachEvent(GAME.ENTER_GAME);

        var went = 0;
        LevelExit.AfterInterstitial(() => went++);
        // Play goes on at once when nothing is shown, and otherwise waits: 1 - 1 = 0 calls so far.
        Assert.Equal(1 - shown, went);
        Host.Run(1);
        Assert.Equal((1, shown), (went, ads.Interstitials));
        LevelExit.AfterInterstitial(() => went++); // too soon for another
        // The second call comes straight after the first, so it goes on at once and the number
        // shown stays the same.
        Assert.Equal((2, shown), (went, ads.Interstitials));
    }

    /// <summary>Closed early or seen to its end, the game goes on after it, and first tells once how to be rid of it.</summary>
    [Theory]
    [InlineData("false", false)]
    [InlineData("true", true)]
    public void Testers_see_something_between_levels(string setting, bool isShown)
    {
        // Written before StartMap, so that the setting is there when the game starts. With two
        // dollar signs the single braces belong to the JSON and the double ones insert the value.
        File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), $$"""{"TestInterstitials": {{setting}}}""");
        StartMap();
        Player.splitLevelID(70, out var chapter, out var mission);
        Game.player.setMaxMission(chapter, mission, isForce: true, skipSave: false);
        Host.WaitFor(Ads.isCanShowVideo);
        EventManager.GetInstance().DispachEvent(GAME.ENTER_GAME);
        var went = 0;
        LevelExit.AfterInterstitial(() => went++);
        Host.Run(1);
        Assert.Equal((isShown, isShown ? 0 : 1), (Ads.isInAD, went));
        if (isShown)
        {
            // The first Escape closes the interstitial, the second the tip after it; only then
            // must play have gone on.
            Host.Press(Key.Escape);
            Host.Run(1);
            SavePicture("interstitial-tip");
            Host.Press(Key.Escape);
            Host.Run(1);
        }
        Assert.Equal((false, 1), (Ads.isInAD, went));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_network_that_fails_to_show_something_blocks_nothing()
    {
        AdManager.Network = new TestAds { IsBroken = true };
        StartMap();
        Game.player.setMaxMission(9, 0, isForce: true, skipSave: false);
        Host.WaitFor(Ads.isCanShowVideo);
        var (failed, went) = (0, 0);
        // The video can't be shown, so the failure callback must run, once.
        Ads.showVideo(EventVideoType.FREE_REVIVE, null, () => failed++);
        EventManager.GetInstance().DispachEvent(GAME.ENTER_GAME);
        EventManager.GetInstance().DispachEvent(GAME.ENTER_GAME);
        Host.Run(1);
        LevelExit.AfterInterstitial(() => went++);
        Host.Run(1);
        // Both failures have handed control back, and the game doesn't believe itself still in a
        // show.
        Assert.Equal((1, 1, false), (failed, went, Ads.isInAD));
        Host.WaitFor(Ads.isCanShowVideo);
        // One error for the video and one for the interstitial: failures are recorded, not hidden,
        // and do not stop the game.
        Assert.Equal(2, Host.Errors.Count());
    }

    /// <summary>The clock was put right since the last video.</summary>
    [Fact]
    public void A_video_of_tomorrow_blocks_none_today()
    {
        // The last video seems to lie five years ahead. Simply subtracting it from now would give
        // a negative time, which stays below the 60 seconds of waiting for years, so the game must
        // cope with such a value.
        Store.Set(nameof(Player.PROP_KEY.K_LAST_VIDEO_TIME), $"{DateTimeOffset.UtcNow.AddYears(5).ToUnixTimeSeconds()}");
        StartMap();
        Ads.videoCD = 60;
        Host.WaitFor(Ads.isCanShowVideo);
    }
}
