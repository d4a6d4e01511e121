namespace LanternTiles;

public partial class Guide
{
    public enum GUIDE_UNIT_TYPE
    {
        TRIGGER = 1, ACTION,
    }

    /// <summary>What a guide does. The names are event names as well.</summary>
    public enum GUIDE_ACTION_TYPE
    {
        OPEN_SPEAK = 1, CLOSE_SPEAK, HIGHLIGHT_AREA, HIGHLIGHT_UI, FINGER_UI, FINGER_MJ, CLOSE_HIGHLIGHT,
        CLOSE_FINGER, OPEN_TIPS, LOG_EVENT, GUIDE_PAUSE, GUIDE_CONTINUE, LOCK_TOUCH, UNLOCK_TOUCH, OPEN_VIEW,
        HIGHLIGHT_MJ, HIGHLIGHT_ALL_MAGIC_MJ, CLOSE_HIGHTLIGHT_ALL_MAGIC_MJ, CHECK_NO_WAY, NOWAY_PAUSE,
        NOWAY_CONTINUE, HIGHLIGHT_GAME_REALBODY, CLOSE_HIGHLIGHT_GAME_REALBODY, LOOK_ITEM,
    }

    /// <summary>What a guide waits for.</summary>
    public enum GUIDE_TRIGGER_TYPE
    {
        SELECT_MJ = 1, MJ_DISPEL, USE_ITEM, GENERATE_MJ, CLICK_UI, CLICK_ANYWHERE, CLICK_ANYMJ, DELAY, LEVEL_WIN,
        SHOW_GOAL_VIEW, RUNE_DISPEL, SPRITE_RELEASE, GOBLIN_CATCH, GAME_START, MJ_AREA_DISPEL, FIRST_USE_HAMMER,
        SELECT_THREE_BUFF, CLICK_ANY_BUFF, CANCEL_BUFF_OR_SELECT_CHOOSE,
    }

    /// <summary>Occasions outside a level's own guide. The tutorial data name them by these names.</summary>
    public enum SpecialTrigger
    {
        NoMoreMatch, Timeout, NewAchievement, PetOpenCard, PetIconNew, PetIconOld, PetGotCard, PetFirstCompleted,
        PetSelect, OldPetCliamCompleted, OldPetOpenCard, PetSkillGame, PetFirstPackOpen, PetOpenFirstCardView,
        PetSecondPackOpen, PetOpenSecondCardView, PetSkillFirstUse, PetSkillUseTips, PetSkillFirstUsePointerMj,
        BossEnter, BossDisposeMagic, MagicShow, HitWitchFail, ElementNoWay, DashGuide, HammerGuide, DessertGuide,
        NewPlayerBossEnter, FestivalExchangeIcon, FestivalExchangeView, FestivalAdventureMission,
        FestivalExchangeViewPoint, BuffChooseGuide, RoadIcon, RoadView, BuffChooseMoreGuide, StreakGuide, PetSkillFirstUseNoAim,
    }
}

/// <summary>The numbers by which the tutorial data name views and what is in them.</summary>
public static class GuideMap
{
    /// <summary>The view that a guide runs on.</summary>
    public enum GUIDE_VIEW_INDEX
    {
        PRE_GAME_VIEW = 1, GAME_VIEW, MAP_SCENE, MANOR_HIGHT_MATERIAL, MANOR_UPGRADE_MATERIAL, MANOR_COMPLETE_ALL,
        REVIVE_VIEW, TEAM_ICON, ACHIEVEMENT_VIEW, STAGE_SCENE, TRAIL_SCENE, CLIMB_TOWER_SCENE, PET_CARDPACK_VIEW,
        PET_MODEL_VIEW, TILE_PACK_VIEW, NO_WAY_GAME, FESTIVAL_SCENE, FESTIVAL_EXCHANGE_VIEW, MAGIC_SCENE,
        MANOR_BULIDING_LIST, BUFF_CHOOSE_VIEW, ROAD_VIEW, BUFF_CHOOSE__MORE_VIEW,
    }

    /// <summary>What a guide can point at before a level.</summary>
    public enum PRE_GAME_VIEW
    {
        BTN_GO = 1, BTN_GOAL = 6, BTN_TORCH, TRIAL_WIDGET, STREAK, PRE_ITEM1 = 21, PRE_ITEM2, PRE_ITEM3, PRE_ITEM4, PRE_ITEM5,
    }

    /// <summary>What a guide can point at on the board.</summary>
    public enum GAME_VIEW
    {
        BTN_GO = 1, PRE_ITEM1, PRE_ITEM2, PRE_ITEM3, BTN_TORCH, BTN_TIPS_OK, RUNE_PANEL, BTN_PET_SKILL, BTN_CONFIRM,
        BOSS_PROGRESS, BOSS_HP, LEVEL_PROGRESS, TIMER,
    }

    /// <summary>What a guide can point at in the revive dialog.</summary>
    public enum REVIVE_VIEW
    {
        BTN_REVIVE = 1, BTN_BACK,
    }
}

/// <summary>Travels with an action that the view of the guide carries out.</summary>
public class GuideEVT
{
    public int viewIndex;
    public string param = "";
    public bool isGuide;
}
