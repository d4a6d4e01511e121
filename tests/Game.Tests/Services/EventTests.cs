/*
 * Checks which events reach the analytics, product, tracking and attribution services, and in what
 * words. RecordedEvents takes the place of the real sink, and StartGame brings the game to its
 * loaded state and empties the record, so that a test sees just what it causes. The later tests
 * restart the game with a settings file that sends the events to a file or a collector, and look
 * at what arrived there.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;
using static LanternTiles.EventService;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class EventTests : GameTest
{
    private static readonly LevelInfo Road = new(LevelType.Normal, new(3, 12));
    /// <summary>
    /// The expected texts give this level as rank=2, mapid=5. None of the figures here is 5, so
    /// they are not passed on unchanged.
    /// </summary>
    private static readonly LevelInfo Burrow = new(LevelType.Adventure, adventure: new(2, 0, 4, 1));

    private readonly string folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
    private readonly RecordedEvents events;

    public EventTests() => events = RecordedEvents.Start();

    public override void Dispose()
    {
        // The base ends first, so the folder goes only when the test base is done with it.
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void StartGame()
    {
        // The terms count as accepted before the game starts, so no question stands in the way.
        // The record is cleared last, which drops what the loading told.
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        Host.WaitFor(() => StartModule.Instance.IsLoaded);
        events.Clear();
    }

    /// <summary>
    /// Each row has the name on the bus, its record and the events that analytics should get,
    /// joined by " | ". An empty text means that analytics hear nothing. For example, 42 tiles fall
    /// into odd31to50, and the win box tells item 2 as 45 coins but leaves item 101 out.
    /// </summary>
    public static TheoryData<Enum, object, string> Told => new()
    {
        { GAME.COMPLETE_MISSION, new EVTCompleteMission { levelInfo = Road, chapter = 3, mission = 12, mode = 2, star = 3, tileNum = 42, time = 70, hasWand = true },
            "LevelWin D1=Chapter_3_Level_12 | Chapter_3_Level_12_Win | Chapter_3_Level_12_Star3 | Chapter_3_Level_12_DTGetTime0 | "
            + "LevelTime Chapter_3_Level_12=70 | ElfWinStar3 ElfWinStar3=Chapter_3_Level_12 | OddTilesElf odd31to50=Chapter_3_Level_12" },
        { GAME.COMPLETE_MISSION, new EVTCompleteMission { levelInfo = Burrow }, "Adventure_Win rank=2, mapid=5" },
        { GAME.FAIL_MISSION, new EVTFailMission(Road) { failType = FailType.Quit, mode = 1 },
            "Chapter_3_Level_12_Quit | Chapter_3_Level_12_Fail | RuneFail RuneFail=Chapter_3_Level_12" },
        { GAME.TIME_UP, new EVTTimeout(Burrow), "Adventure_Lose rank=2, mapid=5, level=2, reason=TimeUp" },
        { GAME.TIME_UP, new EVTTimeout(new(LevelType.Stage)), "" },
        { GAME.STREAK_FINISH, new EVTStreakFinish { chapter = 3, mission = 12, streak = 7 }, "" }, // without a pet
        { GAME.RISE_HEART, new EVTRiseHeart { delta = 5, type = RiseHeartType.Buy, cost = 90 }, "RiseHeart RiseHeart=BuyRefill | BuyRefill BuyRefill=90" },
        { GAME.RISE_HEART, new EVTRiseHeart { delta = 1, type = RiseHeartType.Time }, "" },
        { GAME.USE_ITEM, new EVTUseItem(Road) { item = K_ITEM_HAMMER, free = true }, "" },
        { GAME.GAIN_WIN_BOX, new EVTGainWinBox { levelInfo = Road, cost = 30, items = new() { [2] = 45, [101] = 1 } }, "EarnCoin Box30=45" },
        { GAME.INTERSTITIAL_AD_SHOWN, new EVTInterstitialShown { param = new(EventInterstitialADType.LevelEnd, [37], []) }, "ADS_Int_LevelEnd37" },
        { GAME.INTERSTITIAL_AD_SHOWN, new EVTInterstitialShown(), "ADS_Int_Return" },
        { GAME.PROP_CHANGE, new EVTPropChange { key = "K_COIN" }, "" },
    };

    /// <summary>
    /// The rows are left out of test discovery, so their records need not be serialisable.
    /// </summary>
    [Theory]
    [MemberData(nameof(Told), DisableDiscoveryEnumeration = true)]
    public void Analytics_are_told_what_the_bus_tells(Enum name, object record, string expected)
    {
        StartGame();
        // The events are read right after this call with no time run, so the listeners have to
        // answer within the dispatch.
        EventManager.GetInstance().DispachEvent(name, record);
        Assert.Equal(expected, string.Join(" | ", events[Analytics]));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_streak_is_told_up_to_the_last_gift_of_the_pet()
    {
        StartGame();
        // The pet has gifts for streaks of one to five, so a streak of seven is told as five.
        // Without a pet the same event tells nothing, as a row of Told shows.
        Game.getInstance().petStreakConfigStr = """{"StreakNum": ["1_101|1", "2_101|1", "3_101|1", "4_101|1", "5_101|1"]}""";
        EventManager.GetInstance().DispachEvent(GAME.STREAK_FINISH, new EVTStreakFinish { chapter = 3, mission = 12, streak = 7 });
        Assert.Equal(
            ["Chapter_3_Level_12_Streak_5", "Streak stage=Chapter_3_Level_12, num=5", "Chapter_3_Level_12_Streak_maxTimes_3"], events[Analytics]);
    }

    [Fact]
    public void An_error_in_the_services_never_reaches_the_sender()
    {
        StartGame();
        // The sink is replaced after the start, so the coins are what meets the broken one.
        EventServices.Sink = new BrokenEvents();
        Game.getInstance().player.addCoin(5, "gift");
        Assert.Equal(5, Game.getInstance().player.getCoin());
        // The coins show that the sender was not interrupted, and the logged error shows that the
        // broken sink was really called.
        Assert.NotEmpty(Host.Errors);
    }

    /// <summary>
    /// No platform means analytics, tracking and attribution together; 1, 3 and 4 choose one of
    /// them each, and 2 reaches none of the four. The product service gets nothing in any row.
    /// </summary>
    [Theory]
    [InlineData(null, true, true, true)]
    [InlineData(1, true, false, false)]
    [InlineData(2, false, false, false)]
    [InlineData(3, false, true, false)]
    [InlineData(4, false, false, true)]
    public void An_event_chooses_its_services(int? platform, bool toAnalytics, bool toTracking, bool toAttribution)
    {
        StartGame();
        AppsFlyerManager.GetInstance()!.initSDK();
        TrackEventManager.track("x", platform is null ? [] : new() { ["TRACK_PLATFORM"] = platform });
        Assert.Equal((toAnalytics, toTracking, toAttribution, false), (Has(Analytics), Has(Tracking), Has(Attribution), Has(Product)));
        // The number that chooses the service is not itself passed on as a parameter.
        Assert.DoesNotContain("x TRACK_PLATFORM=1", events[Analytics]);

        bool Has(EventService service) => events[service].Any();
    }

    [Theory]
    [InlineData("US", true)]
    [InlineData("DE", false)]
    public void Attribution_ends_where_the_law_asks_for_consent(string country, bool isLeft)
    {
        Host.Country = country;
        Store.Set(LWConsent.TOS_Agreed, 1);
        // The player has agreed to advertising in both countries, so the difference comes from the
        // country and not from the answer.
        Store.Set(LWConsent.Targeting_Ads_Agreed, 1);
        // Has to be in place before initSDK, because the campaign is told from within Start.
        AppsFlyerManager.Service = new KnownCampaign();
        StartGame();
        AppsFlyerManager.GetInstance()!.initSDK();
        // The campaign's name becomes a property of the player, under the short name c.
        Assert.Contains("player c=spring", events[Analytics]);
        Game.dealGDPR();
        AppsFlyerManager.track("x", "v1", "1");
        Assert.Equal(isLeft, events[Attribution].Any());
    }

    [Fact]
    public void Little_memory_is_told_to_all_that_watch_the_game()
    {
        StartGame();
        Host.WarnOfMemory();
        Assert.All([Analytics, Product, Tracking], service => Assert.Equal(["lowMemory"], events[service]));
    }

    [Fact]
    public void A_setting_names_a_file_which_has_everything_when_the_program_has_ended()
    {
        // The settings are written before the restart so that the new run finds them. The second
        // Restart ends that run, and after it the file must be complete.
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), """{"Events": "events.jsonl"}""");
        Restart(folder);
        StartGame();
        FirebaseManager.LogEvent("Größe", Parameter.Create("text", "a \"b\""), Parameter.Create("number", 3));
        Restart(folder);
        var lines = File.ReadAllLines(Path.Combine(folder, "events.jsonl")).Select(line => JsonNode.Parse(line)!.AsObject()).ToList();
        var line = lines.Single(line => (string?)line["event"] == "Größe");
        Assert.Equal("""{"text":"a \u0022b\u0022","number":3}""", line["with"]!.ToJsonString());
        Assert.Equal("Analytics", (string?)line["service"]);
        Assert.Contains(lines, line => (string?)line["event"] == "session");
        Assert.Contains(lines, line => (string?)line["event"] == "EndSession");
    }

    /// <summary>A collector gets names and values, and one that is silent holds nobody up.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_setting_names_a_collector(bool isAnswering)
    {
        using var collector = new ContentServer { Behaviour = isAnswering ? ContentServer.Fault.None : ContentServer.Fault.SilentAtOnce };
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), $$"""{"Events": "{{collector.Address}}", "EventHeaders": "api-key=abc"}""");
        Restart(folder);
        StartGame();
        FirebaseManager.LogEvent("found", Parameter.Create("text", "a lantern"));
        // The clock starts after the event is logged, so it measures the ending of the run, which
        // a silent collector could hold up.
        var clock = Stopwatch.StartNew();
        Restart(folder);
        Assert.InRange(clock.Elapsed.TotalSeconds, 0, 2); // half a second, and what else ends
        Assert.Contains("/v1/logs", collector.Asked);
        // The dot does not match a line break, hence the pair (.|\n). The pattern also fixes the
        // order: the header, then the value, then the event's name.
        if (isAnswering)
            Assert.Matches("api-key: abc(.|\n)*a lantern(.|\n)*found", string.Concat(collector.Requests));
    }

    /// <summary>
    /// Answers within Start, so the test need not wait for a campaign.
    /// </summary>
    private sealed class KnownCampaign : IAttribution
    {
        public void Start(Action<string> told) => told("""{"campaign": "spring"}""");
        public void Stop() { }
    }

    /// <summary>
    /// Logging throws but Close does not, so a test can still end in the usual way.
    /// </summary>
    private sealed class BrokenEvents : IEventSink
    {
        public void Log(EventService service, string name, Parameter[] parameters) => throw new InvalidOperationException("out of order");
        public void SetUser(EventService service, Parameter[] properties) => throw new InvalidOperationException("out of order");
        public void Close() { }
    }
}
