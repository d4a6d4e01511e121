using Lua;

namespace LanternTiles;

// The tasks of the day, the lucky wheel and the piggy bank.
public sealed partial class ScriptPlayer
{
    private static Game Root => Game.getInstance();

    /// <summary>The next level to play.</summary>
    private static (int Chapter, int Mission) Next => (Profile.getMaxChapter(), Profile.getMaxMission(Profile.getMaxChapter()));

    // --- Tasks

    /// <summary>Draws new tasks when a new day has begun, and tells whether it did. Pay the boxes that waited in the same frame.</summary>
    [LuaMember("refreshDailyTask")]
    public static bool RefreshDailyTask() => Profile.refreshDailyTask();

    /// <summary>The tasks of today as JSON, a DailyChallengesInfos; "" without any.</summary>
    [LuaMember("getTaskString")]
    public static string GetTaskString() => Profile.getTaskString();

    [LuaMember("getCompleteTaskCount")]
    public static int GetCompleteTaskCount() => Profile.getCompleteTaskCount();

    [LuaMember("hasPlayTaskOpenAnim")]
    public bool HasPlayTaskOpenAnim { get => Profile.hasPlayTaskOpenAnim; set => Profile.hasPlayTaskOpenAnim = value; }

    [LuaMember("setDailyChallengesInfo")]
    public static void SetDailyChallengesInfo(bool isLastDaily) => Profile.setDailyChallengesInfo(isLastDaily);

    /// <summary>Exchanges the task of this id for another one, which is then the last.</summary>
    [LuaMember("refreshTask")]
    public static void RefreshTask(int id)
    {
        if (Profile.getDailyTask(id, Profile.dailyTasks) is { } task)
            Profile.refreshTask(task);
    }

    /// <summary>Draws what is in the box of a task, as for the boxes of a won level: a list of propId and value.</summary>
    [LuaMember("drawTaskReward")]
    public static LuaValue DrawTaskReward(int difficultyId)
    {
        var hasDust = Root.rewardConfig.dustCondition.IsReached(Next.Chapter, Next.Mission);
        var items = Root.rewardItemConfig.draw(Root.taskConfig.rewards_difficulty[difficultyId].reward.reward, hasDust);
        return ScriptApi.ToTable(items.Select(item => new PropValue { propId = item.Key, value = item.Value }).ToArray());
    }

    /// <summary>Notes that a reward was taken. Pay it in the same frame.</summary>
    [LuaMember("setGetDailyTaskReward")]
    public static void SetGetDailyTaskReward(int id) => Profile.setGetDailyTaskReward(id);

    // --- Wheel

    [LuaMember("isTurnplateUnlock")]
    public static bool IsTurnplateUnlock() => Root.turnplateConfig.unLockConditon.IsReached(Next.Chapter, Next.Mission);

    [LuaMember("refreshTurnplate")]
    public static void RefreshTurnplate() => Profile.refreshTurnplate();

    [LuaMember("getTurnplateStar")]
    public static int GetTurnplateStar() => Profile.getTurnplateStar();

    [LuaMember("addTurnplateStar")]
    public static void AddTurnplateStar(int num) => Profile.addTurnplateStar(num);

    // --- Piggy bank

    [LuaMember("isPiggyUnlock")]
    public static bool IsPiggyUnlock() => Profile.isUnlock(Next.Chapter, Next.Mission);

    [LuaMember("gainPiggyMoney")]
    public static void GainPiggyMoney(int num) => Profile.gainPiggyMoney(num);

    [LuaMember("resetPiggyMoney")]
    public static void ResetPiggyMoney() => Profile.resetPiggyMoney();
}
