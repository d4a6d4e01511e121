namespace LanternTiles;

/// <summary>"guide.json.txt": the tutorial.</summary>
public class GuideData : IJsonHooks
{
    /// <summary>The guides of levels. The first that fits serves.</summary>
    public GuideMission[] data = [];

    /// <summary>The guides of special occasions.</summary>
    public GuideMission[] specialData = [];

    /// <summary>Steps that several levels share, by guideID.</summary>
    public List<GuideMissionData> guideMissionDatas = [];

    public Dictionary<int, GuideMissionData> dictGuideMissionDatas { get; } = [];

    public void AfterRead()
    {
        dictGuideMissionDatas.Clear();
        foreach (var shared in guideMissionDatas)
            dictGuideMissionDatas[shared.guideID] = shared;
    }

    public GuideMissionData? getGuideMission(LevelInfo levelInfo)
    {
        var maxLevel = Game.getInstance()?.player.getMaxLevel() ?? 1;
        var mission = data.FirstOrDefault(mission => mission.BelongsTo(levelInfo, maxLevel));
        return mission is { guideID: > 0 } ? dictGuideMissionDatas.GetValueOrDefault(mission.guideID, mission) : mission;
    }

    /// <param name="trigger">A <see cref="Guide.SpecialTrigger"/>.</param>
    public GuideMission? getGuideMission(int trigger)
    {
        var name = ((Guide.SpecialTrigger)trigger).ToString();
        return specialData.FirstOrDefault(mission => mission.specialTrigger == name);
    }
}

/// <summary>The steps of a guide, for each kind of view. No list: the guide has nothing to say there.</summary>
public class GuideMissionData
{
    /// <summary>Under this number the guide is marked as finished; 0 or less never is.</summary>
    public int guideID;
    public GuideUnit[]? units;
    public GuideUnit[]? preGameunits;
    public GuideUnit[]? reviveUnits;
    public GuideUnit[]? mapUnits;
    public GuideUnit[]? manorHightComplete;
    public GuideUnit[]? achievement;
    public ManorMaterialGuide[]? manorHightUIUnits;
    public ManorMaterialGuide[]? manorUpgradeUnits;
}

/// <summary>A guide with the level or the occasion that it belongs to.</summary>
public class GuideMission : GuideMissionData
{
    /// <summary>A normal level. Guides of other modes are offered until it is won.</summary>
    public int chapterId, missionId;
    public int StageIssue, StageLevel;
    public int TrialIssue, TrialLevel;
    public int FestivalIssue, FestivalLevel;
    public int FestivalAdventureLevel;
    public int LevelType;
    public int Level;

    /// <summary>The name of a <see cref="Guide.SpecialTrigger"/>.</summary>
    public string specialTrigger = "";

    internal bool BelongsTo(LevelInfo level, int maxLevel)
    {
        if (level.LevelType == LanternTiles.LevelType.Normal)
            return chapterId == level.Normal.Chapter && missionId == level.Normal.Mission;

        var namedLevel = level.GetInfo(LevelInfoName.Level, 0);
        var isLevel = level.LevelType switch
        {
            LanternTiles.LevelType.Stage => StageLevel == level.Stage.Level,
            LanternTiles.LevelType.Trail => TrialLevel == level.Trail.Level,
            LanternTiles.LevelType.Festival => FestivalLevel == namedLevel,
            LanternTiles.LevelType.FestivalAdventure => FestivalAdventureLevel == namedLevel,
            _ => LevelType == (int)level.LevelType && Level == namedLevel,
        };
        var until = Player.getLevelID(chapterId, missionId);
        return isLevel && (until <= 0 || until >= maxLevel);
    }
}

/// <summary>One step: something to do, or something to wait for.</summary>
public class GuideUnit
{
    /// <summary>A <see cref="Guide.GUIDE_UNIT_TYPE"/>.</summary>
    public int type;

    /// <summary>By type a <see cref="Guide.GUIDE_ACTION_TYPE"/> or a <see cref="Guide.GUIDE_TRIGGER_TYPE"/>.</summary>
    public int id;

    /// <summary>Fields separated by "|".</summary>
    public string param = "";
}

public class ManorMaterialGuide
{
    public int materialId;
    public GuideUnit[] units = [];
}

/// <summary>The guides that the player has finished, on each view for itself.</summary>
public class GuideInfo
{
    public List<GuideInfoUnit> units = [];

    public GuideInfoUnit? findGuideUnit(int guideID) => units.Find(unit => unit.guide == guideID);

    public bool isGuideFinished(int guideID, int viewIndex) =>
        findGuideUnit(guideID)?.views.Contains(viewIndex) ?? false;

    public void markGuideFinish(int guideID, int viewIndex)
    {
        if (guideID <= 0)
            return;
        var unit = findGuideUnit(guideID);
        if (unit is null)
            units.Add(unit = new GuideInfoUnit { guide = guideID });
        CollectHelper.AddDistinct(unit.views, viewIndex);
    }

    public class GuideInfoUnit
    {
        public int guide;
        public List<int> views = [];
    }
}
