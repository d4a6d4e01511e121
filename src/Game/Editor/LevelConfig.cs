namespace LanternTiles;

/// <summary>What a mode's table says of a level; only the entry of its own type is there.</summary>
public class LevelBaseConfig
{
    public LevelType LevelType;
    public MissionConfigUnit? MissionConfig;
    public AdventureLevelMapUnit? AdventureConfig;
    public ActivityLevelConfigUnit? StageConfig, TrialConfig;
    public ClimbTowerLevelConfigUnit? ClimbTowerConfig;
}

/// <summary>A level with its own file and the map of the pool that it was made from.</summary>
public class LevelConfig : LevelBaseConfig
{
    public MapInfo? MapID, RefMapID;
}
