/*
 * Checks how hearts and stage hearts refill, where they stop and how long infinite ones last. The
 * tests change the store or the player and then move time in one of two ways: Wait only shifts the
 * clock, as if the game were closed, while Run also calls everySecond for each second. After a
 * plain Wait the player catches up at a start, at GAME_FORGROUND or in the next Run. The numbers
 * rest on a new player's 5 hearts and on 1200 seconds for each heart.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class HeartTests : ProfileTest
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so the list begins empty every time.
    /// </summary>
    private readonly List<int> risen = [];

    /// <summary>
    /// The first heart is due at the stored time and further ones each 20 minutes after it. With 1
    /// heart and 30 minutes past that time, the due one and one more are given, which makes 3, and
    /// 10 of the next 20 minutes remain. A clock set back by 500 minutes must not mean a wait of
    /// 500, so the rest is cut to 20.
    /// </summary>
    [Theory]
    [InlineData(3, 45, 5, 0, 2)] // all are there: no more than that
    [InlineData(1, 30, 3, 10, 2)] // the next one keeps to the 20 minutes
    [InlineData(4, -3, 4, 3, 0)]
    [InlineData(4, -500, 4, 20, 0)] // the clock was put right
    [InlineData(4, 0, 5, 0, 1)]
    [InlineData(6, 45, 6, 0, 0)] // a subscriber's sixth, before the subscription is known
    public void Hearts_come_while_the_game_is_closed(int hearts, int minutesAfterNext, int found, int minutesToNext, int delta)
    {
        Store.Set(nameof(K_HEART), hearts);
        Store.Set(nameof(K_INCREASE_END_HEART_TIME), (int)Now);
        Wait(minutesAfterNext * 60);
        // Also drops the listeners of the player that the constructor started, so that only the
        // new one answers. The listener for risen hearts has to be there before init, which
        // already gives them.
        EventManager.GetInstance().ClearEventListener();
        EventManager.GetInstance().AddEventListener<EVTRiseHeart>(GAME.RISE_HEART, this, e => risen.Add(e!.delta));
        new Game().player.init();
        EventManager.GetInstance().DispachEvent(GAME.GAME_FORGROUND); // finds nothing more to give

        Assert.Equal(delta > 0 ? [delta] : [], risen);
        Restart();
        Assert.Equal((found, minutesToNext * 60), (Player.getHeart(), Player.GetNextHeartLeftTime()));
    }

    [Fact]
    public void A_heart_comes_every_20_minutes_until_all_are_there()
    {
        Player.addHeart(-2);
        Run(1199);
        Assert.Equal((3, 1), (Player.getHeart(), Player.GetNextHeartLeftTime()));
        Run(1);
        Assert.Equal((4, 1200), (Player.getHeart(), Player.GetNextHeartLeftTime()));
        Run(1200);
        // With all 5 hearts there is nothing to wait for, and the end time becomes -1.
        Assert.Equal((5, -1), (Player.getHeart(), Player.getIncreaseHeartEndTime()));
    }

    /// <summary>
    /// The event carries the change that took effect: taking 9 from 5 hearts is told as -5. A
    /// change of 0 is told as well.
    /// </summary>
    [Theory]
    [InlineData(-9, 0, -5)]
    [InlineData(-1, 4, -1)]
    [InlineData(0, 5, 0)]
    [InlineData(3, 8, 3)] // rewards go beyond the maximum
    public void Hearts_are_never_below_0(int added, int hearts, int change)
    {
        Player.addItemNum(K_HEART, added, "");
        Assert.Equal((hearts, hearts), (Player.getHeart(), Store.GetInt(nameof(K_HEART))));
        Assert.Equal([$"K_HEART {change} {hearts}"], Changes);
    }

    [Fact]
    public void A_subscription_allows_for_a_heart_more_and_takes_it_along()
    {
        Player.handleSetVip(true, isAddHeart: true);
        Assert.Equal((6, 6, false), (Player.getHeart(), Player.getStageHeart(), Player.GetNextHeartLeftTime() > 0));
        // Setting the property is enough to lift the maximum from 6 to 8; with 6 hearts in hand a
        // full countdown begins.
        Player.hasRoadPrivilege = true;
        Assert.Equal((8, 1200), (Player.getMaxHeart(), Player.GetNextHeartLeftTime()));
        Player.hasRoadPrivilege = false;
        Player.handleSetVip(false, isAddHeart: false);
        Assert.Equal((5, 5, 0), (Player.getHeart(), Player.getStageHeart(), Player.GetNextHeartLeftTime()));
    }

    [Fact]
    public void A_start_cuts_no_hearts_of_a_privilege_that_is_not_told_yet()
    {
        Player.handleSetVip(true, isAddHeart: false);
        Player.saveProp(K_ROAD_PRIVILEGE, (int)Game.now(true) + 86400);
        Player.hasRoadPrivilege = true;
        Player.setStageHeart(8);
        Player.setHeart(7);
        // Nobody sets hasRoadPrivilege after this start. The stored end, a day ahead, has to hold
        // the maximum at 8: 5, one for the subscription and two for the privilege.
        Restart();
        Wait(1200);
        EventManager.GetInstance().DispachEvent(GAME.GAME_FORGROUND);
        Player.addStageHeart(0);
        Assert.Equal((8, 8, 8), (Player.getMaxHeart(), Player.getHeart(), Player.getStageHeart()));
        Player.handleSetVip(false, isAddHeart: false);
        Assert.Equal((7, 7), (Player.getHeart(), Player.getStageHeart()));
        Player.saveProp(K_ROAD_PRIVILEGE, 0); // of the game that the player has taken over instead
        Player.ReloadData();
        Assert.Equal(5, Player.getMaxHeart());
    }

    [Fact]
    public void Infinite_hearts_add_up_and_end()
    {
        Player.setItemNum(K_INFINITE_HEART, 40, "");
        Player.addItemNum(K_INFINITE_HEART, 20, "");
        Restart();
        Run(59);
        Assert.True(Player.isInfiniteHeart());
        // The 60th second is already outside the time: 40 and 20 seconds cover 59 full checks.
        Run(1);
        Assert.False(Player.isInfiniteHeart());
    }

    /// <summary>A gift can come in the first second, before anybody has noticed that the last ones are over.</summary>
    [Theory]
    [InlineData(K_INFINITE_HEART, K_INFINITE_HEART_TIME)]
    [InlineData(K_INFINITE_TIPS, K_INFINITE_TIPS)]
    public void What_is_endless_for_a_while_begins_anew_after_its_end(PROP_KEY gift, PROP_KEY end)
    {
        Player.addItemNum(gift, 60, "");
        Wait(1000);
        Restart();
        Player.addItemNum(gift, 60, "");
        // Counting on from the old end would give a time 880 seconds in the past, and the gift
        // would be lost.
        Assert.Equal(Now + 60, Player.getPropInt(end, 0));
    }

    [Fact]
    public void Stage_hearts_come_several_at_once_but_no_more_than_the_maximum()
    {
        Player.addStageHeart(-4);
        // From 1 stage heart, 2406 seconds hold two full intervals, so one check must give 2
        // hearts at once.
        Wait(2 * 1200 + 5);
        Run(1);
        Assert.Equal(3, Player.getStageHeart());
        Wait(99 * 1200);
        Run(1);
        Assert.Equal((5, "-1"), (Player.getStageHeart(), Store.Get(nameof(K_STAGE_HEART_INCREASE_TIME))));
        Player.addStageHeart(-1);
        // The countdown would now show about ten intervals; the next check cuts it back to one.
        Wait(-9 * 1200); // the clock is put right
        Run(1);
        Assert.Equal(1200, Player.GetNextStageHeartLeftTime());
    }

    [Fact]
    public void Hearts_come_back_though_a_script_fails_each_second()
    {
        ScriptHost.Start(_ => null);
        ScriptHost.Run("EventCenter = { sendLua = function() error('x') end }", "test");
        EventManager.GetInstance().initLuaEnv();
        Player.addHeart(-1);
        // One second more than a heart takes.
        Run(1201);
        Assert.Equal(5, Player.getHeart());
    }
}
