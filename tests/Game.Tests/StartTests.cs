/*
 * Drives the program from the logo over the title screen to the map, including its terms, quit
 * question, failed downloads and forced update. ShowTitle brings each test that needs the screen
 * to it, after which the tests tap nodes by name and step the host. Several tests dispatch loading
 * events themselves in place of the real services. Whatever replaces a service has to be set
 * before ShowTitle, which starts the program.
 */
using System.Text.Json.Nodes;
using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class StartTests : GameTest
{
    private void ShowTitle(bool areTermsAccepted = true)
    {
        // Without the stored consent the title screen offers the terms and "btnStart" first.
        if (areTermsAccepted)
            Store.Set(LWConsent.TOS_Agreed, 1);
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Logo", 1);
        Host.WaitForScene("Start", 5);
        Host.Run(2);
    }

    [Fact]
    public void The_title_screen_follows_the_logo_and_its_button_goes_down_with_a_sound()
    {
        ShowTitle();
        Assert.Equal("Audio/bgm4.ogg", Music.Clip?.Name);
        var button = Host.Find("btnPlay");
        Assert.True(IsAmber(ColourOf(button)));

        var clicks = 0;
        button.Get<Button>()!.Clicked += () => clicks++;
        Host.Tap(button);
        Assert.Equal(1, clicks);
        Assert.Contains(Sounds.Playing, voice => voice.Clip.Name == "Audio/button.ogg");
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // no service answers at all
    public void A_new_player_accepts_the_terms_presses_play_and_reaches_the_map(bool isNetworkSilent)
    {
        // A null resource is allowed here and simply is not disposed.
        using var silence = isNetworkSilent ? new SilentNetwork() : null;
        List<string> scenes = [];
        Scenes.Loaded += scenes.Add;
        ShowTitle(areTermsAccepted: false);
        Host.Tap("btnStart"); // not before the box is ticked
        Host.Run(0.5f);
        Host.Tap("terms");
        Host.Tap("btnStart");
        Host.Run(0.5f);

        var start = Time.UnscaledNow;
        // Answering one failure with another makes two events call for the next step. The exact
        // list of scenes below would show a scene that was loaded twice.
        EventManager.GetInstance().AddEventListener(GAME.REMOTE_VERSION_FAILED, this, // more than one event says that loading goes on
            _ => EventManager.GetInstance().DispachEvent(GAME.CONFIG_HOTUPDATE_FAILED));
        Host.Tap("btnPlay");
        Host.WaitForScene("init", 12);
        // With a silent network each step also waits 10 ms of real time, since time-outs there do
        // not follow the game's clock alone. The 600 steps then give at least 6 seconds.
        for (var i = 0; i < 600 && Scenes.Current == "init"; i++, Thread.Sleep(isNetworkSilent ? 10 : 0))
            Host.Step();
        Assert.Equal(["Logo", "Start", "Loading", "init", "Map"], scenes);
        Assert.True(isNetworkSilent || Time.UnscaledNow - start < 3);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Escape_asks_before_the_player_leaves()
    {
        ShowTitle();
        Host.Press(Key.Escape);
        // The first press brings the question and the second takes it away, so the play button can
        // be reached again.
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Host.Tap("btnPlay"); // the question has gone
        Assert.False(Loop.IsQuitWanted);
        Host.WaitForScene("Map");
        StartModule.Instance.show(false, null);
        Host.WaitForScene("Start");
        Host.Press(Key.Escape);
        Host.Run(1);
        Host.Tap("btnLeft");
        Assert.True(Loop.IsQuitWanted);
    }

    [Fact]
    public void Who_cannot_log_in_plays_without_the_cloud()
    {
        ShowTitle();
        FaceBookManager.Instance.isUserIdStorage = true;
        Host.Tap("btnPlay");
        Host.WaitForScene("Loading", 1);
    }

    [Fact]
    public void A_failed_download_is_tried_again_when_the_player_wants_it()
    {
        FirebaseManager.Cloud = new SilentCloud(); // holds the loading up
        ShowTitle();
        Host.Tap("btnPlay");
        Host.WaitForScene("Loading");
        Host.Run(1);
        var tries = 0;
        EventManager.GetInstance().AddEventListener(GAME.HOTUPDATE_ERROR_CONTINUE_CLICKED, this, _ => tries++);
        // Two rounds show that the question comes back after a second failure and that each tap
        // asks for one more try, not for several.
        for (var i = 1; i <= 2; i++)
        {
            EventManager.GetInstance().DispachEvent(GAME.ASSETBUNDLE_HOTUPDATE_FAILED);
            Host.Run(1);
            Host.Tap("btnOK");
            Assert.Equal(i, tries);
        }
        EventManager.GetInstance().DispachEvent(GAME.DOWNLOAD_PER_CONFIG_FINISHED, new EVTDownloadPerConfig { totalCount = 3, leftCount = 1 });
        Host.Run(0.6f);
        // One of three files is left, so two thirds of this stage's 0.125 are added to the 0.375
        // before it: about 0.458.
        Assert.Equal(0.375f + 0.125f * 2 / 3, Host.Find("progressInner").Get<Image>()!.FillAmount, 0.001f);
        EventManager.GetInstance().DispachEvent(GAME.CONFIG_HOTUPDATE_FINISHED, new EVTHotUpdateFinished { totalCount = 3 });
        Host.WaitForScene("Map");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_version_that_is_too_old_leads_only_to_the_store()
    {
        ShowTitle();
        StartScene.showForceUpdateView();
        Host.Run(1);
        // The view covers the title screen, so the tap cannot reach the button and the host
        // throws.
        Assert.Throws<InvalidOperationException>(() => Host.Tap("btnPlay"));
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Null(Scenes.Root.FindBelow("btnLeft")); // no question behind it
        Scenes.Load("Loading");
        Host.Run(1);
        IPConfig.LoadConfig(new JsonObject { ["DownloadPage"] = "https://example.com/new" });
        var pages = new HashSet<string>();
        // Add returns true for a new address, which serves as the handler's answer that the page
        // was opened.
        Browser.Asked += pages.Add;
        Host.Tap("btnUpdate");
        Assert.Equal("https://example.com/new", Assert.Single(pages));
        Assert.NotNull(Game.getAssetBundleByName("common"));
    }

    /// <summary>
    /// Both ends of a range count, so 1.4 lies in 1.2 to 1.4 and in 1.4 to 1.4. An entry that is no
    /// object ("?") is passed over, and one with an empty or missing end matches nothing. A version
    /// that cannot be read ("old") voids the whole list, even though the next range would fit. Text
    /// that is no JSON list blocks nobody.
    /// </summary>
    [Theory]
    [InlineData("""[{"minVersion": "1.2", "maxVersion": "1.4"}]""", true)]
    [InlineData("""["?", {"minVersion": "1.4", "maxVersion": "1.4"}]""", true)]
    [InlineData("""[{"minVersion": "1.5", "maxVersion": "1.9"}, {"minVersion": "", "maxVersion": "2.0"}, {"maxVersion": "2.0"}]""", false)]
    [InlineData("""[{"minVersion": "old", "maxVersion": "2.0"}, {"minVersion": "1.2", "maxVersion": "2.0"}]""", false)]
    [InlineData("""{"minVersion": "1.2", "maxVersion": "2.0"}""", false)]
    [InlineData("404", false)]
    [InlineData("<html>", false)]
    public void A_version_in_the_list_is_too_old(string list, bool isTooOld) => Assert.Equal(isTooOld, StartScene.isTooOld(list, "1.4"));

    /// <summary>Left of the label.</summary>
    private SKColor ColourOf(Node button)
    {
        using var picture = Host.TakePicture();
        using var pixels = SKBitmap.FromImage(picture);
        var place = button.ToWorld(new(-120, 0));
        // World coordinates grow upwards and picture rows downwards, so the height is turned
        // round.
        return pixels.GetPixel((int)place.X, (int)(Screen.Size.Y - place.Y));
    }

    /// <summary>
    /// The limits leave room for shading: (250, 170, 40) passes, while white fails on green and
    /// blue.
    /// </summary>
    private static bool IsAmber(SKColor colour) => colour is { Red: > 220, Green: > 120 and < 220, Blue: < 120 };
}
