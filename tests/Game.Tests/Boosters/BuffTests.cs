/*
 * Plays small boards with a single buff and checks when it acts, what it changes and how it fits
 * in with hints, selection and defeat. OpenWith puts the buff into the configuration, opens the
 * board and starts it again as a trail level, so that the buff is read and GameStart buffs have
 * finished. Other triggers are then fired by a move, by an item or directly through Board.charms.
 * The board's verdict of defeat comes late, so those tests look once at once and once after some
 * seconds.
 */
using static LanternTiles.GameBuffSys;

namespace LanternTiles.Tests;

public class BuffTests : PlayTest
{
    /// <summary>
    /// Eight tiles side by side, numbered 0 to 7; two neighbours in this list make a pair.
    /// </summary>
    private const string Pairs = "2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 2 0 6 13, 6 0 6 13, 10 0 6 14, 14 0 6 14";

    /// <summary>Begins a board with one buff.</summary>
    private void OpenWith(Buff buff, string param, BuffTrigger trigger = BuffTrigger.GameStart, string tiles = Pairs)
    {
        StartLevel(1);
        var game = Game.getInstance();
        game.buffPoolConfig.data = [new() { id = 5, buff = buff, buffParam = param, buffTrigger = trigger }];
        Open(tiles);
        // The pool refers to the buff by its id 5 above. Pool and level type must be set before
        // startGame, which reads them; in a normal level the buff would have no effect.
        game.poolString = "5|5|9";
        Board.levelInfo.LevelType = LevelType.Trail;
        Board.startGame();
        Host.Run(3);
        Host.WaitFor(() => !Board.isTouchLock());
    }

    /// <summary>
    /// Counts tiles by colour, in the order of the colour enum: two pairs turned into items read as
    /// "4TIAO 4ITEM".
    /// </summary>
    private string Kinds => string.Join(' ', Board.mjList.Select(mj => GameConfig.getColor(mj.id)).CountBy(color => color).OrderBy(kind => kind.Key).Select(kind => $"{kind.Value}{kind.Key}"));

    /// <summary>
    /// The fourth number of RandomItem counts pairs: 2 turns four of the eight tiles. RandomDessert
    /// turns as many pairs as its first number says, and a second number of 0 leaves it no chance.
    /// </summary>
    [Theory]
    [InlineData(Buff.RandomItem, "1|0|0|2", "4TIAO 4ITEM")]
    [InlineData(Buff.RandomDessert, "1", "6TIAO 2ITEM_REPLACE_DESSERT")]
    [InlineData(Buff.RandomDessert, "9|0", "8TIAO")] // by no chance
    public void A_buff_changes_tiles_as_the_level_begins(Buff buff, string param, string kinds)
    {
        OpenWith(buff, param);
        Assert.Equal(kinds, Kinds);
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Nobody_plays_before_the_buffs_have_begun()
    {
        OpenWith(Buff.RandomItem, "1|0|0|2");
        // The first start has turned four tiles, so a second one turns the remaining four. The
        // lock is checked before any frame has run.
        Board.startGame();
        Assert.True(Board.IsLockItem());
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal("8ITEM", Kinds);
    }

    [Fact]
    public void Play_begins_after_a_frame_that_was_longer_than_the_work_of_the_buffs()
    {
        OpenWith(Buff.RandomItem, "1|0|0|2");
        Board.startGame();
        // One frame of 4 seconds passes over the whole wait at once; the lock must still open. The
        // frame time is set back so that the wait below runs normally.
        Host.FrameTime = 4;
        Host.Step();
        Host.FrameTime = 1 / 60f;
        Host.WaitFor(() => !Board.isTouchLock());
    }

    [Fact]
    public void Only_the_highest_rocks_break()
    {
        // Two rocks: one on the ground at 4 0 10 and one a layer up at 10 1 10. Only the upper
        // breaks, so the survivor has height 0.
        OpenWith(Buff.ChangeRockToBubble, "", tiles: $"{Pairs}, 2 0 10 11, 4 0 10 3329, 6 0 10 11, 10 0 10 12, 10 1 10 3329, 14 0 10 12");
        Assert.Equal(0, Assert.Single(Board.mjRockList).Pos.y);
    }

    [Fact]
    public void Lasting_buffs_are_read_where_they_count()
    {
        OpenWith(Buff.HammerNumAdd, "2", BuffTrigger.Attr);
        // The hammer's usual 5 and the 2 of the buff.
        Assert.Equal(7, Board.getItemHammerNum());
        Board.levelInfo.LevelType = LevelType.Normal; // other modes have none
        Board.startGame();
        Assert.Equal(5, Board.getItemHammerNum());
    }

    [Fact]
    public void A_buff_gives_a_booster_for_this_level_but_no_second_torch()
    {
        // The first three numbers weigh hint, torch and hammer. Torch and hammer both have a
        // chance here, yet with a torch already used all five gifts must be hammers; five rounds
        // make it unlikely that luck hides a mistake.
        OpenWith(Buff.RandomLevelItem, "0|1|1|0|1", BuffTrigger.UseItem);
        Board.hasUseTorchItem = true;
        for (var i = 0; i < 5; i++)
            Board.charms.TriggerBuff(BuffTrigger.UseItem, true, null, null);
        Assert.Equal(5, Game.getInstance().player.getItemNum(Player.PROP_KEY.K_LEVEL_ITEM_HAMMER));
    }

    [Fact]
    public void Nor_one_beside_the_buff_that_lights_it()
    {
        // The torch alone has weight, so when it is ruled out nothing may be given.
        OpenWith(Buff.RandomLevelItem, "0|1|0|0|1", BuffTrigger.UseItem);
        Game.getInstance().buffPoolConfig.data = [new() { id = 6, buff = Buff.GameStartUseTorch, buffTrigger = BuffTrigger.GameStart }];
        Board.charms.addBuffInPool(6);
        Board.charms.TriggerBuff(BuffTrigger.UseItem, true, null, null);
        Assert.Equal(0, Game.getInstance().player.getItemNum(Player.PROP_KEY.K_LEVEL_ITEM_TORCH));
    }

    [Theory]
    [InlineData(BuffTrigger.UseItem)]
    [InlineData(BuffTrigger.NegativeDispose)]
    public void A_hint_leaves_the_tiles_that_a_buff_turns_into_items(BuffTrigger trigger)
    {
        OpenWith(Buff.RandomItem, "1|0|0|1", trigger, $"{Pairs}, 2 0 2 3073");
        // The hint is shown first, so that the buff can turn tiles on which a frame already lies.
        // Taking tiles 0 and 1 breaks the ice on tile 0, which fires the other trigger.
        Board.handleHelpExt();
        if (trigger == BuffTrigger.UseItem)
            Board.handleUserItem(Player.PROP_KEY.K_ITEM_TORCH, default);
        else
            TapTiles(0, 1);
        Host.Run(5);
        Assert.Equal(2, Board.mjItemList.Count);
        // The frames must sit on the very tiles that help would choose now, in the same order.
        Assert.Equal(Board.help(), Board.listHelpFrame.Select(frame => frame.Node.Parent!.Get<MahjongUnit2D>()));
        Assert.DoesNotContain(Board.lstHelp, Board.mjItemList.Contains);
    }

    [Fact]
    public void A_booster_for_one_level_is_gone_with_it_even_if_it_was_left_before_the_first_move()
    {
        OpenWith(Buff.RandomLevelItem, "1|0|0|0|1");
        Assert.Equal(1, Game.getInstance().player.getItemNum(Player.PROP_KEY.K_LEVEL_ITEM_TIPS));
        Open(Pairs);
        Assert.Equal(0, Game.getInstance().player.getItemNum(Player.PROP_KEY.K_LEVEL_ITEM_TIPS));
    }

    [Theory]
    [InlineData(Buff.RandomItem, "1|0|0|1", 2)]
    [InlineData(Buff.RandomItem, "1|0|0|1|0", 0)] // by no chance
    [InlineData(Buff.AddPetSkillEnergy, "10", 0)] // no pet is there
    public void Only_buffs_that_work_are_announced(Buff buff, string param, int notices)
    {
        OpenWith(buff, param, BuffTrigger.UseItem);
        Board.charms.TriggerBuff(BuffTrigger.UseItem, true, null, null);
        Board.charms.TriggerBuff(BuffTrigger.UseItem, true, null, null);
        // A set of nodes counts each notice once, although it is seen in several of the 100 looks,
        // a tenth of a second apart.
        var shown = new HashSet<Node>();
        for (var i = 0; i < 100; i++)
        {
            Host.Run(0.1f);
            if (Board.top.FindBelow("BuffGameIngAnim") is { } notice)
                shown.Add(notice);
        }
        Assert.Equal(notices, shown.Count);
        Assert.Null(Board.top.GetBelow<Notice>());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_chosen_tile_that_turns_into_an_item_is_chosen_no_more()
    {
        Open(Pairs);
        TapTiles(0);
        // If the selection stayed, the next tap would be taken as a second tap on a chosen tile
        // and the item would not be used.
        Board.changeFace(Tile(0), (int)GameConfig.ITEM_TABLET.DASH);
        Assert.Null(Board.selectedMJ);
        TapTiles(0);
        Assert.DoesNotContain(Tile(0), Board.mjList);
    }

    [Theory]
    [InlineData(", 8 1 2 3585", false)]
    [InlineData("", true)]
    public void A_board_isnt_lost_before_the_buff_has_struck_that_may_save_it(string moreArmour, bool isLost)
    {
        OpenWith(Buff.NegativeDispose, "1", BuffTrigger.NegativeDispose1, $"{Stuck}, 2 0 2 3585{moreArmour}");
        // Taking the pair breaks its armour, which fires the buff. With a second armour there is
        // something left to strike, and a pair comes free; without one the board stays stuck and
        // is lost.
        TapTiles(0, 1);
        Assert.False(Board.isGameOver);
        Host.Run(4);
        Assert.Equal((isLost, isLost ? 0 : 2), (Board.isGameOver, Board.help().Count));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(", 8 1 2 3585", false)]
    [InlineData("", true)]
    public void Nor_after_the_last_blow_of_a_hammer(string armour, bool isLost)
    {
        OpenWith(Buff.NegativeDispose, "1", BuffTrigger.NegativeDispose, $"{Stuck}, 2 0 2 3073{armour}");
        // Same rule by another road: here the hammer breaks the ice on tile 0, and the defeat must
        // wait for the buff that this sets off.
        Board.hammer.handleHammer(1, skipAnim: true, delLst: [Tile(0), Tile(1)]);
        Assert.False(Board.isGameOver);
        Host.Run(4);
        Assert.Equal(isLost, Board.isGameOver);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Nor_by_a_pair_that_still_went_when_the_one_with_ice_was_taken()
    {
        OpenWith(Buff.NegativeDispose, "1", BuffTrigger.NegativeDispose,
            "2 0 2 13, 2 0 6 13, 6 0 2 14, 6 0 6 14, 10 0 2 11, 10 1 2 12, 14 0 2 12, 14 1 2 11, 2 0 2 3073, 10 1 2 3585");
        // The second pair goes while the first is still on its way. Afterwards 12 lies on 11 and
        // 11 on 12, so nothing matches, and the end of the first pair must not declare defeat
        // before the ice of the second has fired the buff.
        TapTiles(2, 3, 0, 1);
        Host.Run(4);
        Assert.Equal((false, 2), (Board.isGameOver, Board.help().Count));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Ice_that_has_melted_is_not_worth_a_blow()
    {
        Open("2 0 2 11, 4 0 2 12, 6 0 2 11, 10 0 2 12, 14 0 2 13, 18 0 2 13, 4 0 2 3073");
        Assert.True(Board.mjIcings.Single().Value.HasDep);
        // Tiles 0 and 2 flank the iced tile 1, so taking them melts its ice. No target is left
        // after that, and the blow has to report false.
        TapTiles(0, 2);
        Host.Run(1);
        Assert.False(Board.DisposelNegative(1, isOnlyNegative: true, () => { }));
    }
}
