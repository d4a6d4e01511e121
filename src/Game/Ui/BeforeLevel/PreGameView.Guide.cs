using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// What the tutorial shows and waits for in the dialog before a level.
public partial class PreGameView
{
    private const int GuideView = (int)GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW;

    /// <summary>Blocks the touches until the tutorial has begun.</summary>
    public Node mask = null!;

    /// <summary>The dialog has asked for the tutorial of the level.</summary>
    private bool hasDealGuide;

    /// <summary>The player was reminded of a booster.</summary>
    private bool hasDoSpecialGuide;

    public void Update()
    {
        if (isGoing)
        {
            sights.Update();
            return;
        }
        if (Input.WasPressed(PointerButton.Left))
            game.guide.dealClickAnyWhere(GuideView, Node);
        if (hasDealGuide || !Action.isViewActionFinished())
            return;
        hasDealGuide = true;
        mask.IsActive = false;
        if (!isModeGuided() || !game.guide.deal(levelInfo, GuideView, Node))
            explainStreak();
    }

    private bool isGuideDue() => !hasDealGuide && (game.guide.shouldDealGuide(levelInfo, GuideView, Node) || isStreakNew() || isNeedReminder());

    /// <summary>The player sees the row of wins for the first time.</summary>
    private bool isStreakNew() => goStreak.Node.IsActive && goStreakAvailable.IsActive
        && game.guideConfig.getGuideMission((int)Guide.SpecialTrigger.StreakGuide) is { } guide && !Guide.isGuideFinished(guide.guideID, GuideView);

    private void explainStreak()
    {
        if (isStreakNew())
            game.guide.deal(Guide.SpecialTrigger.StreakGuide, GuideView, Node);
        else
            remindOfBooster();
    }

    /// <summary>The activities tell from which level on they have a tutorial.</summary>
    private bool isModeGuided() => levelInfo.LevelType switch
    {
        LevelType.Trail => game.trialData?.guideLevel < levelInfo.Trail.Level,
        LevelType.Festival => game.festivalData.guideLevel < levelInfo.DisplayLevel,
        LevelType.FestivalAdventure => game.festivalData.adventureGuideLevel < levelInfo.DisplayLevel,
        LevelType.Magic => !(game.GetActivityLevelInfo(LevelType.Magic)?.Data.guideLevel >= levelInfo.DisplayLevel),
        _ => true,
    };

    public bool isNeedReminder() => getPropGuideData() > 0;

    /// <summary>The number of the <see cref="Guide.SpecialTrigger"/> that reminds of a booster after losses, −1 for none.</summary>
    private int getPropGuideData()
    {
        var remind = game.pregameConfig.remind;
        if (player.getMaxLevel() < remind.unlockLevel || game.failTimes < remind.failTimes || player.pregameReminderTimes >= remind.maxPopTimes)
            return -1;
        var isReplay = levelInfo.LevelType == LevelType.Normal && Player.getLevelID(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) < player.getMaxLevel();
        if (isReplay)
            return CanTake(PROP_KEY.K_TABLET_DASH) ? (int)Guide.SpecialTrigger.DashGuide : -1;
        return CanTake(PROP_KEY.K_TABLET_HAMMER) ? (int)Guide.SpecialTrigger.HammerGuide
            : CanTake(PROP_KEY.K_TABLET_DESSERT) ? (int)Guide.SpecialTrigger.DessertGuide : -1;

        bool CanTake(PROP_KEY booster) => player.getItemNum(booster) > 0 && !player.isInfiniteItem(booster) && !game.isItemLocked(booster, levelInfo);
    }

    private void remindOfBooster()
    {
        if (!isNeedReminder())
            return;
        hasDoSpecialGuide = true;
        game.guide.deal((Guide.SpecialTrigger)getPropGuideData(), GuideView, Node);
        game.resetFailTimes();
        player.addReminderTimes();
    }

    public void clickForGuide(GuideMap.PRE_GAME_VIEW id) => game.guide.dealClickUI($"{(int)id}", GuideView, Node);

    /// <summary>The booster whose button has that number for the tutorial; none for all others.</summary>
    public static PROP_KEY getBooster(int id) =>
        id == (int)GuideMap.PRE_GAME_VIEW.BTN_TORCH ? Torch : slotKeys.ElementAtOrDefault(id - (int)GuideMap.PRE_GAME_VIEW.PRE_ITEM1);

    private Node? getGuideTarget(int id) => (GuideMap.PRE_GAME_VIEW)id switch
    {
        GuideMap.PRE_GAME_VIEW.BTN_GO => btnGo.Node,
        GuideMap.PRE_GAME_VIEW.BTN_GOAL => btnGoal.Node,
        GuideMap.PRE_GAME_VIEW.BTN_TORCH => btnTorch.Node,
        GuideMap.PRE_GAME_VIEW.TRIAL_WIDGET => trialWidget,
        GuideMap.PRE_GAME_VIEW.STREAK => goStreak.Node,
        >= GuideMap.PRE_GAME_VIEW.PRE_ITEM1 and <= GuideMap.PRE_GAME_VIEW.PRE_ITEM5 => lstItem[id - (int)GuideMap.PRE_GAME_VIEW.PRE_ITEM1].Node,
        _ => null,
    };
}
