/*
 * Checks how daily tasks are drawn, exchanged, advanced and stored. Begin builds a configuration,
 * listens for TASK_START and then reloads the player, which draws the first tasks; the
 * configuration and the listener must be there before that. Tasks and told write a task alike, as
 * "id:difficulty", so what the player holds can be compared with what was announced. Tests that
 * count announcements clear told just before the step in question.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class TaskTests : ProfileTest
{
    private readonly List<string> told = [];

    private string Tasks => string.Join(' ', Player.dailyTasks.Select(task => $"{task.id}:{task.difficulty}"));

    /// <summary>Starts with tasks to draw from: each kind with its difficulties, "0123" is all four.</summary>
    private void Begin(params string[] kinds)
    {
        // A kind's id is its place in the arguments, and each digit becomes a difficulty: "01"
        // gives 0 and 1, while "" gives a kind with nothing to draw. Kind 4 alone opens later, at
        // level 15.
        Game.taskConfig = new TaskConfig
        {
            dailyTaskNum = 3,
            UnlockLevel = 10,
            rewards_difficulty = [.. Enumerable.Range(0, 4).Select(difficulty => new TaskDifficultyRewards { difficulty = difficulty })],
            tasks = [.. kinds.Select((difficulties, id) => new TaskUnit
            {
                id = id,
                unlockLevel = id == 4 ? 15 : 1,
                taskinfos = [.. difficulties.Select(number => new TaskInfo { difficultyId = number - '0', reachNum = 5 })],
            })],
        };
        EventManager.GetInstance().AddEventListener<TaskEvent>(GAME.TASK_START, told, e => told.Add($"{e!.taskID}:{e.difficultyId}"));
        Player.ReloadData();
    }

    [Fact]
    public void Each_day_brings_three_kinds_in_three_difficulties_that_are_new()
    {
        Begin("0123", "0123", "0123", "0123", "0123");
        Player.refreshDailyTask();
        // The draw is random, so many days are tried. On the first pass told still holds what
        // Begin announced.
        for (var day = 0; day < 200; day++)
        {
            var before = Tasks.Split(' ');
            Assert.Equal(before, told);
            Assert.Equal((3, 3), (Player.dailyTasks.DistinctBy(task => task.id).Count(), Player.dailyTasks.DistinctBy(task => task.difficulty).Count()));
            Assert.False(Player.isTaskExist(4)); // not yet open
            // A second refresh on the same day must change nothing.
            Player.refreshDailyTask();
            Assert.Equal(before, Tasks.Split(' '));
            Wait(24 * 3600);
            told.Clear();
            Player.refreshDailyTask();
            // Pairs of kind and difficulty are compared, not kinds: with four open kinds and three
            // drawn a day, at least two kinds must come again, but in another difficulty.
            Assert.Empty(before.Intersect(Tasks.Split(' ')));
        }
    }

    [Theory]
    [InlineData(3, "0", "0", "0", "0")] // the difficulty comes again, rather than no task
    [InlineData(2, "01", "01")]
    [InlineData(1, "", "2")]
    [InlineData(0)]
    public void Too_few_tasks_to_draw_from_never_hang_the_game(int count, params string[] kinds)
    {
        // Fewer kinds than the three wanted give fewer tasks: two kinds give 2, and a kind without
        // difficulties is passed over.
        Begin(kinds);
        Player.resetDailyTask();
        Assert.Equal(count, Player.dailyTasks.Count);
    }

    [Fact]
    public void A_task_is_changed_for_one_as_difficult()
    {
        // Three of the four kinds are drawn, which leaves one to change to.
        Begin("0123", "0123", "0123", "0123");
        var old = Player.dailyTasks[1];
        told.Clear();
        Player.refreshTask(old);
        // The new task is found at the end of the list, not in the place of the old one.
        var task = Player.dailyTasks[^1];
        Assert.Equal((3, false, old.difficulty, true), (Player.dailyTasks.Count, Player.isTaskExist(old.id), task.difficulty, task.hasRefresh));
        Assert.Equal([$"{task.id}:{task.difficulty}"], told);

        // All three kinds are in use and no two share a difficulty, so the list must stay as it is
        // and nothing be announced.
        Begin("0", "1", "2");
        Player.resetDailyTask();
        var tasks = Tasks;
        told.Clear();
        Player.refreshTask(Player.dailyTasks[0]); // there is no other
        Assert.Equal((tasks, 0), (Tasks, told.Count));
    }

    [Fact]
    public void Progress_is_kept_and_told_once_at_the_target()
    {
        ScriptHost.Start(_ => null);
        ScriptHost.Run("done = ''  EventCenter = { sendLua = function(self, name, text) done = done .. name .. ' ' end }", "test");
        EventManager.GetInstance().initLuaEnv();
        // With just three kinds all are drawn, so the star task, id 0, is there for certain.
        Begin("0", "1", "2");
        Player.resetLevel(0, 10, 0, 0);
        Player.addDailyTaskProgress(TaskType.AccumulateStar, 3);
        Assert.Equal(0, Player.getDailyTask(0, Player.dailyTasks)!.progressCount); // not yet open

        Player.setMaxMission(0, 11, true, false);
        // Forgets what Lua was told so far, so that only messages from the progress below count.
        ScriptHost.Run("done = ''", "test");
        // The target is 5: 3 is short of it, 6 passes it, and 9 shows that progress goes on beyond
        // it without a second TASK_DONE.
        foreach (var (count, done) in new[] { (3, 0), (6, 1), (9, 1) })
        {
            Player.addDailyTaskProgress(TaskType.AccumulateStar, 3);
            Assert.Equal((count, done), (Player.getDailyTask(0, Player.dailyTasks)!.progressCount, Player.getCompleteTaskCount()));
        }
        Assert.Equal("TASK_DONE ", ScriptHost.Find("done").ToString());

        Player.setGetDailyTaskReward(0);
        Player.hasPlayTaskOpenAnim = true;
        Player.setDailyChallengesInfo(false);
        // Compared with the same text after the restart, which covers more of the state than the
        // single values do. The completed count falls from 1 to 0 because the reward has been
        // taken.
        var stored = Player.getTaskString();
        Restart();
        EventManager.GetInstance().DispachEvent(GAME.PARSE_CONFIG_FINISHED);
        Assert.Equal((9, 0, true, stored), (Player.dailyTasks.Single(task => task.id == 0).progressCount, Player.getCompleteTaskCount(), Player.hasPlayTaskOpenAnim, Player.getTaskString()));
    }

    [Theory]
    [InlineData(null, null, 3)]
    [InlineData("", null, 0)]
    [InlineData(null, "", 0)]
    [InlineData("{", "{", 0)] // costs the tasks of this day alone
    public void What_is_stored_decides_about_a_draw(string? last, string? today, int count)
    {
        // Null leaves the key out of the store, which is not the same as an empty text: only with
        // both keys missing are three tasks drawn.
        foreach (var (key, text) in new[] { (K_LAST_DAILY_TASK_INFO, last), (K_DAILY_TASK_INFO, today) })
        {
            Store.Delete(key.ToString());
            if (text is not null)
                Store.Set(key.ToString(), text);
        }
        Begin("0123", "0123", "0123");
        Assert.Equal((count, count > 0), (Player.dailyTasks.Count, Player.getTaskString() != ""));
    }
}
