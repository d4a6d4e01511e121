/*
 * Checks that the torch booster keeps the mask of a tile active exactly while the tile is free,
 * also when the board changes under it. The tests set up a board, start the booster through
 * UseTorch without its button, and wait until the touch lock is gone before AssertLit compares the
 * tiles. Board gives the current board, so a reference kept earlier, such as first or before,
 * serves to tell the old one from the new.
 */
using static LanternTiles.Player;

namespace LanternTiles.Tests;

public class TorchTests : PlayTest
{
    /// <summary>The free tiles are bright, the others dark.</summary>
    private static void AssertLit() => Assert.All(Board.mjList, mj => Assert.Equal(mj.isFixed(), mj.mask.Node.IsActive));

    private static void UseTorch() => Board.handleUserItem(PROP_KEY.K_ITEM_TORCH, default);

    [Fact]
    public void It_shines_on_each_board_of_a_level()
    {
        StartLevel(1);
        Unlock(PROP_KEY.K_ITEM_TORCH);
        Open(FourInARow);
        var first = Board;
        // Two map ids give the level a second board, which comes once the four tiles of this one
        // are tapped away.
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 2];
        UseTorch();
        Host.WaitFor(() => !Board.isTouchLock());
        AssertLit();
        TapTiles(0, 3, 1, 2);
        // The new board must hold tiles already, or AssertLit would pass on an empty list.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: > 0 } board && board != first, 30);
        Host.Run(2);
        AssertLit(); // while the tiles still fall
        WaitForPlay(after: first);
        AssertLit();
        Host.Tap("btnTorch");
        Assert.Equal(LanguageMgr.getInstance().GetText("toast_torchOn"), Scenes.Root.GetBelow<Toast>()?.goText.Value);

        Open(FourInARow); // another level
        Assert.DoesNotContain(Board.mjList, mj => mj.mask.Node.IsActive);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The bubble that takes the place of a tile holds its neighbours as well.</summary>
    [Fact]
    public void It_leaves_in_the_dark_what_a_bubble_holds()
    {
        // Entries 1 and 5, counted from 0, both end in 12: they are the pair that the hammer takes
        // below.
        Open("2 0 2 11, 4 0 2 12, 6 0 2 13, 8 0 2 14, 4 1 2 14, 14 0 2 12, 14 0 6 11, 14 0 10 13");
        UseTorch();
        Host.WaitFor(() => !Board.isTouchLock());
        Board.hammer.handleHammer(1, delLst: [Tile(1), Tile(5)]);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Single(Board.mjBubbles);
        AssertLit();
    }

    [Fact]
    public void It_shines_on_the_board_of_a_boss()
    {
        StartLevel(1);
        var before = Board;
        QuickStart.OpenLevel(65);
        WaitForPlay(after: before);
        UseTorch();
        Host.WaitFor(() => !Board.isTouchLock());
        // The count has to differ after the switch, or AssertLit would only look at the same
        // layout again.
        var count = Board.mjList.Count;
        Board.switchIntoBossLayout();
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.NotEqual(count, Board.mjList.Count);
        AssertLit();
        Board.switchIntoPreBossLayout();
        Host.WaitFor(() => !Board.isTouchLock());
        AssertLit();
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_player_keeps_his_own_where_a_charm_lights_one()
    {
        StartLevel(1);
        var game = Game.getInstance();
        game.buffPoolConfig.data = [new() { id = 5, buff = GameBuffSys.Buff.GameStartUseTorch, buffTrigger = GameBuffSys.BuffTrigger.GameStart }];
        game.poolString = "5";
        game.player.setItemNum(PROP_KEY.K_ITEM_TORCH, 2, "TEST");
        game.player.stakeTorch();
        game.player.stakeBooster(PROP_KEY.K_TABLET_TIPS, game.player.GetBoosterInfo(PROP_KEY.K_TABLET_TIPS));
        Open(FourInARow);
        game.preGame.currentLevelType = LevelType.Trail;
        List<PROP_KEY> carried = [PROP_KEY.K_ITEM_TORCH, PROP_KEY.K_TABLET_TIPS];
        // The list is changed in place: two boosters go in, K_TABLET_TIPS alone stays, and the 2
        // torches in stock are not spent.
        Board.setCarryItem(carried);
        Assert.Equal((2, "K_TABLET_TIPS"), (game.player.getItemNum(PROP_KEY.K_ITEM_TORCH), string.Join(' ', carried)));

        game.player.stakeTorch(); // he chooses the charm when his own burns already
        Board.hasUseTorchItem = true;
        Board.levelInfo.LevelType = LevelType.Trail;
        Board.startGame();
        // Still 2 torches, and no touch lock right after the start: a torch that burns already
        // holds nothing up.
        Assert.Equal((2, false), (game.player.getItemNum(PROP_KEY.K_ITEM_TORCH), Board.isTouchLock()));
        Host.Run(5);
        Assert.Null(Board.top.FindBelow("BuffGameIngAnim"));
    }
}
