/*
 * Starts the whole game on a headless host and checks what survives a restart and where the game
 * takes its time from. Each test makes its own host, and those that start twice give both hosts
 * the same folder, so the second start finds what the first one saved. The clock tests answer the
 * time request from a local server, or do without one, and compare Game.now with the time of the
 * device. Because those replies come over a real connection, their loops sleep between steps.
 */
using System.Net;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

[Collection("Whole game")]
public sealed class GameStartTests : IDisposable
{
    private static readonly DateTime Start = new(2026, 6, 1, 10, 0, 0, DateTimeKind.Utc);

    private readonly string folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Returns once loading is done. The caller has to dispose the host, and must do so before it
    /// starts the next one on the same folder.
    /// </summary>
    private HeadlessHost StartGame()
    {
        var host = new HeadlessHost(folder: folder);
        GameStart.enterGame();
        host.WaitFor(() => StartModule.Instance is { IsLoaded: true }, 2);
        return host;
    }

    /// <summary>
    /// Holds only the keys that have been stored, so a key that is added or lost by a restart makes
    /// the comparison fail as well.
    /// </summary>
    private static Dictionary<Player.PROP_KEY, string> Profile() => Enum.GetValues<Player.PROP_KEY>()
        .Where(key => Store.Has(key.ToString())).ToDictionary(key => key, key => Store.Get(key.ToString()));

    [Fact]
    public void Without_a_network_a_new_player_gets_a_profile_that_the_next_start_reads_back()
    {
        Dictionary<Player.PROP_KEY, string> first;
        using (var host = StartGame())
        {
            Assert.Equal("init", Scenes.Current);
            Assert.NotEmpty(Game.getInstance().missionConfig.units);
            Assert.Equal((5, 0, 1), (Game.getInstance().player.getHeart(), Game.getInstance().player.getCoin(), Game.getInstance().player.getMaxLevel()));
            Assert.False(Game.getInstance().IsServerTime);
            Assert.InRange(Game.now(true) - Util.getTimeStamp(true), -1, 1);
            Assert.Empty(host.Errors);
            Game.getInstance().player.addCoin(30, "");
            first = Profile();
        }
        using (var host = StartGame())
        {
            Assert.Equal(30, Game.getInstance().player.getCoin());
            Assert.Equal(first, Profile());
            Assert.Empty(host.Errors);
        }
    }

    [Fact]
    public void The_terms_are_asked_at_the_first_start_only()
    {
        // The first start shows the terms and a start button; the second, on the same folder, goes
        // straight to the play button.
        using (var host = ShowTitle())
        {
            host.Tap("terms");
            host.Tap("btnStart");
        }
        using (var host = ShowTitle())
        {
            host.Tap("btnPlay");
            host.WaitForScene("Loading", 1);
        }

        HeadlessHost ShowTitle()
        {
            var host = new HeadlessHost(folder: folder);
            InitializeOnLoad.Initialize();
            host.WaitForScene("Start");
            host.Run(2);
            return host;
        }
    }

    /// <summary>
    /// The reply counts milliseconds: 1,780,311,600 seconds are 11:00 UTC on the day of Start,
    /// which is at 10:00. A reply that can't be such a time leaves the clock of the device in
    /// force.
    /// </summary>
    [Theory]
    [InlineData("{\"time\": 1780311600000}", true, 3600)] // an hour ahead of the device
    [InlineData("{\"time\": 1780311600000000}", false, 0)] // microseconds
    [InlineData("{\"time\": \"soon\"}", false, 0)]
    [InlineData("no JSON", false, 0)]
    public void The_clock_is_the_servers_where_that_tells_the_time(string reply, bool isServerTime, int ahead)
    {
        var address = $"http://localhost:{NetworkTests.FreePort()}/";
        using var server = new HttpListener { Prefixes = { address } };
        server.Start();
        // Begins to listen before the game starts and answers a single request.
        _ = Answer();
        using var host = new HeadlessHost { UtcNow = Start };
        IPConfig.LoadConfig(new JsonObject { ["TimeEx"] = address });
        GameStart.enterGame();
        // Gives the reply up to five seconds of real time, 500 rounds of 10 milliseconds.
        for (var i = 0; i < 500 && !StartModule.Instance.IsLoaded; i++, Thread.Sleep(10))
            host.Step();

        Assert.Equal(isServerTime, Game.getInstance().IsServerTime);
        Assert.InRange(Game.now(true) - Util.getTimeStamp(true), ahead - 10, ahead + 10);
        var player = Game.getInstance().player;
        // An empty reply after the start must neither replace the player nor change where the time
        // comes from.
        EventManager.GetInstance().DispachEvent(EventConfig.HTTP.HTTP_SYSTEM_TIME, new NetworkManager.HttpRespData());
        host.Run(1);
        Assert.Equal((player, isServerTime), (Game.getInstance().player, Game.getInstance().IsServerTime));
        SecretDoor.isTimeTest = true;
        SecretDoor.timeTestDelta = 50;
        Assert.Equal(Util.getTimeStamp(true) + 50, Game.now(true));

        async Task Answer()
        {
            var response = (await server.GetContextAsync()).Response;
            response.OutputStream.Write(System.Text.Encoding.UTF8.GetBytes(reply));
            response.Close();
        }
    }

    [Fact]
    public void Only_the_server_moves_the_clock_that_it_has_set()
    {
        using var server = new ContentServer();
        using var host = new HeadlessHost();
        var start = Util.getTimeStamp(true);
        Tell(start);
        IPConfig.LoadConfig(new JsonObject { ["TimeEx"] = server.Address + "/time" });
        GameStart.enterGame();
        WaitFor(() => StartModule.Instance.IsLoaded);
        host.Step();
        Game.getInstance().player.addHeart(-3);

        server.Files.Clear(); // the network isn't back yet
        host.UtcNow = host.UtcNow.AddDays(400);
        host.Minimise();
        host.Restore();
        WaitFor(() => server.Asked.Count == 3);
        Assert.InRange(Game.now(true) - start, 0, 100);
        // The device has jumped 400 days, which would have filled the hearts; two of five show
        // that growth follows the time of the server.
        Assert.Equal(2, Game.getInstance().player.getHeart());
        Tell(start + 3600);
        WaitFor(() => Game.now(true) - start >= 3600);
        Assert.InRange(Game.now(true) - start, 3600, 3700);
        Assert.Equal((true, 5), (Game.getInstance().IsServerTime, Game.getInstance().player.getHeart()));

        // The three zeros after the number turn seconds into milliseconds.
        void Tell(long seconds) => server.Files["/time"] = System.Text.Encoding.UTF8.GetBytes($$"""{"time": {{seconds}}000}""");

        // Calls the condition once more after the loop, so it must not change anything.
        void WaitFor(Func<bool> condition)
        {
            for (var i = 0; i < 3000 && !condition(); i++, Thread.Sleep(1))
                host.Step();
            Assert.True(condition());
        }
    }

    [Fact]
    public void Time_asleep_counts_although_the_time_since_the_start_stands_still()
    {
        using var host = StartGame();
        Game.getInstance().player.addHeart(-2);
        host.Step();
        var before = Game.now(true);
        // Three intervals pass for two missing hearts, so the count also has to stop at the
        // maximum. The game learns of the jump when it is restored, as no step is run in between.
        host.UtcNow = host.UtcNow.AddSeconds(3 * Player.SECOND_EVERY_HEART);
        host.Minimise();
        host.Restore();
        Assert.Equal(before + 3 * Player.SECOND_EVERY_HEART, Game.now(true));
        Assert.Equal(Player.MAX_HEART, Game.getInstance().player.getHeart());
    }
}
