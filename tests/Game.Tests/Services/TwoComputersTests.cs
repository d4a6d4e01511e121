/*
 * Plays the same account from two home folders, "desk" and "sofa", against a local login provider
 * and a local profile server, and checks which saved game survives. StartOn ends the running
 * program and starts it again on the folder of the named computer. A second start under the same
 * name therefore finds the login and game left there. Each test first puts 40 coins on the server
 * from the desk, then makes a differing game with 7 coins on the sofa, so that the login there has
 * to ask which one stays.
 */
using Microsoft.Identity.Client.Extensions.Msal;

namespace LanternTiles.Tests;

/// <summary>One player, two computers, a login in the browser, and a server that keeps his game.</summary>
public sealed class TwoComputersTests : GameTest
{
    private readonly LoginProvider provider = new();
    private readonly ProfileServer server;
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-two-").FullName;

    /// <summary>
    /// The server asks the provider who owns a login, so both must share one provider for the game
    /// to land under "hazel-7".
    /// </summary>
    public TwoComputersTests() => server = new ProfileServer { OwnerOf = provider.WhoHas };

    private static Player Player => Game.getInstance().player;

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        provider.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Starts the program, up to its title screen.</summary>
    private void StartOn(string computer)
    {
        // An existing folder is reused as it is, which is what carries a computer's state over to
        // its next start.
        var home = Directory.CreateDirectory(Path.Combine(folder, computer)).FullName;
        File.WriteAllText(Path.Combine(home, ServiceSettings.FILE),
            $$"""{"Login": "{{provider.Address}}", "LoginClient": "lantern", "CloudSave": "{{server.Address}}"}""");
        Restart(home);
        // The login is kept in a plain file inside the home folder, so each computer has its own
        // and the test needs no key store of the system.
        LoginSecret.Open = () => Storage.Create(new StorageCreationPropertiesBuilder("login", home).WithUnprotectedFile().Build());
        Browser.Asked += page =>
        {
            // The page is fetched on another thread, because the test's thread has to go on
            // stepping the game while the login is answered.
            Task.Run(async () =>
            {
                using var browser = new HttpClient();
                await browser.GetStringAsync(page);
            });
            return true;
        };
        Store.Set(LWConsent.TOS_Agreed, 1);
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.Run(2);
    }

    private void WaitForMap() => WaitForNetwork(() => Scenes.Current == "Map");

    [Fact]
    public void A_player_goes_on_with_his_game_on_a_second_computer()
    {
        StartOn("desk");
        Host.Tap("btnFacebook");
        WaitForMap();
        Player.setMaxMission(0, 5, false, false);
        Player.addCoin(40, "");
        // The sofa may only start once the coins have reached the server. Until the first save the
        // key can be missing, hence the lookup with a default.
        WaitForNetwork(() => server["hazel-7"].GetValueOrDefault("K_COIN") == "40");

        StartOn("sofa"); // where he has played before without an account
        Host.Tap("btnPlay");
        WaitForMap();
        Player.addCoin(7, "");
        StartModule.Instance.show(false, null);
        Host.WaitForScene("Start");
        Host.Run(2);
        Host.Tap("btnFacebook");
        WaitForNetwork(() => Util.getCurrentCanvas()?.FindBelow("SaveChoice") is not null);
        Host.Run(1);
        SavePicture("save-choice-title");
        Host.Tap(Host.Find("here").Find("button")!);
        Host.Run(1);
        // Level 5 and 40 coins are the desk's numbers, so the text must have been filled from the
        // server's game and not from the 7 coins here.
        Assert.Contains("(level 5, 40 coins)", Host.Find("infoView").FindBelow("content")!.GetBelow<Text>()!.Value);
        Host.Tap("btnLeft"); // he thinks better of it
        Host.Run(1);
        KeepGame("cloud");
        WaitForMap();
        // The chosen game replaces the other one: 40 coins, not 47.
        Assert.Equal((5, 40), (Player.getMaxLevel(), Player.getCoin()));
        Player.addCoin(2, "");
        // Saving goes on after the choice, with 40 + 2 coins.
        WaitForNetwork(() => server["hazel-7"]["K_COIN"] == "42");

        StartOn("sofa");
        Host.Tap("btnPlay"); // he is still logged in, and it is the same game
        WaitForMap();
        Assert.True(CloudStorage.Instance.isLogin);
        Assert.Equal(42, Player.getCoin());
        Assert.Empty(Host.Errors);
    }

    /// <summary>The choice comes before there is a map, or on one that the player is about to leave.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_is_asked_which_game_stays_wherever_he_is(bool isLeaving)
    {
        StartOn("desk");
        Host.Tap("btnFacebook");
        WaitForMap();
        Player.addCoin(40, "");
        WaitForNetwork(() => server["hazel-7"].GetValueOrDefault("K_COIN") == "40");

        StartOn("sofa");
        Host.Tap("btnPlay");
        WaitForMap();
        Player.addCoin(7, "");
        Host.Run(3);
        if (isLeaving)
        {
            FaceBookManager.Instance.login(null);
            WaitForNetwork(() => FaceBookManager.Instance.isLogin);
            CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, FaceBookManager.Instance.userId);
            var isAsked = false;
            // Showing the map again from within the event makes the question arrive just as the
            // current map is being replaced.
            EventManager.GetInstance().AddEventListener(EventConfig.LOGIN.SAVE_USER_TO_CHOOSE, this, _ =>
            {
                isAsked = true;
                ScriptHost.Run("MapModule.show()", "test");
            });
            WaitForNetwork(() => isAsked);
            Host.Run(3);
        }
        else
        {
            // A restart on the same folder keeps the 7 coins, and the login then comes from the
            // title screen, before any map is loaded.
            StartOn("sofa");
            Host.Tap("btnFacebook");
        }
        WaitForNetwork(() => Util.getCurrentCanvas()?.FindBelow("SaveChoice") is not null);
        Host.Run(1);
        KeepGame("cloud");
        WaitForMap();
        Host.Run(3);
        Assert.Equal(40, Player.getCoin());
        // The question must not turn up again on the new map.
        Assert.Null(Util.getCurrentCanvas()!.FindBelow("SaveChoice"));
        Assert.Empty(Host.Errors);
    }
}
