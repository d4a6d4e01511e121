namespace LanternTiles;

public partial class Player
{
    private void initDailyTask() { } // TODO: read the tasks of the day, or draw them

    /// <summary>Draws new tasks when a new day has begun.</summary>
    public void refreshDailyTask() { } // TODO: with the daily tasks

    /// <summary>Draws new tasks.</summary>
    public void resetDailyTask() { } // TODO: with the daily tasks

    /// <summary>Counts towards today's task of this kind.</summary>
    public void addDailyTaskProgress(TaskType type, int count) { } // TODO: with the daily tasks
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
