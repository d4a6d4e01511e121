/*
 * Checks the stocks of items: how they are counted, used up, kept over a start, and locked until a
 * level is reached. An item can be drawn from several stocks, such as one for the level, one that
 * expires and a plain one, and GetBoosterInfo and useBooster choose among them. Expiry is compared
 * with the test clock, so Wait alone can end a stock before everySecond has run.
 */
using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class ItemTests : ProfileTest
{
    private const int Day = 86400;

    [Theory]
    [InlineData(K_ITEM_HAMMER, 2)]
    [InlineData(K_TABLET_DASH, 2)]
    [InlineData(K_INFINITE_TIPS, 0)]
    [InlineData(K_LEVEL_ITEM_TIPS, 0)]
    [InlineData(K_TIME_TIP, 0)]
    public void A_new_player_gets_two_of_each_item(PROP_KEY key, int num) => Assert.Equal(num, Player.getItemNum(key));

    // Stocks of the hint: one for the level, one that expires, two plain ones.
    [Theory]
    [InlineData(0, K_LEVEL_ITEM_TIPS, K_TIME_TIP, K_ITEM_TIP, K_ITEM_TIP, K_BORN, K_BORN)]
    [InlineData(Day, K_LEVEL_ITEM_TIPS, K_ITEM_TIP, K_ITEM_TIP, K_BORN, K_BORN)] // it expired after it was chosen
    public void Boosters_are_taken_from_the_stock_that_ends_first(int wait, params PROP_KEY[] taken)
    {
        // The two plain hints are those that each new player has, so four are in stock altogether.
        Player.addItemNum(K_LEVEL_ITEM_TIPS, 1, "");
        Player.addItemNum(K_TIME_TIP, 1, "");
        // The choice is made before the wait and handed to every call below. In the second case
        // its expiring hint is gone by then, and useBooster has to find that out by itself.
        var chosen = Player.GetBoosterInfo(K_ITEM_TIP);
        Wait(wait);
        Changes.Clear();

        // One call is made for each expected entry. useBooster returns the key of the stock it
        // took from, and K_BORN when it took nothing.
        Assert.Equal(taken, taken.Select(_ => Player.useBooster(K_ITEM_TIP, chosen, "USE")).ToArray());
        // Calls that take nothing must not tell a change either.
        Assert.Equal(taken.Where(key => key != K_BORN).Select(key => key.ToString()), Changes.Select(c => c.Split(' ')[0]));
        Assert.Equal(0, Player.getItemNum(K_ITEM_TIP));
    }

    [Fact]
    public void An_infinite_item_costs_nothing_until_it_ends()
    {
        Player.addItemNum(K_INFINITE_HAMMER, 40, "");
        Player.addItemNum(K_INFINITE_HAMMER, 20, "");
        Assert.Equal(K_BORN, Player.useBooster(K_TABLET_HAMMER, null, ""));
        Assert.Equal(2, Player.getItemNum(K_TABLET_HAMMER));
        // Unlike infinite hearts, an infinite item still counts in the very second of its end: 40
        // + 20 seconds last through the 60th and are over in the 61st.
        Run(60);
        Assert.True(Player.isInfiniteItem(K_TABLET_HAMMER));
        Run(1);
        Assert.False(Player.isInfiniteItem(K_TABLET_HAMMER));
        Assert.Equal(K_TABLET_HAMMER, Player.useBooster(K_TABLET_HAMMER, null, ""));
    }

    [Fact]
    public void Items_that_expire_are_kept_by_their_time()
    {
        // Hints added under K_TIME_L_TIP are counted and told under K_TIME_TIP, but they last
        // longer than a day.
        Player.addItemNum(K_TIME_L_TIP, 2, "VIDEO");
        Player.addItemNum(K_TIME_TIP, 1, "");
        Player.addItemNum(K_TIME_TIP, 1, "");
        Wait(10);
        Player.addItemNum(K_TIME_TIP, 1, "");
        Assert.Equal(["K_TIME_TIP 2 2 VIDEO", "K_TIME_TIP 1 3", "K_TIME_TIP 1 4", "K_TIME_TIP 1 5"], Changes);

        Restart();
        Assert.Equal(5, Player.getItemNum(K_TIME_TIP));
        // The end that comes first is that of the two single hints added 10 seconds ago, each
        // lasting one day.
        Assert.Equal(Now - 10 + Day, Player.GetBoosterInfo(K_ITEM_TIP).nextTimeLimitEndTime);
        // Exactly one day after the first additions the two single hints are over. What remains
        // are the two longer ones and the one that was added 10 seconds later.
        Wait(Day - 10);
        Player.everySecond();
        Assert.Equal(3, Player.getItemNum(K_TIME_TIP));
        Wait(Day);
        Restart();
        Assert.Equal(0, Player.getItemNum(K_TIME_TIP));
        Assert.False(Player.GetBoosterInfo(K_ITEM_TIP).hasTimeLimit);
    }

    /// <summary>
    /// A plain number set for K_TIME_TIP does not survive a start, since its stock is kept as a
    /// list of end times. A negative count comes back as 0.
    /// </summary>
    [Theory]
    [InlineData(K_TIME_TIP, 5, 0)]
    [InlineData(K_ITEM_TIP, -5, 0)]
    [InlineData(K_CLOVER_NUM, 5, 5)]
    [InlineData(K_TILESET_ID_START + 28, 7, 7)]
    public void A_count_is_there_again_after_the_next_start(PROP_KEY key, int num, int kept)
    {
        Player.setItemNum(key, num, "");
        Restart();
        Assert.Equal(kept, Player.getItemNum(key));
    }

    /// <summary>
    /// The key is 512 plus the id, for ids from 1 to 511: id 1 has key 513 and id 511 has 1023.
    /// Outside that range the search fails with 1024, which leads back to id 0.
    /// </summary>
    [Theory]
    [InlineData(0, 1024, false)]
    [InlineData(1, 513, true)]
    [InlineData(511, 1023, true)]
    [InlineData(512, 1024, false)]
    public void Tile_sets_have_keys_of_their_own(int id, int key, bool isKey)
    {
        Assert.Equal(isKey, Player.TryGetTileKey(id, out var found));
        Assert.Equal((PROP_KEY)key, found);
        Assert.Equal(isKey ? id : 0, Player.GetTileID($"{key}"));
    }

    [Theory]
    [InlineData(K_ITEM_HAMMER, 0, 6, LevelType.Normal, true)]
    [InlineData(K_ITEM_HAMMER, 0, 7, LevelType.Normal, false)]
    [InlineData(K_ITEM_HAMMER, 0, 1, LevelType.Stage, false)] // only normal levels lock what is chosen before them
    [InlineData(K_TABLET_DESSERT, 2, 1, LevelType.Normal, true)] // goes by the level played, which is (0, 1)
    [InlineData(K_TABLET_DESSERT, 2, 1, LevelType.Adventure, false)]
    [InlineData(K_ITEM_TIMER, 9, 9, LevelType.Normal, true)] // never unlocks
    public void Items_unlock_on_the_way(PROP_KEY key, int chapter, int mission, LevelType type, bool isLocked)
    {
        // The hammer unlocks at level 7 of chapter 0, so a best level of 6 keeps it locked. No
        // entry is added for the timer, which is why even chapter 9 does not open it.
        Game.pregameConfig.dicUnits[K_ITEM_HAMMER] = new() { ChapterID = 0, LevelID = 7 };
        Game.pregameConfig.dicUnits[K_TABLET_DESSERT] = new() { ChapterID = 1, LevelID = 3 };
        Player.setMaxMission(chapter, mission, true, true);
        Assert.Equal(isLocked, Game.isItemLocked(key, new LevelInfo(type, new LevelInfoNormal(0, 1))));
    }

    [Fact]
    public void The_tutorial_unlocks_an_item_once_and_for_all()
    {
        Game.unlockItem(K_ITEM_TIMER, 0, 1);
        // The item is already unlocked, so the second call must neither add an entry nor replace
        // the level of the first.
        Game.unlockItem(K_ITEM_TIMER, 5, 5);
        Restart();
        Assert.False(Game.isItemLocked(K_ITEM_TIMER, new LevelInfo()));
        Assert.Equal(1, Assert.Single(Player.itemUnlockInfo.units).LevelID);
    }
}
