using System.Globalization;

namespace LanternTiles;

/// <summary>
/// The tutorial. A guide is a list of steps for a view: things to do, done at once, and things to wait for, which the game
/// reports. One guide runs at a time; that of a special occasion interrupts it for a while.
/// </summary>
public partial class Guide : Behaviour, IUpdate
{
    /// <summary>How far a guide has come.</summary>
    private sealed class Progress
    {
        public GuideMissionData? mission;
        public LevelInfo level = new();
        public int view;

        /// <summary>The step taken last.</summary>
        public int index = -1;

        /// <summary>The step that waits for something.</summary>
        public GuideUnit? trigger;

        /// <summary>The node below which the guide shows what comes after a wait.</summary>
        public Node? parent;

        /// <summary>Called once when it ends.</summary>
        public Action? completeCb;
    }

    /// <summary>These explain a booster, also on a level that is won.</summary>
    private static readonly int[] skipCheckGuides = [1025, 1026, 1027];

    /// <summary>The items that two occasions bring, unlocked with their guide.</summary>
    private static readonly Dictionary<SpecialTrigger, Player.PROP_KEY> dictTriggerItem = new()
    {
        [SpecialTrigger.NoMoreMatch] = Player.PROP_KEY.K_ITEM_SHUFFLE,
        [SpecialTrigger.Timeout] = Player.PROP_KEY.K_ITEM_TIMER,
    };

    private Progress run = new();
    private Progress? interrupted;

    /// <summary>The press at hand has moved a guide on: its click moves nothing more.</summary>
    public bool isPressTaken { get; private set; }

    private static Game game => Game.getInstance();

    public void Update()
    {
        if (Input.WasPressed(PointerButton.Left) || !Input.IsHeld(PointerButton.Left)) // the click has come
            isPressTaken = false;
        if (isTileMissing())
            giveUp();
    }

    /// <summary>What the guide waits for; null when none runs.</summary>
    public GuideUnit? currentTrigger => run.trigger;

    public bool isGuidePlaying() => run.trigger is not null;
    public bool isGuideViewPlaying(int viewIndex) => isGuidePlaying() && run.view == viewIndex;
    public bool isGuidePlaying(SpecialTrigger trigger) => isGuidePlaying() && run.mission == game.guideConfig.getGuideMission((int)trigger);
    public static bool isGuideFinished(int guideID, int viewIndex) => game.player.guideInfo.isGuideFinished(guideID, viewIndex);

    /// <summary>No level is won yet.</summary>
    public static bool isFirstPlay() => game.player.getStar(0, 1) == 0;

    /// <summary>Marks all guides as seen, and unlocks the items that they bring.</summary>
    public void skipAll()
    {
        foreach (var guide in game.guideConfig.data.Concat(game.guideConfig.specialData))
        {
            foreach (var view in Enum.GetValues<GuideMap.GUIDE_VIEW_INDEX>())
                game.player.guideInfo.markGuideFinish(guide.guideID, (int)view);
        }
        game.player.bossGuide = new() { BossEnter = true, BossDisposeMagic = true, MagicShow = true };
        foreach (var item in dictTriggerItem.Values)
            game.unlockItem(item, 0, 1);
    }

    // --- Starting

    /// <summary>The guide of a level is due in this view, and not yet begun.</summary>
    public bool shouldDealGuide(LevelInfo levelInfo, int viewIndex, Node parent, int materialId = -1) =>
        game.guideConfig.getGuideMission(levelInfo) is { } mission && getUnits(mission, viewIndex, materialId) is { } units
        && !isGuideFinished(mission.guideID, viewIndex) && !isBoosterLocked(units, levelInfo, viewIndex);

    /// <summary>
    /// The guide would point at a padlock, and nothing else would take a tap: the booster comes later now, and its guide was forgotten.
    /// </summary>
    private static bool isBoosterLocked(GuideUnit[] units, LevelInfo levelInfo, int viewIndex) => Array.Exists(units, unit =>
        GuideTargets.FindBooster(unit, viewIndex == (int)GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW) is { } booster && game.isItemLocked(booster, levelInfo));

    /// <summary>Starts the guide of a level when it is due. What still waited is given up, with all that it shows.</summary>
    public bool deal(LevelInfo levelInfo, int viewIndex, Node parent, int materialId = -1)
    {
        if (isGuidePlaying())
            closeViews();
        run = new() { level = levelInfo.Clone(), view = viewIndex };
        if (!shouldDealGuide(levelInfo, viewIndex, parent, materialId))
            return false;
        run.mission = game.guideConfig.getGuideMission(levelInfo);
        nextGuide(viewIndex, parent, materialId);
        return true;
    }

    public bool deal(int chapterId, int missionId, int viewIndex, Node parent, int materialId = -1) =>
        deal(new LevelInfo(LevelType.Normal, new LevelInfoNormal(chapterId, missionId)), viewIndex, parent, materialId);

    /// <summary>Starts the guide of an occasion, however often it comes.</summary>
    public bool deal(SpecialTrigger trigger, int viewIndex, Node parent, int materialId = -1) =>
        specialDeal(game.guideConfig.getGuideMission((int)trigger), viewIndex, parent, materialId);

    /// <summary>The occasion explains an item that is still locked at this level.</summary>
    public bool hasGuide(SpecialTrigger trigger, int chapterId, int missionId, int viewIndex, Node parent, int materialId = -1)
    {
        if (game.guideConfig.getGuideMission((int)trigger) is null || !dictTriggerItem.TryGetValue(trigger, out var item))
            return false;
        game.getItemLockState(item, new LevelInfo(LevelType.Normal, new LevelInfoNormal(chapterId, missionId)), out var locked, out _);
        return locked;
    }

    /// <summary>Unlocks that item and starts the guide.</summary>
    public bool deal(SpecialTrigger trigger, int chapterId, int missionId, int viewIndex, Node parent, int materialId = -1)
    {
        if (!hasGuide(trigger, chapterId, missionId, viewIndex, parent, materialId))
            return false;
        game.unlockItem(dictTriggerItem[trigger], chapterId, missionId);
        return deal(trigger, viewIndex, parent, materialId);
    }

    private bool specialDeal(GuideMission? mission, int viewIndex, Node parent, int materialId)
    {
        if (mission is null || getUnits(mission, viewIndex, materialId) is null)
            return false;
        interrupted = run;
        run = new() { mission = mission, level = run.level, view = viewIndex };
        nextGuide(viewIndex, parent, materialId);
        return true;
    }

    /// <summary>Special occasions of a level without a guide of its own count for it.</summary>
    public void setLevel(LevelInfo levelInfo) => run.level = levelInfo.Clone();

    /// <summary>The occasion has passed: its guide ends, with all that it shows, if it still runs.</summary>
    public void giveUp(SpecialTrigger trigger)
    {
        if (isGuidePlaying(trigger))
            giveUp();
    }

    private void giveUp()
    {
        closeViews();
        run.trigger = null;
        resume();
    }

    /// <summary>Called once when the guide that has just begun ends.</summary>
    public void setCompleteCb(Action? cb) => run.completeCb = cb;

    // --- Stepping

    /// <summary>Takes the next steps, up to one that has to wait.</summary>
    private void nextGuide(int viewIndex, Node parent, int materialId)
    {
        if (run.mission is not { } mission || !mayGoOn(mission, viewIndex) || getUnits(mission, viewIndex, materialId) is not { } units)
        {
            resume();
            return;
        }
        while (++run.index < units.Length)
        {
            var unit = units[run.index];
            if (unit.type == (int)GUIDE_UNIT_TYPE.TRIGGER)
            {
                run.trigger = unit;
                if (unit.id == (int)GUIDE_TRIGGER_TYPE.DELAY)
                    wait(run, unit, parent, materialId);
                return;
            }
            if (unit.type != (int)GUIDE_UNIT_TYPE.ACTION)
                return;
            dealGuideAction(unit, parent, viewIndex);
            if (run.mission != mission)
                return; // the step has started another guide
        }
        finish(mission, viewIndex);
    }

    /// <summary>A guide of a level ends when the level is won, except where it has to explain something even then.</summary>
    private bool mayGoOn(GuideMissionData mission, int viewIndex)
    {
        if (skipCheckGuides.Contains(mission.guideID) || !isBoundToLevel(viewIndex))
            return true;
        var level = run.level;
        var named = level.GetInfo(LevelInfoName.Level, 0);
        return level.LevelType switch
        {
            LevelType.Normal => game.bossConfig.GetUnit(Player.getLevelID(level.Normal.Chapter, level.Normal.Mission)) is not null
                || game.player.getStar(level.Normal.Chapter, level.Normal.Mission) == 0,
            LevelType.Trail => game.trialData is { } trail && trail.guideLevel < level.Trail.Level,
            LevelType.Festival => game.festivalData.guideLevel < named,
            LevelType.FestivalAdventure => game.festivalData.adventureGuideLevel < named,
            _ => game.GetActivityLevelInfo(level.LevelType)?.Data is not { } data || data.guideLevel < named,
        };
    }

    private static bool isBoundToLevel(int viewIndex) => (GuideMap.GUIDE_VIEW_INDEX)viewIndex is
        GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW or GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW or GuideMap.GUIDE_VIEW_INDEX.MANOR_UPGRADE_MATERIAL
        or GuideMap.GUIDE_VIEW_INDEX.MANOR_COMPLETE_ALL or GuideMap.GUIDE_VIEW_INDEX.TEAM_ICON or GuideMap.GUIDE_VIEW_INDEX.NO_WAY_GAME
        or GuideMap.GUIDE_VIEW_INDEX.BUFF_CHOOSE_VIEW or GuideMap.GUIDE_VIEW_INDEX.BUFF_CHOOSE__MORE_VIEW;

    private void finish(GuideMissionData mission, int viewIndex)
    {
        game.player.guideInfo.markGuideFinish(mission.guideID, viewIndex);
        game.player.saveGuideInfo();
        run.trigger = null;
        var done = run.completeCb;
        run.completeCb = null;
        resume();
        done?.Invoke();
    }

    /// <summary>The guide that was interrupted waits again for what it waited for.</summary>
    private void resume()
    {
        if (interrupted is null)
            return;
        (run, interrupted) = (interrupted, null);
        if (run.trigger is { id: (int)GUIDE_TRIGGER_TYPE.DELAY } delay && run.parent.Exists())
            wait(run, delay, run.parent, -1);
    }

    /// <summary>Steps on after a time, if the guide still waits there.</summary>
    private void wait(Progress guide, GuideUnit unit, Node parent, int materialId)
    {
        guide.parent = parent;
        var text = unit.param.Split('|')[0];
        if (!float.TryParse(text, CultureInfo.InvariantCulture, out var seconds))
            Log.Error($"guide {guide.mission?.guideID} can't wait for \"{text}\"");
        After(seconds, () =>
        {
            if (run == guide && guide.trigger == unit && parent.Exists())
                step(guide.view, parent, materialId);
        });
    }

    private void step(int viewIndex, Node parent, int materialId)
    {
        run.trigger = null;
        nextGuide(viewIndex, parent, materialId);
    }

    /// <summary>To be called when the view of the guide goes: nothing waits any more.</summary>
    public void resetCurrentTrigger()
    {
        run.trigger = null;
        interrupted = null;
        closeViews();
    }

    /// <summary>The steps for a kind of view; null when the guide has nothing to say there.</summary>
    private static GuideUnit[]? getUnits(GuideMissionData mission, int viewIndex, int materialId) => (GuideMap.GUIDE_VIEW_INDEX)viewIndex switch
    {
        GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW => mission.preGameunits,
        GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE or GuideMap.GUIDE_VIEW_INDEX.TEAM_ICON => mission.mapUnits,
        GuideMap.GUIDE_VIEW_INDEX.MANOR_HIGHT_MATERIAL or GuideMap.GUIDE_VIEW_INDEX.MANOR_BULIDING_LIST => ofMaterial(mission.manorHightUIUnits, materialId),
        GuideMap.GUIDE_VIEW_INDEX.MANOR_UPGRADE_MATERIAL => ofMaterial(mission.manorUpgradeUnits, materialId),
        GuideMap.GUIDE_VIEW_INDEX.MANOR_COMPLETE_ALL => mission.manorHightComplete,
        GuideMap.GUIDE_VIEW_INDEX.REVIVE_VIEW => mission.reviveUnits,
        GuideMap.GUIDE_VIEW_INDEX.ACHIEVEMENT_VIEW => mission.achievement,
        _ => mission.units,
    };

    private static GuideUnit[]? ofMaterial(ManorMaterialGuide[]? guides, int materialId) =>
        guides?.FirstOrDefault(guide => guide.materialId == materialId)?.units;
}
