using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// The tasks of the day. The scripts show them, pay their rewards and ask for a new day.
public partial class Player
{
    /// <summary>The draw before that of today: a kind doesn't come back with the same target.</summary>
    private readonly List<DailyTask> lastdailyTasks = [];
    private string dailyTasksString = "";

    public List<DailyTask> dailyTasks { get; } = [];

    /// <summary>The player has been shown his tasks. From then on they count, whatever his level.</summary>
    public bool hasPlayTaskOpenAnim { get; set; }

    /// <summary>Today's tasks as they were stored last.</summary>
    public string getTaskString() => dailyTasksString;

    public DailyTask? getDailyTask(int id, List<DailyTask> tasks) => tasks.Find(task => task.id == id);
    public bool isTaskExist(int taskId) => getDailyTask(taskId, dailyTasks) is not null;

    /// <summary>How many rewards wait.</summary>
    public int getCompleteTaskCount() => dailyTasks.Count(task => task.IsReached && !task.hasGetReward);

    // --- The day

    private void initDailyTask()
    {
        dailyTasks.Clear();
        lastdailyTasks.Clear();
        hasPlayTaskOpenAnim = false;
        dailyTasksString = "";
        if (getProp(K_LAST_DAILY_TASK_INFO, EmptyJsonStr) == "")
            return;
        lastdailyTasks.AddRange(initJsonInfo<DailyChallengesInfos>(K_LAST_DAILY_TASK_INFO).tasks);
        if (!Store.Has(nameof(K_DAILY_TASK_INFO)))
        {
            randomTasks();
            return;
        }
        var today = initJsonInfo<DailyChallengesInfos>(K_DAILY_TASK_INFO);
        if (today.tasks.Length > 0)
            dailyTasksString = getProp(K_DAILY_TASK_INFO, ""); // what can't be read never reaches the scripts
        hasPlayTaskOpenAnim = today.hasPlayTaskOpenAnim;
        dailyTasks.AddRange(today.tasks);
    }

    /// <summary>Draws new tasks when a new day has begun since the last call. Until then the old ones go on.</summary>
    /// <returns>Whether they are new. Boxes that waited are to be paid in the same frame.</returns>
    public bool refreshDailyTask()
    {
        var isNewDay = IsNewDay(K_LAST_OPEN_TASK_TIME);
        if (isNewDay)
            ByItself(resetDailyTask);
        return isNewDay;
    }

    /// <summary>Draws new tasks.</summary>
    public void resetDailyTask()
    {
        Store.Delete(nameof(K_DAILY_TASK_INFO));
        randomTasks();
        game.Tell(GAME.TASK_REFRESH);
    }

    /// <summary>Stores today's tasks.</summary>
    /// <param name="isLastDaily">Keeps them for the next draw to compare with.</param>
    public void setDailyChallengesInfo(bool isLastDaily)
    {
        var text = Json.Write(new DailyChallengesInfos { tasks = [.. dailyTasks], hasPlayTaskOpenAnim = hasPlayTaskOpenAnim });
        if (isLastDaily)
            lastdailyTasks.AddRange(dailyTasks);
        else
            dailyTasksString = text;
        savePropForceHttp(isLastDaily ? K_LAST_DAILY_TASK_INFO : K_DAILY_TASK_INFO, text);
    }

    // --- Drawing

    /// <summary>Each task of the day is of another kind and another difficulty.</summary>
    public void randomTasks()
    {
        dailyTasks.Clear();
        var kinds = getOpenKinds().ToList();
        CollectHelper.Shuffle(kinds);
        foreach (var kind in kinds.Take(game.taskConfig.dailyTaskNum))
            addDailyTask(newTask(kind, drawTarget(kind)));
        setDailyChallengesInfo(false);
        lastdailyTasks.Clear();
        setDailyChallengesInfo(true);
    }

    /// <summary>Exchanges a task for one of another kind that is as difficult. Without such a one it stays.</summary>
    public void refreshTask(DailyTask oldTask)
    {
        var others = getOpenKinds()
            .Where(kind => !isTaskExist(kind.id))
            .SelectMany(kind => kind.taskinfos, newTask)
            .Where(task => task.difficulty == oldTask.difficulty).ToList();
        if (others.Count == 0)
            return;
        var task = others[Util.Random(0, others.Count)];
        task.hasRefresh = true;
        removeDailyTask(oldTask.id, oldTask.difficulty);
        addDailyTask(task);
        setDailyChallengesInfo(false);
        game.Tell(GAME.TASK_REFRESH);
    }

    public void removeDailyTask(int id, int difficulty)
    {
        dailyTasks.RemoveAll(task => task.id == id && task.difficulty == difficulty);
        setDailyChallengesInfo(false);
    }

    private void addDailyTask(DailyTask task)
    {
        dailyTasks.Add(task);
        Bus.DispachEvent(GAME.TASK_START, eventOf(task));
    }

    private IEnumerable<TaskUnit> getOpenKinds() =>
        game.taskConfig.tasks.Where(kind => getMaxLevel() >= kind.unlockLevel && kind.taskinfos.Length > 0);

    private DailyTask newTask(TaskUnit kind, TaskInfo target) => new()
    {
        id = kind.id,
        unlockLevel = kind.unlockLevel,
        taskInfo = target.Clone(),
        difficultyId = target.difficultyId,
        difficulty = difficultyOf(target),
    };

    private static TaskEvent eventOf(DailyTask task) => new() { taskID = task.id, difficultyId = task.difficultyId };

    private int difficultyOf(TaskInfo target) => game.taskConfig.rewards_difficulty.ElementAtOrDefault(target.difficultyId)?.difficulty ?? 0;

    /// <summary>A small configuration may leave no target that is new in both ways: then an old one comes back.</summary>
    private TaskInfo drawTarget(TaskUnit kind)
    {
        var last = getDailyTask(kind.id, lastdailyTasks)?.taskInfo.difficultyId;
        TaskInfo[] free = [.. kind.taskinfos.Where(target => dailyTasks.TrueForAll(task => task.difficulty != difficultyOf(target)))];
        TaskInfo[] fresh = [.. free.Where(target => target.difficultyId != last)];
        var targets = fresh.Length > 0 ? fresh : free.Length > 0 ? free : kind.taskinfos;
        return targets[Util.Random(0, targets.Length)];
    }

    // --- Progress

    /// <summary>Counts towards today's task of this kind, also beyond its target.</summary>
    public void addDailyTaskProgress(TaskType type, int count)
    {
        var isOpen = getMaxLevel() > game.taskConfig.UnlockLevel || hasPlayTaskOpenAnim;
        if (!isOpen || getDailyTask((int)type, dailyTasks) is not { } task || getMaxLevel() < task.unlockLevel)
            return;
        task.progressCount += count;
        if (task.IsReached && !task.hasSendDone)
        {
            task.hasSendDone = true;
            Bus.DispachLuaEvent(GAME.TASK_DONE, Json.Write(eventOf(task)));
        }
        setDailyChallengesInfo(false);
    }

    /// <summary>Notes that the reward was paid. It belongs into the same frame as the payment, so that both are stored or none.</summary>
    public void setGetDailyTaskReward(int id)
    {
        foreach (var task in dailyTasks.Where(task => task.id == id))
            task.hasGetReward = true;
        setDailyChallengesInfo(false);
    }
}

/// <summary>What a daily task counts. A task's id is one of these numbers.</summary>
public enum TaskType
{
    AccumulateStar,
    AccumulateScore,
    AccumulateMatchCard,
    AccumulateCombo,
    AccumulateVideo,
}

/// <summary>"task.json.txt": the daily tasks to draw from.</summary>
public class TaskConfig
{
    public TaskUnit[] tasks = [];

    /// <summary>A difficulty id is the index of its row.</summary>
    public TaskDifficultyRewards[] rewards_difficulty = [];
    public int dailyTaskNum;

    /// <summary>Progress counts above this level.</summary>
    public int UnlockLevel;
}

public class TaskUnit
{
    /// <summary>A <see cref="TaskType"/>.</summary>
    public int id;
    public int unlockLevel;
    public TaskInfo[] taskinfos = [];
}

public class TaskInfo
{
    /// <summary>The number to reach.</summary>
    public int reachNum;

    /// <summary>Index of the row with difficulty and reward.</summary>
    public int difficultyId;

    public TaskInfo Clone() => (TaskInfo)MemberwiseClone();
}

public class TaskDifficultyRewards
{
    public int id;

    /// <summary>Tasks of one day differ in this rank.</summary>
    public int difficulty;
    public RewardUnit reward = new();
}

/// <summary>A task of the day.</summary>
public class DailyTask
{
    public int difficultyId;
    public int id;
    public TaskInfo taskInfo = new();
    public int unlockLevel;
    public int progressCount;
    public int difficulty;
    public bool hasGetReward;

    /// <summary>It came in exchange for another one.</summary>
    public bool hasRefresh;
    public bool hasSendDone;

    internal bool IsReached => progressCount >= taskInfo.reachNum;
}

public class DailyChallengesInfos
{
    public DailyTask[] tasks = [];
    public bool hasPlayTaskOpenAnim;
}

/// <summary>Travels with TASK_START and TASK_DONE.</summary>
public class TaskEvent
{
    public int taskID;
    public int difficultyId;
}
