/*
 * Checks the progress through chapters and levels: taking over older profiles, results for each
 * level, the jump for testers and reading the cloud's copy. A chapter's mission is the next one to
 * play, so a finished chapter stands one above its number of levels. Chapters 0 and 1 have 15
 * levels and chapter 2 has 20, which gives the level numbers expected here.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class ProgressTests : ProfileTest
{
    /// <summary>
    /// An older chapter had 25 levels. 1:26 2:6 is thus level 25 + 6 = 31, which today is the first
    /// of chapter 2, after 15 + 15.
    /// </summary>
    [Theory]
    [InlineData("", 1, "")]
    [InlineData("0:16 1:4", 19, "0:16 1:4")]
    // Older profiles have no chapter 0.
    [InlineData("1:9", 9, "0:9")]
    [InlineData("1:20", 20, "0:16 1:5")]
    [InlineData("1:26 2:6", 31, "0:16 1:16 2:1")]
    [InlineData("1:26 2:26 3:4", 54, "0:16 1:16 2:21 3:4")]
    public void Older_progress_is_taken_over(string stored, int level, string chapters)
    {
        var units = stored.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => c.Split(':'))
            .Select(c => new ChapterMission { chapterId = int.Parse(c[0]), missionId = int.Parse(c[1]) });
        Restart((K_MAP_CHAPTER_MISSION_INFO, Json.Write(new ChapterMissionInfo { data = [.. units] })));

        Assert.Equal(level, Player.getMaxLevel());
        // An untouched chapter also reports mission 1, so it is listed only if the case expects
        // it.
        Assert.Equal(chapters, string.Join(' ', Enumerable.Range(0, 5)
            .Where(chapter => Player.getMaxMission(chapter) > 1 || chapters.Contains($"{chapter}:1"))
            .Select(chapter => $"{chapter}:{Player.getMaxMission(chapter)}")));
    }

    [Fact]
    public void Results_stay_with_their_level_though_one_has_none()
    {
        Player.setStar(0, 1, 3, false);
        Player.setMissionScore(1, 2, 900, false);
        Player.setStar(1, 2, 2, false);
        Restart();
        Assert.Equal((3, 0, 2), (Player.getStar(0, 1), Player.getStar(0, 2), Player.getStar(1, 2)));
        Assert.Equal((900, 5), (Player.getMissionScore(1, 2), Player.getAllStar()));
    }

    [Fact]
    public void A_tester_can_jump_to_a_level()
    {
        Player.addItemNum(K_ITEM_TIP, 5, "");
        // Mission 99 is cut to 16, the end of the chapter: 30 levels done with 3 stars each make
        // 90.
        Player.reset(1, 99, 50, 3);
        Assert.Equal((31, 16, 0), (Player.getMaxLevel(), Player.getMaxMission(1), Player.getItemNum(K_ITEM_TIP)));
        Assert.Equal((2, 90), (Player.getFullStarChapterNum(), Player.getAllStar()));
        // Jumping back also takes away later progress: two levels with one star each remain.
        Player.reset(0, 3, 50, 1);
        Assert.Equal((3, 2, 1), (Player.getMaxLevel(), Player.getAllStar(), Player.getMaxMission(1)));
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("{}", 1)]
    [InlineData("?", 1)]
    [InlineData("""{"data":[{"chapterId":0,"missionId":16},{"chapterId":1,"missionId":4}]}""", 19)]
    public void The_progress_in_the_cloud_can_be_compared(string cloud, int level) =>
        Assert.Equal(level, Player.getCloudMaxMission(cloud));
}
