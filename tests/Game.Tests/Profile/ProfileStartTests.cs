/*
 * Checks what a start makes of a stored profile: one that is intact, unreadable, odd, failing
 * halfway or exchanged for another. It also covers counting by days and what is kept for the
 * cloud. Restart builds a new player from the store, and FinishConfig then lets it read the parts
 * that need the configuration, so the two are called in that order. Tests that have to prove what
 * reached the disk open the store in a temporary folder and open it again later.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class ProfileStartTests : ProfileTest
{
    /// <summary>
    /// Absent keys are left out, so a start that writes a key of its own shows up as a difference.
    /// </summary>
    private static Dictionary<PROP_KEY, string> Stored() => Enum.GetValues<PROP_KEY>()
        .Where(key => Store.Has(key.ToString())).ToDictionary(key => key, key => Store.Get(key.ToString()));

    [Fact]
    public void A_second_start_reads_everything_back_unchanged()
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Store.Open(folder);
        Restart();
        FinishConfig();
        Player.addCoin(120, "");
        Player.addHeart(-3);
        Player.addItemNum(K_TIME_L_TIP, 2, "");
        Player.addItemNum(K_INFINITE_DASH, 500, "");
        Player.addItemNum(K_PAY_MONEY, 5, "");
        Player.addLtvAccumulated(0.25f, "");
        Player.setMaxMission(0, 7, false, false);
        Player.setStar(0, 6, 3, false);
        Player.setNick("Ann");
        Player.addVideoTimes(2);
        Player.addExtDecorators("tree", "a/b", "c");
        Player.levelStreakData.Increase(true);
        Player.saveLevelStreakInfo();
        // The stored texts and the values the player makes of them are compared separately: a
        // start could change one and leave the other alone. No time passes between the two starts,
        // so what runs out must match too.
        var (before, told) = (Stored(), Tell());

        Store.Close();
        Store.Open(folder);
        Restart();
        FinishConfig();

        Assert.Equal(before, Stored());
        Assert.Equal(told, Tell());
        Assert.Empty(Host.Errors);
        Store.Close();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Asks getItemNum for every key, also for those that are no items, so that a new key is
    /// covered without a change here.
    /// </summary>
    private string Tell() => string.Join('|',
        Player.getNick(), Player.getAvatar(), Player.getMaxLevel(), Player.getAllStar(), Player.hasShowVideoTimes,
        Player.PayMoney, Player.LtvAccumulated, Player.Born, Player.levelStreakData.Streak,
        string.Join(' ', Enum.GetValues<PROP_KEY>().Select(Player.getItemNum)));

    /// <summary>
    /// Each text stands under all keys at once, so every reader meets it, whatever type it expects.
    /// The lists with null inside can be parsed but have no usable entries.
    /// </summary>
    [Theory]
    [InlineData("")] // the cloud's copy of a key that was absent
    [InlineData("?")]
    [InlineData("null")]
    [InlineData("[null]")]
    [InlineData("""{"data":[null],"expireTimes":[null],"units":[null]}""")]
    [InlineData("""{"data":"\ud800"}""")]
    public void What_cant_be_read_gets_its_first_value(string text)
    {
        foreach (var key in Enum.GetValues<PROP_KEY>())
            Store.Set(key.ToString(), text);
        Restart();
        FinishConfig();
        Player.initGaming();
        Run(1);
        Assert.Equal((5, 5, 0, 500), (Player.getHeart(), Player.getStageHeart(), Player.getCoin(), Player.getDust()));
        Assert.Equal((1, 1, 0f), (Player.getMaxLevel(), Player.getBornDays(), Player.PayMoney));
        // Adding to a list that was read from such a text shows that it can still be used and
        // holds nothing from before.
        Player.addItemNum(K_TIME_TIP, 1, "");
        Assert.Equal(1, Player.getItemNum(K_TIME_TIP));
    }

    /// <summary>Of the right kind, but as no game writes them.</summary>
    [Theory]
    [InlineData("2147483647")]
    [InlineData("-2147483648")]
    [InlineData("0001-01-01T00:00:00")]
    [InlineData("9999-12-31T23:59:59")]
    [InlineData("""{"data":[{"chapterId":99,"missionId":-7}],"expireTimes":[{"expireTime":-1,"count":-1}],"isGaming":true,"levelType":77}""")]
    [InlineData("[[1,2],[],null,[3]]")]
    public void Odd_values_dont_stop_the_reading(string text)
    {
        // Two hours ahead of UTC, the first moment of the calendar has no UTC time, so converting
        // it would leave the range of DateTime.
        Host.Zone = TimeZoneInfo.CreateCustomTimeZone("+2", TimeSpan.FromHours(2), "", "");
        foreach (var key in Enum.GetValues<PROP_KEY>())
            Store.Set(key.ToString(), text);
        // One sound value shows that the profile was really read: after a failed start the coins
        // would be 0 and CanSave false.
        Store.Set(nameof(K_COIN), 900);
        Restart();
        FinishConfig();
        Player.initGaming();
        Run(1);
        Assert.Equal((900, true), (Player.getCoin(), Store.CanSave));
        // Texts that can't be parsed may be reported as format or JSON errors; any other exception
        // means that a value got further than it should.
        Assert.DoesNotContain(Host.Errors, error => error.Contains("Exception: ") && !error.Contains("FormatException: ") && !error.Contains("JsonException: "));
    }

    [Fact]
    public void After_an_error_the_run_is_that_of_a_new_player_and_stores_nothing()
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Store.Open(folder);
        // Had the profile been read normally, there would be 4 hearts after the hour: 1, the one
        // due after 20 minutes and two more. The 5 found below are therefore those of a new
        // player.
        Restart((K_COIN, 900), (K_HEART, 1), (K_INCREASE_END_HEART_TIME, Now + 1200));
        Store.Flush(wait: true);
        Wait(3600);
        var bus = EventManager.GetInstance();
        // Restart can't be used here, since it would remove the listener that throws. The wait
        // before makes hearts due, so that init runs into it.
        bus.ClearEventListener();
        bus.AddEventListener(GAME.RISE_HEART, this, _ => throw new InvalidOperationException("while hearts rise"));
        var player = (Game.instance = new Game { adManager = new AdManager() }).player;
        player.init();
        FinishConfig();
        Assert.Equal((0, 5, false), (player.getCoin(), player.getHeart(), Store.CanSave));
        player.addCoin(7, "");
        // Nothing may be written now, or the 7 coins of the substitute player would replace the
        // 900 on the disk.
        Assert.False(Store.Flush(wait: true));

        Store.Open(folder);
        Assert.Equal(("900", "1"), (Store.Get(nameof(K_COIN)), Store.Get(nameof(K_HEART))));
        Store.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Another_profile_leaves_nothing_of_the_old_one()
    {
        FinishConfig();
        Player.setNick("Ann");
        Player.addCoin(1000, "");
        Player.addVideoTimes(3);
        Player.addReminderTimes();
        Player.setMaxMission(0, 9, false, false);
        Player.addHeart(-2);
        // The profile is exchanged in the store while the same player object lives on, so whatever
        // ReloadData forgets to reset would still show the old values.
        foreach (var key in Enum.GetValues<PROP_KEY>())
            Store.Delete(key.ToString());
        Store.Set(nameof(K_COIN), 50);
        var told = 0;
        EventManager.GetInstance().AddEventListener(LOGIN.RELOAD_DATA, this, _ => told++);

        Player.ReloadData();

        Assert.Equal(1, told);
        Assert.Equal(("Player", 50, 0, 0, 1, 5, 0), (Player.getNick(), Player.getCoin(), Player.hasShowVideoTimes,
            Player.pregameReminderTimes, Player.getMaxLevel(), Player.getHeart(), Player.GetNextHeartLeftTime()));
    }

    [Fact]
    public void Days_are_counted_by_the_players_calendar()
    {
        // It is 23:30 for a player two hours ahead of UTC. The day of birth counts as the first,
        // which makes this the third, and the last login was on the same day.
        Host.UtcNow = new DateTime(2026, 6, 1, 21, 30, 0, DateTimeKind.Utc);
        Host.Zone = TimeZoneInfo.CreateCustomTimeZone("+2", TimeSpan.FromHours(2), "", "");
        Restart((K_BORN, "2026-05-30T23:59:00"), (K_LOGIN_TIMES, 4), (K_LOGIN_TIME, "2026-06-01T08:00:00"));
        Assert.Equal((4, false, 3), (Player.LoginTimes, Player.IsTodayFirstLogin, Player.getBornDays()));

        // Half past midnight for the player, though the day in UTC is still the same. The login
        // count goes from 4 to 5 without a new start.
        Wait(3600);
        EventManager.GetInstance().DispachEvent(GAME.GAME_FORGROUND);
        Assert.Equal((5, true, 4), (Player.LoginTimes, Player.IsTodayFirstLogin, Player.getBornDays()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Videos_and_reminders_are_counted_by_the_day(bool isLeftOpen)
    {
        FinishConfig();
        Player.addVideoTimes(2);
        Player.addReminderTimes();
        Run(1);
        Assert.Equal((2, 1), (Player.hasShowVideoTimes, Player.pregameReminderTimes));
        Wait(86400);
        if (!isLeftOpen)
        {
            Restart();
            FinishConfig();
        }
        // When the game was left open, this second is the chance to notice the new day before the
        // next video is counted.
        Run(1);
        Player.addVideoTimes(1);
        // The counts of the day begin anew, while the stored total goes on: 2 + 1 = 3.
        Assert.Equal((1, 0, 3), (Player.hasShowVideoTimes, Player.pregameReminderTimes, Player.getPropInt(K_SHOW_VIDEO_TIMES, 0)));
    }

    [Fact]
    public void Balances_tell_every_change_and_are_stored_at_once()
    {
        Player.addCoin(30, "SIGN");
        Player.addCoin(-50, "USE");
        Player.setCoin(0, "");
        Player.addDust(-900);
        // What is told is the change that took effect: -50 with 30 coins is -30, and -900 with the
        // first 500 dust is -500. Setting the same balance again is told with a change of 0.
        Assert.Equal(["K_COIN 30 30 SIGN", "K_COIN -30 0 USE", "K_COIN 0 0", "K_MAGIC_DUST -500 0"], Changes);
        Assert.Equal(("0", "0"), (Store.Get(nameof(K_COIN)), Store.Get(nameof(K_MAGIC_DUST))));
    }

    [Fact]
    public void Only_changes_go_to_the_cloud()
    {
        // Drops what the start has put there, so that only the calls below count.
        Player.cloudGame.dicPropCache.Clear();
        Player.saveProp(K_REVIEW, "");
        Player.saveProp(K_MAIL_PROGRESS, 1);
        Player.saveProp(K_MAIL_PROGRESS, 2);
        Player.saveProp(K_MAIL_PROGRESS, 2);
        // The cache holds one entry for each key with its last value. An empty text for an absent
        // key is no change, so it is neither cached nor stored.
        Assert.Equal([KeyValuePair.Create(K_MAIL_PROGRESS, "2")], Player.cloudGame.dicPropCache);
        Assert.False(Store.Has(nameof(K_REVIEW)));
        Assert.True(Player.trySaveFirstProp(K_REVIEW, "a"));
        Assert.False(Player.trySaveFirstProp(K_REVIEW, "b"));
    }

    [Fact]
    public void Pieces_of_older_tile_sets_become_faces()
    {
        Restart((K_TILESET_ID_1, 90), (K_TILESET_ID_2, 400));
        // The third set had nothing stored and stays without faces.
        Assert.Equal([21, 42, 0], new[] { 1, 2, 3 }.Select(id => Player.tilesetInfo.GetInfo(id).CollectedPiece.Count));
    }
}
