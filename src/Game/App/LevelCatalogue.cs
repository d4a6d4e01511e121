namespace LanternTiles;

/// <summary>A level as the configuration of its mode has it.</summary>
/// <param name="MapId">The level file, the first of several.</param>
/// <param name="Difficult">Tunes the deals.</param>
/// <param name="Number">By which the mode's bosses are found.</param>
public record LevelEntry(int MapId, int Difficult, int Number)
{
    /// <summary>The difficulty that the player is told.</summary>
    public int DisplayDifficult { get; init; }

    /// <summary>All maps of a level that has several, with the difficulty of each.</summary>
    public int[] MapIds { get; init; } = [];
    public int[] Difficults { get; init; } = [];

    /// <summary>Seconds for all maps together, 0: as the map says.</summary>
    public int Time { get; init; }

    /// <summary>What the mode adds to the dialogs of the level.</summary>
    public TrailViewConfig? View { get; init; }
}

/// <summary>Knows the levels of all modes.</summary>
public static class LevelCatalogue
{
    private static Game game => Game.getInstance();

    /// <summary>Null only for a normal level behind the last one. A mode whose configuration lacks a level goes on with the first map.</summary>
    public static LevelEntry? Find(LevelInfo level)
    {
        if (level.LevelType == LevelType.Normal)
            return FindNormal(level);
        var number = level.GetInfo(LevelInfoName.Level, 0);
        var (entry, message, what) = level.LevelType switch
        {
            LevelType.Adventure => (FindAdventure(level.Adventure), "can`t require adventure: {0}", level.Adventure.ID),
            LevelType.ClimbTower => (FindTower(number), "can`t get cb level config: {0}", number),
            LevelType.Festival => (FindFestival(number), "can`t get festival level config: {0}", number),
            LevelType.FestivalAdventure => (FindChallenge(number), "can`t get festival challenge level config: {0}", number),
            _ => (FindActivity(level.LevelType, number), "pregame unsupport type: {0}", (object)level.LevelType),
        };
        if (entry is null)
            Util.LogF(LogLevel.Error, message, what);
        return entry ?? new LevelEntry(1, 0, 0);
    }

    private static LevelEntry? FindNormal(LevelInfo level) =>
        game.missionConfig.tryGetMissionUnit(level.Normal.Chapter, level.Normal.Mission) is { } unit
            ? new(Util.parseInt(unit.MapID), unit.Difficult, level.getLevelId()) { DisplayDifficult = unit.Difficult }
            : null;

    private static LevelEntry? FindAdventure(LevelInfoAdventure level) =>
        game.adventureConfig.GetUnit(level.ID, level.Times) is { } unit
            ? new(unit.getLevel(level.MapIndex), unit.difficult, 0) { DisplayDifficult = unit.difficult }
            : null;

    private static LevelEntry? FindTower(int number) =>
        game.climbTowerConfig.ClimbTowerLevelConfig.GetUnit(number) is { } unit
            ? new(unit.Map_ID, unit.Difficult, number) { View = game.climbTowerConfig.viewConfig }
            : null;

    private static LevelEntry? FindFestival(int number) =>
        game.festivalConfig.levelConfig.GetUnit(number) is { } unit
            ? new(unit.Map_id, unit.Difficult, number) { View = game.festivalConfig.viewConfig }
            : null;

    private static LevelEntry? FindChallenge(int number) =>
        game.festivalConfig.challengeLevelConfig.GetUnit(number) is { Map_id: [var first, ..] } unit
            ? new(first, unit.Difficult, number)
            {
                MapIds = unit.Map_id, Difficults = unit.Difficults, Time = unit.Time, View = game.festivalConfig.viewConfig,
            }
            : null;

    private static LevelEntry? FindActivity(LevelType type, int number)
    {
        var activity = game.GetActivityLevelInfo(type)?.Config;
        if (activity?.GetLevelConfig(number) is not { } unit)
            return null;
        return new(unit.Maps[0], unit.Difficult, number)
        {
            MapIds = unit.Map_ids, Difficults = unit.Difficults, Time = unit.Map_ids is [] ? 0 : unit.Time, View = activity.ViewConfig,
        };
    }
}
