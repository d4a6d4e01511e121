/*
 * Checks what ends a player's streak, what a streak earns and when a video is offered in play.
 * PlayOn sets the scene: level 5 is the newest, pets open at level 3 and the streak stands at 4,
 * so a 4 in an assertion means untouched. The tests then send an event or call Player, and read
 * the answer from Player, from the list that the STREAK_FINISH listener fills, or from a Lua
 * global. Where Restart comes before the assertions, the streak must have been saved to be found.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class StreakTests : ProfileTest
{
    /// <summary>
    /// Belongs to the test object, of which xUnit makes a new one per case, so it starts empty and
    /// outlives Restart.
    /// </summary>
    private readonly List<int> finished = [];

    private void PlayOn(int pet = 3)
    {
        EventManager.GetInstance().AddEventListener<EVTStreakFinish>(GAME.STREAK_FINISH, this, e => finished.Add(e!.streak));
        Game.petConfig.UnlockLevel = 3;
        Player.setMaxMission(0, 5, true, false);
        Player.setSelectPetId(pet);
        Player.streakInfo.streak = 4;
        Player.saveStreak();
    }

    [Theory]
    [InlineData(5, 3, false, 0, 1)]
    [InlineData(5, 3, true, 4, 1)] // a boss ends no streak
    [InlineData(4, 3, false, 4, 0)] // neither does an old level
    [InlineData(5, -1, false, 4, 0)] // without a pet there is none
    public void A_lost_level_ends_the_streak(int mission, int pet, bool hasBoss, int streak, int told)
    {
        PlayOn(pet);
        var fail = new EVTFailMission(new(LevelType.Normal, new(0, mission))) { hasBoss = hasBoss };
        EventManager.GetInstance().DispachEvent(GAME.FAIL_MISSION, fail);
        Restart();
        Assert.Equal((streak, told), (Player.streakInfo.streak, finished.Count));
        // The failure counter goes by the level alone: mission 5 counts 1 even with a boss or
        // without a pet, where the streak stays.
        Assert.Equal(mission == 5 ? 1 : 0, Player.getPropInt(K_NEW_LEVEL_REAL_FAIL_TIMES, 0));
    }

    [Fact]
    public void A_level_left_by_ending_the_program_is_lost_once()
    {
        PlayOn();
        Player.gamingInfo = new GamingInfo { isGaming = true, chapter = 0, mission = 5 };
        Player.saveGaming();
        Restart();
        Assert.Equal(4, Player.streakInfo.streak); // the pet is not yet known

        PlayOn();
        ScriptHost.Start(_ => null);
        // Takes the place of the game's Lua event centre and joins what it is sent, so a second
        // message would make the text longer and fail the comparison below.
        ScriptHost.Run("""
            got = ''
            EventCenter = { sendLua = function(self, name, text) got = got .. name .. tostring(json.decode(text).isAppExit) end }
            """, "test");
        EventManager.GetInstance().initLuaEnv();
        // The first call settles the level that was saved as still being played, the second must
        // find nothing left to settle.
        Player.initGaming();
        Player.initGaming();
        Assert.Equal((0, 1), (Player.streakInfo.streak, finished.Count));
        Assert.Equal("FAIL_MISSIONtrue", ScriptHost.Find("got").ToString());
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(3, "201 107")]
    [InlineData(9, "201 107 203")]
    public void The_pet_gives_more_at_a_longer_streak(int streak, string items)
    {
        Assert.Equal(-1, Player.getMaxStreakRecord());
        // The number before the underscore is the streak that an item needs, so 3 gives 201 and
        // 107, and 9 gives all three. The record is 3, like the number of entries, though the last
        // one needs a streak of 5.
        Game.petStreakConfigStr = """{"StreakNum":["1_201|1","3_107|2","5_203|1"]}""";
        Assert.Equal(3, Player.getMaxStreakRecord());
        Assert.Equal(items, string.Join(' ', Player.getStreakRewards(streak)));
    }

    [Theory]
    [InlineData("""{"unlockLevel":5,"maxStreak":5,"gameOpen":true}""", true)]
    [InlineData("""{"unlockLevel":6,"maxStreak":5,"gameOpen":true}""", false)]
    [InlineData("""{"unlockLevel":5,"maxStreak":4,"gameOpen":true}""", false)]
    [InlineData("""{"unlockLevel":5,"maxStreak":5,"preGameOpen":true}""", false)]
    [InlineData("{", false)]
    public void Videos_are_offered_as_the_service_says(string config, bool isOffered)
    {
        PlayOn();
        SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.GameVideoConfig, config);
        Game.adManager.hasVideoLoaded = true;
        // With level 5 and a streak of 4, unlockLevel 5 is reached and 6 is not; the streak must
        // be below maxStreak, so 5 passes and 4 does not. Text that can't be parsed offers nothing
        // and throws nothing.
        Assert.Equal(isOffered, Player.isGameVideoShow(0, 5, default, Player.GameVideoViewType.GameView));
        Game.adManager.maxVideoTimes = 0; // the last one of the day has been seen
        Assert.False(Player.isGameVideoShow(0, 5, default, Player.GameVideoViewType.GameView));
        Game.adManager.maxVideoTimes = -1;
        Game.adManager.hasVideoLoaded = false;
        Assert.False(Player.isGameVideoShow(0, 5, default, Player.GameVideoViewType.GameView));
    }
}
