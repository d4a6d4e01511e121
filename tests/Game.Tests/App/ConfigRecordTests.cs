/*
 * Checks the lookup rules of the configuration records: how they sort, clamp, fall back and lay
 * one text over another. Most tests read a small JSON text, call init where the record has to
 * prepare its data, and then compare lookups with expected values. No game or host is started, so
 * the rules can be followed from the numbers in each test alone.
 */
namespace LanternTiles.Tests;

public class ConfigRecordTests
{
    [Fact]
    public void Missions_are_in_the_order_of_their_level_numbers()
    {
        // The ids are strings and come out of order. They have to be sorted as numbers, since as
        // text "10" would come before "9" and "12" before "3".
        var config = Json.Read<MissionConfig>("""
            {"units":[{"ChapterID":"10","LevelID":"1","MapID":"5"},{"ChapterID":"9","LevelID":"12","MapID":"12"},
            {"ChapterID":"9","LevelID":"3","MapID":"33"},{"ChapterID":"9","LevelID":"7","MapID":"77"}]}
            """);
        config.init();

        Assert.Equal([9, 10], config.chapterList.Select(unit => int.Parse(unit.ChapterID)));
        // A mission is the place in the sorted chapter, counted from 1, and not the LevelID:
        // levels 3, 7 and 12 are missions 1, 2 and 3, and a fourth gives -1.
        Assert.Equal([33, 77, 12, -1], new[] { 1, 2, 3, 4 }.Select(mission => config.getMapId(9, mission)));
        Assert.Equal(-1, config.getMapId(11, 1));
        Assert.Null(config.tryGetMissionUnit(9, 0));
    }

    /// <summary>
    /// Streaks beyond the ends take the nearest end, so -2 finds 0 and 7 finds 5. Between them a
    /// gap such as 4 finds nothing.
    /// </summary>
    [Theory]
    [InlineData(-2, 0)]
    [InlineData(3, 3)]
    [InlineData(4, null)]
    [InlineData(7, 5)]
    public void Only_an_exact_streak_has_a_correction_between_the_ends(int streak, int? found)
    {
        var config = Json.Read<InGameConfig>("""{"FailLayoutStreakUnits":[{"Streak":0},{"Streak":3},{"Streak":5}]}""");
        Assert.Equal(found, config.GetFailLayoutStreakConfigUnit(streak)?.Streak);
    }

    [Fact]
    public void Shuffle_rates_go_by_segment_and_difficulty()
    {
        var config = Json.Read<InGameConfig>("""
            {"PurchaseShuffleRateUnits":[{"PurchaseType":2,"ShuffleRate":[0.3],
            "DifficultShuffleRates":[{"Difficult":4,"ShuffleRate":[0.9]}]}]}
            """);
        // Difficulty 4 has rates of its own; difficulty 1 has none and falls back to those of the
        // purchase type.
        Assert.Equal([0.9f], config.GetPurchaseShuffleRate(2, 4)!);
        Assert.Equal([0.3f], config.GetPurchaseShuffleRate(2, 1)!);
        Assert.Null(config.GetPurchaseShuffleRate(3, 1));
    }

    /// <summary>
    /// The unit with the highest Times that isn't above the number of fails is taken: 10 fails find
    /// 6, while 1 is below the first and finds none.
    /// </summary>
    [Theory]
    [InlineData(1, null)]
    [InlineData(4, 4)]
    [InlineData(10, 6)]
    public void Items_are_given_by_the_number_of_fails(int times, int? found)
    {
        var config = Json.Read<DynamicItemConfig>("""
            {"data":[{"Times":2,"weight":[1],"item":["101||102"]},{"Times":4},{"Times":6}]}
            """);
        config.init();
        Assert.Equal(found, config.GetUnit(times)?.Times);
        Assert.Equal([101, 102], config.data[0].getItems(0)!);
    }

    [Fact]
    public void Snow_reads_its_pairs_and_keeps_them_when_the_next_text_is_broken()
    {
        var snow = new SnowConfig();
        snow.init("""{"data":[{"SnowShowUp":["3|10","8|20"],"SnowCycle":"5|9"}]}""");
        // The text "5" lacks its second number. The whole text has to be read before anything is
        // replaced, or the pairs from the first text would be lost here.
        Assert.Throws<FormatException>(() => snow.init("""{"data":[{"SnowCycle":"5"}]}"""));
        Assert.Equal([(3, 10), (8, 20)], snow.Config.GenerateTimings);
        Assert.Equal((5, 9), snow.Config.RegenerateTiming);
    }

    /// <summary>
    /// A section reads from-to-limit, so 15 falls into 11-20 and gets 5. A value outside all
    /// sections, or a section without a limit, gets initMagicNum, which is 2.
    /// </summary>
    [Theory]
    [InlineData("1-10-3,11-20-5", 15, 5)]
    [InlineData("1-10-3,11-20-5", 25, 2)]
    [InlineData("1-10", 5, 2)]
    public void Magic_tiles_are_limited_by_section(string sections, int value, int most)
    {
        var boss = new BossConfigUnit { maxMagicNum = sections, initMagicNum = 2 };
        boss.init();
        Assert.Equal(most, boss.GetMaxMagicNum(value));
    }

    /// <summary>
    /// With three guided levels out of ten, the first ten times go through all in order. After that
    /// the other seven take turns, so 10 and 17, which are seven apart, both give index 3. Negative
    /// times give the first level.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(3, 3, 3)]
    [InlineData(3, 4, 4)]
    [InlineData(3, 9, 9)]
    [InlineData(3, 10, 3)]
    [InlineData(3, 17, 3)]
    [InlineData(0, -4, 0)]
    [InlineData(0, 12, 2)]
    [InlineData(10, 11, 1)] // all are guided: they simply take turns
    public void A_dungeon_offers_its_guided_levels_first(int guided, int times, int index)
    {
        var config = new AdventureConfig();
        config.AddDungeonUnit(new AdventureDungeonUnit { id = 1, GuideLevelNum = guided });
        for (var i = 0; i < 10; i++)
            config.AddLevelUnit(new AdventureLevelMapUnit { LevelMap = 1 });
        Assert.Equal(index, config.GetLevelIndex(1, times));
        Assert.Equal(-1, config.GetLevelIndex(2, times));
    }

    [Fact]
    public void An_activity_is_laid_over_the_last_one()
    {
        var config = new FestivalAdventureActivityConfig();
        config.init("""
            {"overallConfig":{"data":[{"TileSet":4},{"TileSet":5}]},"levelConfig":{"data":[{"Level":5,"Map_id":1}]},
            "challengeLevelConfig":{"data":[{"Level":5,"Map_id":2},{"Level":5,"Map_id":3}]}}
            """);
        // The empty list and the parts that this text leaves out keep what the first text set. For
        // level 5 the challenge map goes before the ordinary one, and the first of the two
        // challenge entries counts.
        config.init("""{"overallConfig":{"data":[]}}""");
        Assert.Equal(4, config.OverallConfig.Unit?.TileSet);
        Assert.Equal(2, config.GetLevelConfig(5)?.Map_id);
    }

    /// <summary>
    /// One round lasts 48 + 24 hours, which is 259,200 seconds, and is open for the first 172,800.
    /// The start itself still belongs to the time before: at 0 no issue has begun, and issue 2
    /// begins at 259,201.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(100_000, true, 1)]
    [InlineData(200_000, false, 1)]
    [InlineData(259_200, false, 1)]
    [InlineData(259_201, true, 2)]
    public void The_streak_event_opens_again_and_again(int elapsed, bool isOpen, int issue)
    {
        var config = Json.Read<StreakConfig>(
            """{"timingInfo":{"StartAt":1000000,"ContinueTimeHour":48,"IdleTimeHour":24}}""");
        config.init();
        config.updateStatus(1_000_000 + elapsed);
        Assert.Equal((isOpen, issue), (config.timingInfo.isOpen, config.timingInfo.issue));
    }

    /// <summary>
    /// Without a difficulty the last condition that has been reached counts: 3-9 is still before
    /// 3-10 and takes the entry of 1-1. Difficulty 2 goes to hardReward whatever the progress.
    /// </summary>
    [Theory]
    [InlineData(3, 9, 0, 1)]
    [InlineData(3, 10, 0, 3)]
    [InlineData(3, 10, 2, 200)]
    public void Boxes_go_by_difficulty_then_by_progress(int chapter, int mission, int difficulty, int price)
    {
        var config = Json.Read<RewardConfig>("""
            {"hardReward":[{"difficultLevel":1,"data":[{"id":1,"cost_coin":100}]},{"difficultLevel":2,"data":[{"id":1,"cost_coin":200}]}],
            "data":[{"condition":{"ChapterID":0,"LevelID":1}},{"condition":{"ChapterID":1,"LevelID":1},"data":[{"id":0},{"id":1,"cost_coin":1}]},
            {"condition":{"ChapterID":3,"LevelID":10},"data":[{"id":1,"cost_coin":3}]}]}
            """);
        Assert.Equal(price, config.getRewardUnit(chapter, mission, 1, difficulty)?.cost_coin);
    }

    [Fact]
    public void A_shared_guide_serves_the_levels_that_name_it()
    {
        var guide = Json.Read<GuideData>("""
            {"data":[{"guideID":7,"chapterId":1,"missionId":2},{"guideID":8,"chapterId":1,"missionId":2},
            {"StageLevel":3,"chapterId":0,"missionId":1,"preGameunits":[]}],
            "specialData":[{"specialTrigger":"BossEnter","guideID":9}],"guideMissionDatas":[{"guideID":7,"units":[{"id":2}]}]}
            """);
        // Guides 7 and 8 both name this level and the first one serves it. Its units come from
        // guideMissionDatas by the id 7.
        var mission = guide.getGuideMission(new LevelInfo(LevelType.Normal, new LevelInfoNormal(1, 2)));
        var stage = guide.getGuideMission(new LevelInfo(LevelType.Stage, stage: new LevelInfoStage(1, 3)));

        Assert.Equal(2, mission?.units?[0].id);
        Assert.Null(mission?.preGameunits);
        Assert.Empty(stage!.preGameunits!);
        Assert.Equal(9, guide.getGuideMission((int)Guide.SpecialTrigger.BossEnter)?.guideID);
        Assert.Null(guide.getGuideMission((int)Guide.SpecialTrigger.MagicShow));
    }

    [Fact]
    public void Challenges_are_counted_by_the_day()
    {
        // This moment is 80,000 seconds into its UTC day of 86,400, so a minute later is still the
        // same day.
        const long today = 1_700_000_000;
        var info = new AdventureInfo();
        info.AddChallengeTimes(today, 2);
        Assert.Equal(2, info.GetChallengeTimes(today + 60));
        Assert.Equal(0, info.GetChallengeTimes(today + Util.SECONDS_PER_DAY));
    }
}
