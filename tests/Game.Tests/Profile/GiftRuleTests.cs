/*
 * Checks the daily gifts and the gifts along the path of missions, by what is stored and what the
 * player receives. StartWith writes the stored texts, restarts the game and puts small gift files
 * in place; FinishConfig then brings the stored state into line with them. The tests read the
 * result from Player and Store, so a state that is right in memory but not saved fails as well.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>Which gift comes when. Today is the first of June.</summary>
public class GiftRuleTests : ProfileTest
{
    /// <summary>
    /// Each entry is gift, taken or not, and day. Gift 1 taken yesterday leads to gift 2; taken
    /// today it gives -1, nothing more until tomorrow. A gap of a day, a full cycle that ended
    /// before today or a date that can't be read clears all entries and begins at 1.
    /// </summary>
    [Theory]
    [InlineData(null, "1,0,0|2,0,0|3,0,0", 1)]
    [InlineData("1,1,2026-05-31|2,0,0|3,0,0", "1,1,2026-05-31|2,0,0|3,0,0", 2)]
    [InlineData("1,1,2026-06-01|2,0,0|3,0,0", "1,1,2026-06-01|2,0,0|3,0,0", -1)]
    [InlineData("1,1,2026-05-30|2,0,0|3,0,0", "1,0,0|2,0,0|3,0,0", 1)] // a day was missed
    [InlineData("1,1,2026-05-29|2,1,2026-05-30|3,1,2026-05-31", "1,0,0|2,0,0|3,0,0", 1)]
    [InlineData("1,1,2026-05-30|2,1,2026-05-31|3,1,2026-06-01", "1,1,2026-05-30|2,1,2026-05-31|3,1,2026-06-01", -1)]
    [InlineData("1,1,2026-05-30|2,1,2026-05-31", "1,1,2026-05-30|2,1,2026-05-31|3,0,0", 3)] // the cycle has grown
    [InlineData("1,1,2026-05-31|2,1,soon|3,0,0", "1,0,0|2,0,0|3,0,0", 1)]
    public void The_cycle_goes_on_from_day_to_day(string? stored, string read, int canSign)
    {
        StartWith(stored);
        Assert.Equal((read, read, canSign), (Player.encodeSignInfo(Player.lstSignInfo), Store.Get(nameof(K_SIGN_INFO)), Player.getCanSignId()));
    }

    /// <summary>The player never ends the program.</summary>
    [Fact]
    public void After_the_last_gift_the_next_day_begins_a_new_cycle()
    {
        StartWith("1,1,2026-05-30|2,1,2026-05-31|3,1,2026-06-01");
        Run(1);
        Assert.Equal(-1, Player.getCanSignId());
        // The clock passes midnight while the game runs on, so the new cycle has to begin without
        // a restart.
        Wait(Util.SECONDS_PER_DAY);
        Run(1);
        Assert.Equal(1, Player.getCanSignId());
    }

    [Theory]
    [InlineData(false, 50, 1)]
    [InlineData(true, 100, 2)]
    public void A_gift_is_given_once(bool isDouble, int coins, int hammers)
    {
        StartWith(null);
        var told = new List<string>();
        EventManager.GetInstance().AddEventListener<EVTSignReward>(GAME.SIGN_REWARD, this, gift => told.Add($"{gift!.boxId} {string.Join(' ', gift.dicReward)}"));
        // The player may own hammers from the start, so only the difference counts.
        var before = Player.getItemNum(K_ITEM_HAMMER);
        Player.sign(3, isDouble, 2, false);
        // The second call finds gift 3 taken, and there is no gift 4 among the three, so neither
        // may pay or send an event.
        Player.sign(3, isDouble, 2, false);
        Player.sign(4, isDouble, 2, false);
        Assert.Equal((coins, hammers), (Player.getCoin(), Player.getItemNum(K_ITEM_HAMMER) - before));
        // The event carries the plain amounts in both cases, 50 coins and 1 hammer, even when the
        // player gets double.
        Assert.Equal(["2 [2, 50] [201, 1]"], told);
        Assert.Equal("1,0,0|2,0,0|3,1,2026-06-01", Store.Get(nameof(K_SIGN_INFO)));
    }

    [Fact]
    public void While_the_server_owes_the_date_there_is_no_gift_and_the_cycle_waits()
    {
        const string cycle = "1,1,2026-05-29|2,0,0|3,0,0";
        // With a time server set but no answer yet, today is unknown. The gap after 2026-05-29
        // must not reset the cycle on a guess.
        IPConfig.LoadConfig(new() { ["TimeEx"] = "https://time.example" });
        StartWith(cycle);
        Assert.Equal((-1, false, cycle), (Player.getCanSignId(), Player.canShowSignView(), Store.Get(nameof(K_SIGN_INFO))));
    }

    [Fact]
    public void A_file_of_gifts_that_cannot_be_read_costs_no_taken_day()
    {
        const string cycle = "1,1,2026-05-31|2,0,0|3,0,0";
        StartWith(cycle);
        // This config has no gifts loaded. Matching the stored cycle against it would wipe the day
        // already taken.
        Game.signConfig = new SignConfig();
        FinishConfig();
        Assert.Equal(cycle, Store.Get(nameof(K_SIGN_INFO)));
    }

    /// <summary>Gifts lie at missions 5, 10 and 15 of chapter 0, 10 of chapter 7, which is new, and 10 of chapter 1. Each is worth 10 coins.</summary>
    [Theory]
    [InlineData(null, 0, 1, """{"0":0,"7":0,"1":0}""", 0)]
    [InlineData(null, 0, 11, """{"0":2,"7":0,"1":0}""", 20)]
    [InlineData("""{"0":1}""", 0, 15, """{"0":2,"7":0,"1":0}""", 10)]
    [InlineData("""{"0":3,"1":0}""", 1, 10, """{"0":3,"1":0}""", 0)]
    [InlineData("""{"0":3,"1":0}""", 1, 11, """{"0":3,"1":1,"7":0}""", 10)]
    [InlineData("""{"1":1}""", 1, 11, """{"1":1}""", 0)] // two of chapter 0 count as given
    [InlineData("1,2|3", 1, 5, """{"0":3,"7":0,"1":0}""", 0)]
    [InlineData("[4]", 1, 11, """{"0":3,"7":0,"1":1}""", 0)]
    public void The_start_gives_what_the_path_still_owes(string? stored, int chapter, int mission, string kept, int coins)
    {
        // The second round stores nothing itself and starts from what the first one left: the same
        // coins show that nothing is paid twice. A gift is due once the mission is passed: at
        // mission 11 those of 5 and 10 are, 2 * 10 = 20 coins, while at 15 the third is not.
        // Stored texts that are no map of chapters are turned into one and pay nothing.
        for (var start = 0; start < 2; start++)
        {
            StartWith(null, stored, () => Player.setMaxMission(chapter, mission, true, false));
            Assert.Equal((kept, coins), (Store.Get(nameof(K_FOUNTAIN_REWARD)), Player.getCoin()));
            stored = null;
        }
    }

    [Fact]
    public void A_chapter_that_stands_twice_in_the_file_of_the_path_counts_once()
    {
        StartWith(null);
        var stored = Store.Get(nameof(K_FOUNTAIN_REWARD));
        // Chapter 0 is now listed twice; the stored counts must still come out the same.
        Game.fountainConfig.data = [.. Game.fountainConfig.data, Game.fountainConfig.data[0]];
        Player.resetFountain();
        Assert.Equal(stored, Store.Get(nameof(K_FOUNTAIN_REWARD)));
    }

    /// <summary>
    /// Null leaves the stored text as it is, which lets a test start again from its own result. The
    /// order matters: the texts are stored before Restart, and the progress is set by prepare
    /// before FinishConfig, which settles what is owed.
    /// </summary>
    private void StartWith(string? cycle, string? fountain = null, Action? prepare = null)
    {
        if (cycle is not null)
            Store.Set(nameof(K_SIGN_INFO), cycle);
        if (fountain is not null)
            Store.Set(nameof(K_FOUNTAIN_REWARD), fountain);
        Restart();
        prepare?.Invoke();
        Game.signConfig = new SignConfig { data = [.. new[] { 1, 2, 3 }.Select(day => new SignDataUnit { Id = day, reward = ["2|50", "201|1"] })] };
        Game.signConfig.init();
        Game.fountainConfig = new FountainConfig { data = [At(0, 5, 10, 15), At(7, 10), At(1, 10)] };
        FinishConfig();

        static FountainUnit At(int chapter, params int[] missions) =>
            new() { chapterId = chapter, missions = [.. missions.Select(mission => new FountainMissionUnit { missionId = mission, reward = "2,10" })] };
    }
}
