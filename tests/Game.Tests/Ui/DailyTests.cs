using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>The tasks of the day, the lucky wheel and the piggy bank, as the player meets them on the map.</summary>
public class DailyTests : GameTest
{
    private static readonly Player.PROP_KEY[] Items =
        [K_COIN, K_ITEM_HAMMER, K_ITEM_SHUFFLE, K_ITEM_TIP, K_ITEM_TIMER, K_INFINITE_HEART];

    private static Player Player => Game.getInstance().player;

    public DailyTests()
    {
        StartMap();
        Player.resetLevel(2, 3, 1000, 3);
    }

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    private void Open(string entry)
    {
        ScriptHost.Run("MapModule.show()", "test");
        Host.WaitFor(() => !Game.isLoadingScene);
        Host.Run(1.5f);
        SavePicture($"map-{entry}");
        Host.Tap(entry);
        Host.Run(1);
        SavePicture(entry);
    }

    [Fact]
    public void A_task_gives_its_box_once_and_another_one_is_changed()
    {
        foreach (var task in Player.dailyTasks.Take(2))
            Player.addDailyTaskProgress((TaskType)task.id, task.taskInfo.reachNum);
        var (paid, open) = (Player.dailyTasks[0], Player.dailyTasks[2]);
        Player.setGetDailyTaskReward(Player.dailyTasks[1].id);
        var coins = Player.getCoin();
        Open("tasks");
        Assert.Equal(1, Player.getCompleteTaskCount());
        var collect = Host.Find("card1").FindBelow("btnCollect")!.WorldPosition;
        Host.Tap(collect);
        Host.Tap(collect);
        Host.Run(1);
        SavePicture("tasks-collect");
        Assert.True(Player.getCoin() > coins && paid.hasGetReward);
        Host.Run(2);
        Host.Tap(Host.Find("card3").Find("btnChange")!);
        Host.Run(1);
        SavePicture("tasks-changed");
        Assert.Equal((false, true, 3), (Player.isTaskExist(open.id), Player.dailyTasks[^1].hasRefresh, Player.dailyTasks.Count));
    }

    [Fact]
    public void Stars_turn_the_wheel_which_stops_at_what_it_has_given()
    {
        Player.addTurnplateStar(101);
        Open("wheel");
        for (var left = 81; left > 0; left -= 20)
        {
            var before = GetStock();
            Host.Tap("btnTurn");
            Host.Run(4);
            SavePicture($"wheel-{left}");
            Host.Run(2);
            var place = (int)MathF.Round(Host.Find("disk").Rotation / 45) & 7;
            var prize = Game.getInstance().turnplateConfig.normal.rewards[place];
            var gains = GetStock().Index().Where(item => item.Item > before[item.Index]).Select(item => Items[item.Index]);
            Assert.Equal((left, prize.itemId), (Player.getTurnplateStar(), (int)Assert.Single(gains)));
        }

        static int[] GetStock() => [.. Items.Select(Player.getItemNum)];
    }

    [Fact]
    public void A_full_piggy_bank_is_emptied_into_the_purse()
    {
        Player.gainPiggyMoney(1000);
        var coins = Player.getCoin();
        Open("piggy");
        Host.Tap("btnTake");
        Host.Run(0.8f);
        SavePicture("piggy-empties");
        Assert.Equal((coins + 600, 0), (Player.getCoin(), Player.getItemNum(K_PIGGY_MONEY)));
        Host.Run(2);
        Assert.Null(Scenes.Root.FindBelow("PiggyView"));
    }
}
