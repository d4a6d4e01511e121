namespace LanternTiles;

// Modes beside the chapters: their levels and their looks. The scripts fill these records with the text of the
// running activity, again and again; members that a text does not have keep their value.

/// <summary>An activity mode with its progress.</summary>
public class ActivityLevelInfo(ActivityBaseConfig config)
{
    public readonly ActivityBaseConfig Config = config;
    public readonly ActivityBaseData Data = new();
}

public class ActivityBaseConfig
{
    public ActivityOverallConfig overallConfig = new();
    public ActivityLevelConfig levelConfig = new();
    public TrailViewConfig viewConfig = new();

    public ActivityOverallConfig OverallConfig => overallConfig;
    public TrailViewConfig ViewConfig => viewConfig;

    public void init(string jsonStr)
    {
        Json.Overlay(jsonStr, this);
        init();
    }

    protected virtual void init()
    {
        overallConfig.init();
        levelConfig.init();
    }

    public virtual ActivityLevelConfigUnit? GetLevelConfig(int level) => levelConfig.GetUnit(level);
}

public class StageConfig : ActivityBaseConfig
{
    public StageRewardConfig rewardConfig = new();

    protected override void init()
    {
        base.init();
        rewardConfig.init();
    }
}

public class TrailConfig : ActivityBaseConfig;

public class MagicActivityConfig : ActivityBaseConfig;

public class FestivalActivityConfig : ActivityBaseConfig
{
    public ActivityLevelConfig challengeLevelConfig = new();

    protected override void init()
    {
        base.init();
        challengeLevelConfig.init();
    }
}

public class FestivalAdventureActivityConfig : FestivalActivityConfig
{
    public override ActivityLevelConfigUnit? GetLevelConfig(int level) => challengeLevelConfig.GetUnit(level);
}

public class ActivityOverallConfig() : OverallTable<ActivityOverallConfigUnit>(nameof(ActivityOverallConfig));

/// <summary>How a mode looks and sounds.</summary>
public class ActivityOverallConfigUnit
{
    public string BGabName = "", BGPath = "";

    /// <summary>The background of each page.</summary>
    public string[] BGPaths = [];
    public string BGMabName = "", BGMPath = "";

    /// <summary>0 or less: the player's own choice.</summary>
    public int TileSet;
}

public class ActivityLevelConfig() : ConfigTable<ActivityLevelConfigUnit>(nameof(ActivityLevelConfig))
{
    public ActivityLevelConfigUnit? GetUnit(int level) => data.FirstOrDefault(unit => unit.Level == level);
}

public class ActivityLevelConfigUnit
{
    public int Level;
    public int Map_id;

    /// <summary>The maps of a level that has several. Without them Map_id counts.</summary>
    public int[] Map_ids = [];
    public int Difficult;
    public int[] Difficults = [];

    /// <summary>One, or as many as the level has parts.</summary>
    public int[] Maps => Map_ids is [] ? [Map_id] : Map_ids;

    /// <summary>Time limit of a level with several maps.</summary>
    public int Time;
    public int Suite;
    public bool isHideChooseBuff;
    public int[] ExcludePoolId = [];

    /// <summary>Which choice of buffs to show, by part.</summary>
    public int[] BuffChooseViewType = [];
}

/// <summary>The widgets that a mode adds to the dialogs.</summary>
public class TrailViewConfig
{
    public string DefaultABName = "";
    public ABResConfigUnit ResPregameWidget = new();
    public ABResConfigUnit ResPregamePlayWidget = new();
    public ABResConfigUnit ResPregameGoalWidget = new();
    public ABResConfigUnit ResWinView = new();
}

/// <summary>A template by bundle and path.</summary>
public class ABResConfigUnit
{
    public string Name = "", Path = "";
}

public class StageRewardConfig() : ConfigTable<StageRewardConfigUnit>(nameof(StageRewardConfig))
{
    /// <param name="id">The box, from 0.</param>
    public StageRewardConfigUnit? GetUnit(int id) => data.FirstOrDefault(unit => unit.Reward == id + 1);
}

public class StageRewardConfigUnit : RewardChanceUnit
{
    /// <summary>The box, from 1.</summary>
    public int Reward;
    public int cost_coin;
}

public class ActivityBaseData
{
    /// <summary>The tutorial of the mode is offered only above this level.</summary>
    public int guideLevel;

    public void init(string jsonStr) => Json.Overlay(jsonStr, this);
}

public class FestivalData : ActivityBaseData
{
    public int adventureGuideLevel;
}

public class ClimbTowerConfig
{
    public ClimbTowerOverallConfig TowerOverallConfig = new();
    public ClimbTowerLevelConfig ClimbTowerLevelConfig = new();
    public TrailViewConfig viewConfig = new();

    public void init(string jsonStr)
    {
        Json.Overlay(jsonStr, this);
        TowerOverallConfig.init();
        ClimbTowerLevelConfig.init();
    }
}

public class ClimbTowerOverallConfig() : OverallTable<ClimbTowerOverallConfigUnit>(nameof(ClimbTowerOverallConfig));

public class ClimbTowerOverallConfigUnit
{
    public int TileSet;
}

public class ClimbTowerLevelConfig() : ConfigTable<ClimbTowerLevelConfigUnit>(nameof(ClimbTowerLevelConfig))
{
    public ClimbTowerLevelConfigUnit? GetUnit(int level) => data.FirstOrDefault(unit => unit.Level_ID == level);
}

public class ClimbTowerLevelConfigUnit
{
    public int Level_ID;
    public int Map_ID;
    public int Difficult;
    public int First_Reward;
    public int Basic_Reward;
}

public class FestivalConfig
{
    public FestivalOverallConfig overallConfig = new();
    public FestivalLevelConfig levelConfig = new();
    public FestivalChallengeLevelConfig challengeLevelConfig = new();
    public TrailViewConfig viewConfig = new();

    public void init(string jsonStr)
    {
        Json.Overlay(jsonStr, this);
        overallConfig.init();
        levelConfig.init();
        challengeLevelConfig.init();
    }
}

public class FestivalOverallConfig() : OverallTable<FestivalOverallConfigUnit>(nameof(FestivalOverallConfig));

/// <summary>The first of BGPaths is the background.</summary>
public class FestivalOverallConfigUnit : ActivityOverallConfigUnit;

public class FestivalLevelConfig() : ConfigTable<FestivalLevelConfigUnit>(nameof(FestivalLevelConfig))
{
    public FestivalLevelConfigUnit? GetUnit(int level) => data.FirstOrDefault(unit => unit.Level == level);
}

public class FestivalLevelConfigUnit
{
    public int Level;
    public int Map_id;
    public int Difficult;
}

public class FestivalChallengeLevelConfig() : ConfigTable<FestivalChallengeLevelConfigUnit>(nameof(FestivalLevelConfig))
{
    public FestivalChallengeLevelConfigUnit? GetUnit(int level) => data.FirstOrDefault(unit => unit.Level == level);
}

public class FestivalChallengeLevelConfigUnit
{
    public int Level;

    /// <summary>The maps of the parts, in order.</summary>
    public int[] Map_id = [];
    public int Time;
    public int Difficult;
    public int[] Difficults = [];
}
