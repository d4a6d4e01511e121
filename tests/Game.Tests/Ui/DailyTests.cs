/*
 * Checks the daily tasks, the wheel and the piggy bank through the views that the map opens. The
 * constructor starts a map with a fixed level, coins and hearts; Open shows the map again, so that
 * it reflects what a test has just changed, and taps the entry. FinishTasks and NoteBoxes prepare
 * the tests about midnight, where the day is moved by the test clock or by a restart. Every test
 * ends with the check in Dispose that no error was logged.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>The tasks of the day, the lucky wheel and the piggy bank, as the player meets them on the map.</summary>
public class DailyTests : GameTest
{
    private static Player Player => Game.getInstance().player;

    public DailyTests()
    {
        StartMap();
        Player.resetLevel(2, 3, 1000, 3);
    }

    public override void Dispose()
    {
        // Checked before the base class takes the game down, while the host still has the errors
        // of this test.
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    /// <summary>
    /// The name serves both as the node to tap on the map and as the name of the pictures.
    /// </summary>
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
        // The second task is finished but its box is already taken, so of the two finished ones
        // only the first still counts as complete.
        Player.setGetDailyTaskReward(Player.dailyTasks[1].id);
        Player.addDailyTaskProgress((TaskType)open.id, 1);
        var coins = Player.getCoin();
        Open("tasks");
        Assert.Equal(1, Player.getCompleteTaskCount());
        // The point is kept, not the node, because the button may be gone after the first tap and
        // the second one must still land on the same spot.
        var collect = Host.Find("card1").FindBelow("btnCollect")!.WorldPosition;
        Host.Tap(collect);
        Host.Tap(collect);
        Host.Run(1);
        SavePicture("tasks-collect");
        Assert.True(Player.getCoin() > coins && paid.hasGetReward);
        Host.Run(2);
        // The left answer keeps the task, which the check at the start of the second round
        // confirms. The right answer then exchanges it.
        foreach (var answer in (string[])["btnLeft", "btnRight"])
        {
            Assert.True(Player.isTaskExist(open.id));
            var change = Host.Find("card3").Find("btnChange")!.WorldPosition;
            Host.Tap(change);
            Host.Run(0.6f);
            Host.Tap(change); // the second half of a slow double click: "OK" lies there by now
            Host.Run(0.4f);
            SavePicture("tasks-question");
            Host.Tap(answer); // the progress would be lost
            Host.Run(1);
        }
        SavePicture("tasks-changed");
        // The exchanged task is gone, its successor stands last and is marked as changed, and
        // there are still three.
        Assert.Equal((false, true, 3), (Player.isTaskExist(open.id), Player.dailyTasks[^1].hasRefresh, Player.dailyTasks.Count));
    }

    /// <summary>Brings so many tasks to their end and the others close to it.</summary>
    private static DailyTask[] FinishTasks(int count)
    {
        // With a count of 2, the tasks at places 0 and 1 get their full number and the one at
        // place 2 gets one less.
        foreach (var (place, task) in Player.dailyTasks.Index())
            Player.addDailyTaskProgress((TaskType)task.id, task.taskInfo.reachNum - (place < count ? 0 : 1));
        // A copy, so that the caller can still compare these tasks after the game has filled its
        // own list anew.
        return [.. Player.dailyTasks];
    }

    /// <summary>From now on: the coins that each box of a task has brought.</summary>
    private List<int> NoteBoxes()
    {
        // The list is returned empty and grows with later events, so it has to be requested before
        // the boxes are paid. Other gains of coins are left out by their reason.
        var boxes = new List<int>();
        EventManager.GetInstance().AddEventListener<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, change =>
        {
            if (change is { reason: Player.PCR.TASK, key: nameof(K_COIN) })
                boxes.Add(change.changeValue);
        });
        return boxes;
    }

    private void TakeBox(string picture)
    {
        // The box may come up some time after the view, and a second one only after the first has
        // been taken.
        Host.WaitFor(() => Scenes.Root.FindBelow("btnTake") is { IsActive: true });
        Host.Run(1);
        SavePicture(picture);
        Host.Tap("btnTake");
        Host.Run(2);
    }

    [Fact]
    public void Who_looks_at_his_tasks_at_midnight_keeps_them_and_their_boxes()
    {
        var (tasks, boxes) = (FinishTasks(2), NoteBoxes());
        Open("tasks");
        (SecretDoor.isTimeTest, SecretDoor.timeTestDelta) = (true, 24 * 3600);
        // The clock now stands 86400 seconds, one whole day, ahead while the view is still open.
        Host.Run(2);
        Host.Tap(Host.Find("card1").FindBelow("btnCollect")!);
        Host.Run(3);
        // The open view holds on to yesterday's tasks, and the box just taken is the only one paid
        // so far.
        Assert.Equal(tasks, Player.dailyTasks);
        Assert.Single(boxes);
        Host.Tap("btnClose");
        Host.Run(1);

        // Both taps fall into one frame, before the first view can cover the entry. Only one view
        // may come of it, or one would be left after the single close below.
        Host.InOneFrame(() =>
        {
            Host.Tap("tasks");
            Host.Tap("tasks");
        });
        TakeBox("tasks-midnight");
        SavePicture("tasks-new");
        // The second finished task was never collected, so its box is paid on reopening, and then
        // the new day's tasks appear.
        Assert.Equal(2, boxes.Count);
        Assert.Empty(tasks.Intersect(Player.dailyTasks));
        Assert.StartsWith("0/", Host.Find("card1").FindBelow("bar")!.Find("number")!.Get<Text>()!.Value);
        Host.Tap("btnClose");
        Host.Run(1);
        Assert.Null(Scenes.Root.FindBelow("TasksView"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the program ends before he has seen them
    public void Boxes_that_wait_overnight_are_given_once_and_open_one_after_the_other(bool areSeen)
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        // A folder of its own lets the game be ended and started again on the same data. The
        // player has to be set up once more, since the constructor did that for another folder.
        Restart(folder);
        StartMap();
        Player.resetLevel(2, 3, 1000, 3);
        FinishTasks(2);
        Host.Step();
        // Both boxes are already paid during the start, before the player sees them, so ending the
        // program early loses nothing.
        Assert.Equal(2, StartAgain(days: 1).Count);
        var coins = Player.getCoin();
        for (var box = 1; areSeen && box <= 2; box++)
            TakeBox($"tasks-overnight-{box}");
        Assert.Null(Scenes.Root.FindBelow("GiftView"));

        Assert.Empty(StartAgain(days: 0));
        // The second start on the same day pays nothing more, and the tasks are new ones without
        // progress.
        Assert.Equal((coins, 0), (Player.getCoin(), Player.dailyTasks.Sum(task => task.progressCount)));
        Host.Run(3);
        Assert.Null(Scenes.Root.FindBelow("GiftView"));
        // The store has to let go of its files before the folder is deleted.
        Store.Close();
        Directory.Delete(folder, recursive: true);

        List<int> StartAgain(int days)
        {
            // The time is read before the restart and set again after it, so the new day holds
            // whatever the restart does to the clock. Listening begins before StartMap, because
            // the boxes are paid in there.
            var now = Host.UtcNow.AddDays(days);
            Restart(folder);
            Host.UtcNow = now;
            var paid = NoteBoxes();
            StartMap();
            return paid;
        }
    }

    [Fact]
    public void Every_kind_of_task_has_its_card()
    {
        // The view has three cards, so the kinds are shown three at a time, and the last group may
        // be smaller.
        foreach (var kinds in Game.getInstance().taskConfig.tasks.Chunk(3))
        {
            Player.dailyTasks.Clear();
            Player.dailyTasks.AddRange(kinds.Select(kind => new DailyTask { id = kind.id, taskInfo = kind.taskinfos[^1] }));
            Player.setDailyChallengesInfo(false);
            Open("tasks");
            // Numbers are expected with separators, so 1000 has to read "1,000" on the card.
            for (var card = 1; card <= kinds.Length; card++)
                Assert.Contains(FormattableString.Invariant($"{kinds[card - 1].taskinfos[^1].reachNum:N0}"), Host.Find($"card{card}").FindBelow("text")!.Get<Text>()!.Value);
        }
    }

    [Fact]
    public void Stars_turn_the_wheel_which_stops_at_what_it_has_given()
    {
        var paid = "";
        EventManager.GetInstance().AddEventListener<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, change => paid = $"{change!.reason} {change.key}");
        Player.addTurnplateStar(101);
        Open("wheel");
        // A turn costs 20 stars, so 101 stars last for five turns and leave 81, 61, 41, 21 and 1.
        for (var left = 81; left > 0; left -= 20)
        {
            Host.Tap("btnTurn");
            Host.Run(4);
            SavePicture($"wheel-{left}");
            Host.Run(2);
            // Eight places of 45 degrees each: 90 degrees is place 2. The mask brings whole turns
            // and negative angles back to 0 to 7, so 360 degrees is place 0 and -45 degrees is
            // place 7.
            var place = (int)MathF.Round(Host.Find("disk").Rotation / 45) & 7;
            var prize = Game.getInstance().turnplateConfig.normal.rewards[place];
            Assert.Equal(left, Player.getTurnplateStar());
            Assert.StartsWith($"TURNPLATE {(Player.PROP_KEY)prize.itemId}", paid); // of hearts the time is told
        }
    }

    [Fact]
    public void Who_has_played_for_long_has_one_turn_at_a_better_wheel_each_day()
    {
        Player.addTurnplateStar(40);
        Player.setTurnplateStatus("""{"played":1790,"hadBest":false}""");
        // The stored 1790 is close enough to the limit that 31 more seconds of play bring the
        // better wheel.
        Host.Run(31);
        Open("wheel");
        Assert.Equal("20", Host.Find("disk").Find("1/number")!.Get<Text>()!.Value);
        Host.Tap("btnTurn");
        Host.Run(6);
        // After one turn the same place shows 10 instead of 20, so the ordinary wheel is back.
        Assert.Equal("10", Host.Find("disk").Find("1/number")!.Get<Text>()!.Value);
        (SecretDoor.isTimeTest, SecretDoor.timeTestDelta) = (true, 24 * 3600);
        Host.Run(2);
        Assert.Equal("", Player.getTurnplateStatus());
    }

    [Fact]
    public void What_levels_bring_counts_from_the_first_one_that_has_it()
    {
        Player.resetLevel(1, 4, 1000, 3);
        for (var wins = 0; wins < 8; wins++)
            Win(1, 4);
        // Eight wins of 3 stars would make 24, but the count is held at 20 for now, and the piggy
        // bank gets nothing from this level.
        Assert.Equal((20, 0), (Player.getTurnplateStar(), Player.getItemNum(K_PIGGY_MONEY))); // one turn waits for the wheel
        Player.resetLevel(1, 10, 1000, 3);
        Win(1, 10);
        // The win on level 10 counts in full: 20 + 3 stars, and 50 for the piggy bank.
        Assert.Equal((23, 50), (Player.getTurnplateStar(), Player.getItemNum(K_PIGGY_MONEY)));

        // Stars and piggy money take separate ways: the stars come from the event that a level is
        // complete, the money from the settlement on leaving the level.
        static void Win(int chapter, int mission)
        {
            var level = new LevelInfoNormal(chapter, mission);
            EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.COMPLETE_MISSION, Json.Write(new EVTCompleteMission { levelInfo = new(LevelType.Normal, level), star = 3 }));
            LevelExit.SettlePiggyGain(level, 50);
        }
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
        // Of the 1000 put in, 600 reach the purse, which is all that the full bank holds. The
        // purse is already right while the view still plays its animation.
        Assert.Equal((coins + 600, 0), (Player.getCoin(), Player.getItemNum(K_PIGGY_MONEY)));
        Host.Run(2);
        Assert.Null(Scenes.Root.FindBelow("PiggyView"));
    }
}
