/*
 * Pins down how levels are numbered and how a LevelInfo stores its numbers, by named infos or in
 * its Stage part. The two numberings exist side by side, so each is checked in both directions.
 */
namespace LanternTiles.Tests;

public class LevelInfoTests
{
    /// <summary>
    /// Chapters count from 0 and differ in length: chapter 0 ends at 15, chapter 3 runs from 51 to
    /// 75, so its mission 25 is 50 + 25.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(0, 15, 15)]
    [InlineData(1, 1, 16)]
    [InlineData(2, 20, 50)]
    [InlineData(3, 1, 51)]
    [InlineData(3, 25, 75)]
    [InlineData(4, 25, 100)]
    public void Chapter_and_mission_give_the_level_and_back(int chapter, int mission, int level)
    {
        Assert.Equal(level, Player.getLevelID(chapter, mission));
        Player.splitLevelID(level, out var c, out var m);
        Assert.Equal((chapter, mission), (c, m));
    }

    /// <summary>
    /// Here a chapter has 25 levels: chapter 2, mission 1 is 25 + 1.
    /// </summary>
    [Theory]
    [InlineData(1, 25, 25)]
    [InlineData(2, 1, 26)]
    public void Older_profiles_count_chapters_from_one(int chapter, int mission, int level)
    {
        Assert.Equal(level, Player.getOldLevelID(chapter, mission));
        Player.splitOldLevelID(level, out var c, out var m);
        Assert.Equal((chapter, mission), (c, m));
    }

    [Fact]
    public void A_festival_level_is_told_by_its_named_infos()
    {
        var level = new LevelInfo(LevelType.Festival,
            infos: new Dictionary<string, int> { ["issue"] = 3, ["level_id"] = 12, ["page"] = 1 });
        Assert.Equal(12, level.DisplayLevel);

        // BeforeWrite turns the dictionary into two parallel lists, where a name and its number
        // share an index; the page of 1 is left out.
        level.BeforeWrite();

        Assert.Equal(["issue", "level_id"], level._serializableInfoNames);
        Assert.Equal([3, 12], level._serializableInfos);
    }

    [Fact]
    public void A_stage_level_keeps_its_numbers_in_its_part()
    {
        var level = new LevelInfo(LevelType.Stage, stage: new LevelInfoStage(4, 9));
        var copy = level.Clone();

        // The clone needs a Stage of its own, or this change would reach the first level too.
        copy.SetInfo("level_id", 10);

        Assert.Equal((10, 10, 4), (copy.Stage.Level, copy.GetInfo("level_id", 0), copy.GetInfo("issue", 0)));
        Assert.Equal((9, 0, 7), (level.GetInfo("level_id", 0), level.DisplayLevel, level.GetInfo("page", 7)));
    }
}
