/*
 * Takes the game through whole logins against a LoginProvider on this machine: the browser, the
 * renewal, the store for secrets and the ways in which a login fails. Prepare restarts the game on
 * the same folder, so a second Start plays the part of the next run. The login works on other
 * threads in real time, while Host.UtcNow is moved by hand to let days go by. WaitFor joins the
 * two by stepping the game until a condition holds.
 */
using System.Collections.Concurrent;
using System.Net.Sockets;
using System.Text;
using System.Web;
using Microsoft.Identity.Client.Extensions.Msal;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class LoginTests : GameTest
{
    private readonly LoginProvider provider = new();
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-login-").FullName;
    private readonly List<string> pages = [];
    /// <summary>
    /// A login that succeeds raises finished through the event bus, and one that fails raises
    /// failed through the callback. Both go on counting over restarts within a test.
    /// </summary>
    private int finished, failed;

    public LoginTests() => Start();

    /// <summary>
    /// Looked up at each use, so a test does not hold on to an instance from before a restart.
    /// </summary>
    private static FaceBookManager Login => FaceBookManager.Instance;

    public override void Dispose()
    {
        base.Dispose();
        provider.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <param name="keeps">The system has a store for secrets.</param>
    private void Start(bool keeps = true)
    {
        Prepare(keeps);
        GameStart.makeServices();
        _ = new Node("Canvas", Scenes.Root) { Size = Screen.Size, Position = Screen.Centre };
    }

    private void Prepare(bool keeps)
    {
        // The restart comes first, so that the store, the settings and the listener set below
        // belong to the new run.
        Restart(folder);
        // The store is a plain file in the folder and so outlives a restart. Without a store,
        // opening it throws as on a system that has none.
        LoginSecret.Open = keeps
            ? () => Storage.Create(new StorageCreationPropertiesBuilder("login", folder).WithUnprotectedFile().Build())
            : () => throw new MsalCachePersistenceException("none here");
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), $$"""{"Login": "{{provider.Address}}", "LoginClient": "lantern"}""");
        EventManager.GetInstance().AddEventListener(LOGIN.FACEBOOK_LOGIN_FINISED, this, _ => finished++);
    }

    /// <summary>The player visits the pages that the game opens.</summary>
    private void FollowPages() => Browser.Asked += page =>
    {
        // The visit runs on another thread, so the game can go on stepping and receive the
        // player's return. The client follows the redirects, and pages gets the text of the last
        // page. Returning true tells the game that a browser has opened.
        Task.Run(async () =>
        {
            using var browser = new HttpClient();
            pages.Add(await browser.GetStringAsync(page));
        });
        return true;
    };

    private void LogIn()
    {
        // Waits for either counter to grow, so it can be used several times in one test. Which one
        // grew is for the test to check.
        var before = finished + failed;
        Login.login(() => failed++);
        WaitFor(() => finished + failed > before);
    }

    private string AskForProof()
    {
        // Null means that no answer has come yet, while an empty text is an answer: there is no
        // proof to be had.
        string? proof = null;
        Login.getIdentityToken(text => proof = text);
        WaitFor(() => proof is not null);
        return proof!;
    }

    /// <summary>The provider needs real time.</summary>
    private void WaitFor(Func<bool> condition)
    {
        // Up to 2000 rounds with 5 ms of sleep each, so a condition that does not come true fails
        // after ten seconds or a little more.
        for (var i = 0; i < 2000 && !condition(); i++, Thread.Sleep(5))
            Host.Step();
        Assert.True(condition());
    }

    [Fact]
    public void A_login_renews_itself_for_sixty_days_and_asks_only_when_that_is_refused()
    {
        FollowPages();
        LogIn();
        Assert.Contains("signed in. The forest is waiting", pages[0]);
        Assert.Equal("hazel-7", provider.WhoHas(AskForProof()));
        WaitFor(() => Login.userName != "");
        Assert.Equal(("hazel-7", "Hazel", "https://pictures.test/hazel.png"), (Login.userId, Login.userName, Login.headUrl));

        Start();
        Host.UtcNow = Host.UtcNow.AddDays(58);
        var questions = provider.Asked.Count;
        Login.login(null);
        // The login finishes without a step of the game and without a request. The provider is
        // needed again just below, when a fresh proof is wanted.
        Assert.Equal((2, questions), (finished, provider.Asked.Count)); // nobody was asked
        Assert.Equal("hazel-7", provider.WhoHas(AskForProof()));

        // This is day 117.5 after the first login but 59.5 after the last renewal, so the sixty
        // days count from the renewal. The path "/login" has still been visited once.
        Host.UtcNow = Host.UtcNow.AddDays(59.5);
        LogIn();
        Assert.Equal((3, 1), (finished, provider.Asked.Count(path => path == "/login")));

        // Now 61 days have passed and the provider refuses to renew, so the player is sent to the
        // login page a second time.
        Host.UtcNow = Host.UtcNow.AddDays(61);
        provider.EndLogins();
        FollowPages();
        LogIn();
        Assert.Equal((4, 2), (finished, provider.Asked.Count(path => path == "/login")));
        var proof = AskForProof();
        // The token itself must not get into the log, but the provider's reason for refusing must.
        Assert.DoesNotContain(Host.Logged, entry => entry.Message.Contains(proof));
        Assert.Contains(Host.Logged, entry => entry.Message.Contains("This login is over"));
    }

    /// <summary>A second system on the same computer, or a wrong zone, puts the clock hours off.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(-5)]
    public void A_proof_lasts_for_its_hour_though_the_clock_is_wrong(int hoursAhead)
    {
        // With 2 the provider is two hours behind, and its token would seem to have ended an hour
        // ago by the game's clock. With -5 it would seem to last for six hours.
        provider.Now = () => Time.UtcNow.AddHours(-hoursAhead);
        FollowPages();
        LogIn();
        var proof = AskForProof();
        // The steps add up: at 30 minutes the proof is the same, at 61 its hour is over, and a
        // clock set back by ten hours also calls for a new one.
        foreach (var (minutes, isSame) in new[] { (30, true), (31, false), (-600, false) })
        {
            Host.UtcNow = Host.UtcNow.AddMinutes(minutes);
            var next = AskForProof();
            Assert.Equal(isSame, next == proof);
            proof = next;
        }
    }

    [Fact]
    public void Without_a_store_for_secrets_a_login_lasts_for_the_run()
    {
        Start(keeps: false);
        FollowPages();
        LogIn();
        // The hour of the first proof is over, so this one needs a renewal from what the run still
        // holds in memory. After the next start that is gone, and the proof is empty.
        Host.UtcNow = Host.UtcNow.AddHours(2);
        Assert.Equal("hazel-7", provider.WhoHas(AskForProof()));
        Start(keeps: false);
        Assert.False(Login.isUserIdStorage);
        Assert.Equal("", AskForProof());
    }

    [Fact]
    public void A_login_that_is_not_kept_takes_the_place_of_the_one_before()
    {
        FollowPages();
        LogIn();
        // The first login was kept and is still known in this run, which has no store. The second
        // one cannot be kept, and the first must not come back in its place after another start.
        Start(keeps: false);
        Assert.True(Login.isUserIdStorage);
        Host.UtcNow = Host.UtcNow.AddDays(61);
        FollowPages();
        LogIn();
        Start(keeps: false);
        Assert.False(Login.isUserIdStorage);
    }

    [Fact]
    public void Questions_at_the_same_time_make_one_renewal()
    {
        FollowPages();
        LogIn();
        Host.UtcNow = Host.UtcNow.AddHours(1);
        List<string> proofs = [];
        for (var i = 0; i < 3; i++)
            Login.getIdentityToken(proofs.Add);
        // The provider accepts each renewal once, so three separate requests would spoil each
        // other. A single distinct proof shows that the three questions shared one answer.
        WaitFor(() => proofs.Count == 3);
        Assert.Equal("hazel-7", provider.WhoHas(Assert.Single(proofs.Distinct())));
    }

    [Fact]
    public void Other_callers_do_not_keep_the_player_from_coming_back()
    {
        List<TcpClient> callers = [];
        var replies = new ConcurrentQueue<string>();
        Browser.Asked += page =>
        {
            var door = new Uri(HttpUtility.ParseQueryString(new Uri(page).Query)["redirect_uri"]!);
            // One caller says nothing, one asks for an icon, one guesses the state, and one sends
            // a line of 100,000 letters without an end. The two whole requests end in a line
            // break, and just those are expected to be answered.
            foreach (var request in new[] { "", "GET /favicon.ico HTTP/1.1\r\n\r\n", "GET /?state=guessed&code=1 HTTP/1.1\r\n\r\n", "GET /?" + new string('a', 100_000) })
            {
                var caller = new TcpClient("127.0.0.1", door.Port);
                callers.Add(caller);
                caller.Client.Send(Encoding.ASCII.GetBytes(request));
                if (request.EndsWith('\n'))
                    Task.Run(() => replies.Enqueue(new StreamReader(caller.GetStream()).ReadLine()!));
            }
            return true;
        };
        // Added after the other callers, so the player's own visit comes when they are already at
        // the door. They stay open until the login is done.
        FollowPages();
        LogIn();
        Assert.Equal((1, 0), (finished, failed));
        Assert.Equal(["HTTP/1.1 404 Not Found", "HTTP/1.1 404 Not Found"], replies);
        callers.ForEach(caller => caller.Dispose());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the page was closed, and nobody tells of it
    public void Who_does_not_come_back_from_the_browser_plays_on(bool cancels)
    {
        var isOpen = false;
        // The assignment is also the value returned, so the handler notes the call and reports an
        // open browser.
        Browser.Asked += _ => isOpen = true;
        Login.login(() => failed++);
        Assert.StartsWith("Opening", Host.Find("wait").Get<Text>()!.Value);
        WaitFor(() => isOpen);
        Assert.StartsWith("Your browser is open", Host.Find("wait").Get<Text>()!.Value);
        Host.Run(1);
        // Without a tap on cancel, 180.5 seconds pass together with the second before, and the
        // login then has to give up by itself.
        if (cancels)
            Host.Tap("btnCancel");
        else
            Host.Run(179.5f);
        WaitFor(() => failed == 1);
        Host.Run(1);
        Assert.Null(Util.getCurrentCanvas()!.GetBelow<LoginWaitView>());
        Assert.False(Login.isLogin);
    }

    [Fact]
    public void Without_a_browser_nobody_is_sent_there()
    {
        Browser.Asked += _ => false;
        LogIn();
        // The handler reported that no browser opened, so the text stays at its first stage and
        // does not speak of an open one.
        Assert.StartsWith("Opening", Host.Find("wait").Get<Text>()!.Value);
        Assert.Equal((0, 1), (finished, failed));
    }

    [Fact]
    public void Whoever_runs_the_provider_reads_why_it_lets_nobody_in()
    {
        // The provider sends this back in the redirect as the description of the error. The player
        // just sees the login fail, and the words go to the log.
        provider.Refusal = "Hazel has no ticket";
        FollowPages();
        LogIn();
        Assert.Equal((0, 1), (finished, failed));
        Assert.Contains(Host.Logged, entry => entry.Message.Contains("Hazel has no ticket"));
    }

    [Fact]
    public void The_settings_connect_an_account()
    {
        // Prepares a new run but leaves the start to StartMap, since this test needs the real map
        // with its settings.
        Prepare(keeps: true);
        StartMap();
        FollowPages();
        Host.Tap("btnSettings");
        Host.Run(1);
        SavePicture("settings-account");
        Host.Tap("btnLogin");
        // The name arrives separately from the login, so the test waits for it before it looks at
        // the view.
        WaitFor(() => Login.userName != "");
        Host.Run(1);
        SavePicture("settings-connected");
        Assert.Equal("Hazel", Host.Find("userName").Get<Text>()!.Value);
        Assert.Equal("https://pictures.test/hazel.png", Game.getInstance().player.getAvatar());
    }

    [Fact]
    public void Tokens_are_only_fetched_from_safe_addresses()
    {
        // The provider's description now names an unencrypted address on another host. The login
        // has to fail before any page is opened, which the empty list shows.
        provider.TokenAddress = "http://provider.test/token";
        FollowPages();
        LogIn();
        Assert.Equal((0, 1), (finished, failed));
        Assert.Empty(pages);
    }
}
