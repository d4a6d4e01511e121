/*
 * Turns the course of a level, from entering to winning, failing or retrying, into analytics
 * events. Road levels put chapter and mission into the event's name through getMissionParam, while
 * adventure levels use fixed names and carry their numbers from AdventureParams. Each handler
 * therefore checks LevelType before it builds anything. Road levels with a special mode get
 * further events through ModeName and LogMode, and wins also go to AmplitudeManager.
 */
using static LanternTiles.Parameter;
using static LanternTiles.Player;

namespace LanternTiles;

// Levels in the events of analytics: those of the road by name, those of the adventure by numbers. Other modes have none.
public partial class FirebaseManager
{
    /// <summary>Names a level of the road.</summary>
    private static string getMissionParam(int chapter, int mission, string suffix = "") => $"Chapter_{chapter}_Level_{mission}{suffix}";

    /// <summary>
    /// Reads level.Normal, so callers check for LevelType.Normal first.
    /// </summary>
    private static string getMissionParam(LevelInfo level, string suffix = "") => getMissionParam(level.Normal.Chapter, level.Normal.Mission, suffix);

    /// <summary>
    /// The order matters: callers cut the array with [..2] to keep rank and mapid without level.
    /// Both indexes are sent plus one, so index 0 is reported as 1.
    /// </summary>
    private static Parameter[] AdventureParams(LevelInfo level) =>
    [
        Create("rank", level.Adventure.ID), Create("mapid", level.Adventure.LevelIndex + 1), Create("level", level.Adventure.MapIndex + 1),
    ];

    /// <summary>What a level asks for, as its events are called; null for nothing special.</summary>
    private static string? ModeName(int mode) => (MissionMode)mode switch
    {
        MissionMode.Rune => "Rune",
        MissionMode.Sprite => "Elf",
        _ => null,
    };

    /// <summary>
    /// Does nothing for a mode without a name. Otherwise event and parameter share one name: Sprite
    /// with "Start" sends ElfStart, holding the mission.
    /// </summary>
    private static void LogMode(int mode, string suffix, string mission)
    {
        if (ModeName(mode) is { } name)
            LogEvent(name + suffix, Create(name + suffix, mission));
    }

    private static void LogEnter(EVTEnterMission evt)
    {
        var level = evt.levelInfo;
        switch (level.LevelType)
        {
            case LevelType.Normal:
                LogEvent(getMissionParam(level, "_Enter"));
                evt.unfreeItems.ForEach(item => LogUseItem(level, item, evt.streak));
                LogMode(evt.mode, "Start", getMissionParam(level));
                break;
            case LevelType.Adventure:
                LogEvent("Adventure_Enter", AdventureParams(level));
                // Level 0 marks items brought in at the entry. Items used during play go through
                // LogUse, which sends MapIndex + 1 instead.
                foreach (var item in evt.unfreeItems)
                    LogEvent("Adventure_UseItem", [.. AdventureParams(level)[..2], Create("level", 0), .. ItemParams("itemID", item)]);
                break;
        }
    }

    /// <summary>A level is about to be lost, or is.</summary>
    private static void LogEnd(LevelInfo level, string reason)
    {
        // On the road the reason becomes part of the event's name, as in Chapter_2_Level_5_Quit;
        // in the adventure it is a parameter of one common event.
        if (level.LevelType == LevelType.Normal)
            LogEvent(getMissionParam(level, "_" + reason));
        else if (level.LevelType == LevelType.Adventure)
            LogEvent("Adventure_Lose", [.. AdventureParams(level), Create("reason", reason)]);
    }

    /// <summary>
    /// Quitting a road level sends both _Quit and _Fail, so the two counts overlap. For an
    /// adventure level only Quit is logged here; its other fail types send nothing from this
    /// method.
    /// </summary>
    private static void LogFail(EVTFailMission evt)
    {
        if (evt.failType == FailType.Quit)
            LogEnd(evt.levelInfo, "Quit");
        if (evt.levelInfo.LevelType != LevelType.Normal)
            return;
        LogEvent(getMissionParam(evt.levelInfo, "_Fail"));
        LogMode(evt.mode, "Fail", getMissionParam(evt.levelInfo));
    }

    private static void LogRetry(EVTRetryMission evt)
    {
        if (evt.levelInfo.LevelType == LevelType.Normal)
            LogEvent(getMissionParam(evt.levelInfo, "_Retry"));
    }

    private static void LogWin(EVTCompleteMission evt)
    {
        if (evt.levelInfo.LevelType == LevelType.Normal)
            LogWin(evt, getMissionParam(evt.levelInfo));
        else if (evt.levelInfo.LevelType == LevelType.Adventure)
            LogEvent("Adventure_Win", AdventureParams(evt.levelInfo)[..2]);
    }

    /// <summary>
    /// The road's part of a win; mission is the name from getMissionParam and prefixes or fills the
    /// events below.
    /// </summary>
    private static void LogWin(EVTCompleteMission evt, string mission)
    {
        var levelId = evt.levelInfo.getLevelId();
        // The day is the parameter's name here and the mission its value.
        LogEvent(EVENT_COMPLETE_MISSION, Create(getDayParamDefault(), mission));
        LogEvent(mission + "_Win");
        LogEvent($"{mission}_Star{evt.star}");
        if (evt.hasWand)
            LogEvent($"{mission}_DTGetTime{evt.dessertRewardTimes}");
        LogEvent("LevelTime", Create(mission, evt.time));
        AmplitudeManager.trackLevelTime(levelId, evt.time);
        if (ModeName(evt.mode) is { } mode)
        {
            LogMode(evt.mode, $"WinStar{evt.star}", mission);
            // getTileNumParam rounds up to groups of five before it picks a range: 15 tiles give
            // (15 + 4) / 5 = 3 and "odd0to15", 16 give 4 and "odd16to30", 101 give 21 and "Other".
            LogEvent("OddTiles" + mode, Create(getTileNumParam(evt.tileNum), mission));
        }
        var player = Game.getInstance().player;
        // A newest level that was won is the newest no more.
        if (!(evt.isUnlockNew ? player.isStreakLevelAvailable(evt.chapter, evt.mission) : player.isStreakAvailable(evt.chapter, evt.mission)))
            return;
        LogEvent("StreakCount", Create("stage", mission), Create("num", player.streakInfo.streak));
        AmplitudeManager.trackStreakCount(levelId, player.streakInfo.streak);
    }

    private static void LogStreak(EVTStreakFinish evt)
    {
        var record = Game.getInstance().player.getMaxStreakRecord();
        if (evt.streak <= 0 || record <= 0) // without a pet there is no record
            return;
        var mission = getMissionParam(evt.chapter, evt.mission);
        // The count stops at the record, and wins from there on are numbered separately. With a
        // record of 5, a streak of 3 sends only _Streak_3, a streak of 5 adds _Streak_maxTimes_1,
        // and a streak of 7 sends _Streak_5 and _Streak_maxTimes_3.
        var count = Math.Min(evt.streak, record);
        LogEvent($"{mission}_Streak_{count}");
        LogEvent("Streak", Create("stage", mission), Create("num", count));
        if (evt.streak >= record)
            LogEvent($"{mission}_Streak_maxTimes_{evt.streak - record + 1}");
    }

    /// <summary>How many tiles a level had, roughly.</summary>
    private static string getTileNumParam(int tileNum) => ((tileNum + 4) / 5) switch
    {
        >= 0 and <= 3 => "odd0to15",
        <= 6 => "odd16to30",
        <= 10 => "odd31to50",
        <= 16 => "odd51to80",
        <= 20 => "odd81to100",
        _ => "Other",
    };
}
