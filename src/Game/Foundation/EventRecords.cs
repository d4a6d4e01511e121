/*
 * Carries the game's events, and the settings of script-driven views, as objects with public
 * fields and almost no logic. Many level events build on EVTLevel or EVTMission, which take
 * chapter and mission out of the LevelInfo given to the constructor; others hold a LevelInfo of
 * their own, and there the sender sets such numbers itself. A field that the sender leaves out
 * keeps its initial value, so a handler can't tell "not set" from a real zero, false or first enum
 * member. The fields stay writable after dispatch: handlers that get the same instance see each
 * other's changes.
 */
using System.Numerics;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// What travels with an event: plain data that the sender fills, dispatches and drops. Written as JSON for the
// scripts, a record has one member for each field, so names and order are those that the scripts know.

// --- Levels

public class EVTGameOpStart(LevelInfo levelInfo)
{
    /// <summary>
    /// Copies the constructor parameter into a public field, because the parameter of a class's
    /// primary constructor isn't a member that handlers or the JSON could show.
    /// </summary>
    public LevelInfo levelInfo = levelInfo;
}

/// <summary>What happens in or before a level.</summary>
public abstract class EVTLevel(LevelInfo levelInfo)
{
    public LevelInfo levelInfo = levelInfo;
    /// <summary>
    /// Both numbers are copied once, during construction. Giving levelInfo another value later
    /// leaves them at the old level, so make a new event instead.
    /// </summary>
    public int chapter = levelInfo.Normal.Chapter, mission = levelInfo.Normal.Mission;
}

/// <summary>What happens in or before a level, with the level's goal in "mode", a <see cref="MissionMode"/>.</summary>
public abstract class EVTMission(LevelInfo levelInfo)
{
    public LevelInfo levelInfo = levelInfo;
    /// <summary>
    /// Only chapter and mission come from the level. The constructor doesn't know the goal, so mode
    /// stays 0 until the sender sets it.
    /// </summary>
    public int mode, chapter = levelInfo.Normal.Chapter, mission = levelInfo.Normal.Mission;
}

/// <summary>
/// The parameter is only handed on to the base class, so there is one levelInfo field and no second
/// copy here. Both lists begin empty and belong to this event until the sender assigns others.
/// </summary>
public class EVTEnterMission(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public List<PROP_KEY> items = [];
    public List<PROP_KEY> unfreeItems = [];
    public int streak;
    public int levelId;
    public string src = "";
}

public class EVTBuyPrepareItem(LevelInfo levelInfo) : EVTLevel(levelInfo)
{
    public PROP_KEY item;
    public int cost;
}

public class EVTNoMoreMatch(LevelInfo levelInfo) : EVTLevel(levelInfo);

public class EVTTimeout(LevelInfo levelInfo) : EVTLevel(levelInfo);

/// <summary>
/// Unlike the events based on EVTMission, this one derives nothing from its levelInfo. Setting
/// levelInfo alone leaves chapter, mission and mode at 0, so the sender must fill them too, and
/// keep them in agreement with it.
/// </summary>
public class EVTCompleteMission
{
    public LevelInfo levelInfo = new();
    public bool isNewestLevel;
    public int difficult, mode, chapter, mission;
    public int score, star, time, tileNum;
    public int oldScore, oldStar, oldTime;
    public bool hasWand;
    public int dessertRewardTimes;
    public bool isUnlockNew;
    public int snowNum, jewelQuality;
    public int levelId;

    /// <summary>
    /// When the level was won, in seconds since 1970. That can lie days back: when the window is closed at once, the event comes at
    /// the next start.
    /// </summary>
    public long wonAt;
}

public enum FailType
{
    /// <summary>
    /// Counting starts at 1, so a failType that was never set is 0 and equals none of these
    /// members. A switch over the type needs a default branch for that case.
    /// </summary>
    Quit = 1,
    NoMath = 2,
    TimeUp = 3,
    NoWay = 4,
}

public class EVTFailMission(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public FailType failType;
    public int streak, tileNum;
    public bool isAppExit;
    public int time, levelId;
    public bool hasBoss;
    public int subLevel;
}

/// <summary>
/// Based on EVTLevel and not EVTMission, so it carries chapter and mission but no mode.
/// </summary>
public class EVTRetryMission(LevelInfo levelInfo) : EVTLevel(levelInfo);

public class EVTConfirmQuit(LevelInfo levelInfo) : EVTLevel(levelInfo);

public class EVTBuyRevive(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public int cost;
    public PROP_KEY item;
}

public class EVTUseRevive(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public PROP_KEY item;
    public int streak;
}

public class EVTReviveGame
{
    public PROP_KEY item;
}

public class EVTBuyTimer(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public int cost;
}

public class EVTUseTimer(LevelInfo levelInfo) : EVTMission(levelInfo);

public class EVTBuyItem(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public PROP_KEY item;
    public int cost;
}

public class EVTUseItem(LevelInfo levelInfo) : EVTMission(levelInfo)
{
    public PROP_KEY item;
    public bool inGameTile;
    public int cost;
    /// <summary>
    /// Independent of cost: setting free doesn't clear the cost, so the sender has to keep the two
    /// consistent.
    /// </summary>
    public bool free;
    public int streak;
    /// <summary>x, layer, z.</summary>
    public Int3 tilePos;
}

public class EVTGainWinBox
{
    public LevelInfo levelInfo = new();
    public int mode, chapter, mission, index, cost;
    /// <summary>Item id to count.</summary>
    public OrderedDictionary<int, int> items = [];
}

public class EVTEnterDT
{
    public LevelInfo levelInfo = new();
}

public class EvtFirstItem
{
    public LevelInfo levelInfo = new();
    public List<PROP_KEY> items = [];
}

public class EvtStageGuide
{
    public LevelInfo levelInfo = new();
}

public class EvtTrailGuide
{
    public LevelInfo levelInfo = new();
}

public class EvtActivityGuide
{
    public LevelInfo levelInfo = new();
}

public class EvtAchievementSettlement
{
    public int removeNormalTilesNum, removePropTilesNum, removeRuneTilesNum, removeCandiesTilesNum;
    public int rescueSpriteNum;
    public int catchGoblinsNum, catchSmallGoblinsNum, catchMidGoblinsNum, catchBigGoblinsNum;
    public int timerMissionLeftTime;
    public bool isFirstPass;
    public int collectElements, disposeIcing, disposeArmour, disposeRock;
    public int chapterId, missionId, currentLevelId;
}

public class EVTPassMission
{
    public int chapterId, missionId;
    public int oldStar, oldScore, star, score;
    public bool isUnlockNew;
}

/// <summary>
/// Adds no fields; only the type differs, which lets a receiver tell the two apart. A test with "is
/// EVTPassMission" matches this one as well.
/// </summary>
public class EVTPassMissionLua : EVTPassMission;

public class EVTShowMapScene(string reason)
{
    public string reason = reason;

    public static class Reason
    {
        /// <summary>
        /// These are constants, not instance fields, so they aren't part of an event's data. The
        /// constructor takes any string and doesn't check it against them.
        /// </summary>
        public const string DEFAULT = "DEFAULT", ADVENTURE = "ADVENTURE", STAGE = "STAGE", TRAIL = "TRAIL";
        public const string FAIL = "FAIL", START_TO_MAP = "START_TO_MAP", PLAY = "PLAY";
    }
}

public class EVTShowStageScene
{
    public string reason = Reason.DEFAULT;
    public LevelInfo levelInfo = new();

    public EVTShowStageScene() { }
    /// <summary>
    /// "this." is needed because the parameters hide the fields of the same name. The field
    /// initialisers have run by then, so the values given here replace DEFAULT and the blank
    /// LevelInfo.
    /// </summary>
    public EVTShowStageScene(string reason, LevelInfo levelInfo) => (this.reason, this.levelInfo) = (reason, levelInfo);

    public static class Reason
    {
        public const string DEFAULT = "DEFAULT", WIN = "WIN", LOSE = "LOSE";
    }
}

public class EVTStreakFinish
{
    public int chapter, mission, streak;
}

public class EVTComboChange
{
    public int comboNum;
}

public class EVTPetRun
{
    /// <summary>
    /// A sender that sets neither field asks for these values, not for zeros.
    /// </summary>
    public float rotate = -90, runT = 2;
}

public class EVTPetSkill
{
    public int starNum;
    public bool canUse, isSave, skipUpdate;
    public LevelType levelType;
    public int levelId;
    public string petInfoStr = "";
}

public class EVTBuffPool
{
    public bool isUseBuffPool;
}

/// <summary>
/// Has no data: its type is the whole message.
/// </summary>
public class EVTBeforeLoadScene;

// --- Profile, shop and start-up

public class EVTPropChange
{
    /// <summary>The name of a member of Player.PROP_KEY.</summary>
    public string key = "";
    public int changeValue, currentValue;
    public string reason = "";
}

public class EVTIncreaseTime
{
    public int leftTime;
    public string key = "";
}

public enum RiseHeartType
{
    /// <summary>
    /// Time is 0, so an EVTRiseHeart whose type was not set reads as Time.
    /// </summary>
    Time,
    Video,
    Buy,
}

public class EVTRiseHeart
{
    public int delta;
    public RiseHeartType type;
    public int cost;
}

public class EVTUnlockChapter
{
    public int chapter, cost;
}

public class EVTUnlockItem
{
    public int chapter, mission;
    public PROP_KEY prop;
}

public class EVTChapterUnlockedClicked
{
    public int rowNumber;
}

public class EVTSignReward
{
    public bool isDouble;
    /// <summary>Item id to count.</summary>
    public OrderedDictionary<int, int> dicReward = [];
    public int boxId;
    public bool showDoubleBtn;
    public string reason = "";
    public bool skipBox;
}

/// <summary>EVTSignReward for the scripts, with the map as a list.</summary>
public class EvtSignRewardLua
{
    /// <summary>
    /// There is no common base class with EVTSignReward, so whoever converts one to the other
    /// copies field by field. A field added to one class must be added to the other and to that
    /// copying, or the scripts won't see it.
    /// </summary>
    public bool isDouble;
    public List<PropValue> lstReward = [];
    public int boxId;
    public bool showDoubleBtn;
    public string reason = "";
    public bool skipBox;
}

public class EVTTurnPlateShow
{
    public int typ;
}

public class EVTTurnPlateRecieve
{
    public int typ;
    /// <summary>Item id to count.</summary>
    public OrderedDictionary<int, int> dicReward = [];
}

public class EVTTurnPlateAbandon
{
    public int typ;
}

public class EVTTurnplateGetReward
{
    public int index;
}

public class EVT_TURNPLATE_BAR_ANIM
{
    public Vector3 starPos;
}

public class EVTAdventureAddTimes
{
    /// <summary>
    /// The two values meant for cost. The field itself starts as an empty string, which matches
    /// neither.
    /// </summary>
    public const string COST_COIN = "coin", COST_VIDEO = "video";

    public int times;
    public string cost = "";
}

public class EVTOpenShop
{
    public bool isManually;
    public string src = "", reason = "";
    public Vector3 heartPos;
}

public class EVTLogEvent
{
    public string prefix = "";
    public bool isOnlyOnce;
    public string eventName = "";
}

public class EVTPeformance
{
    public string nameSuffix = "";
}

public class EVTApplicationQuit
{
    public float elapse_time, background_time, total_time;
}

public class EVTDownloadPerConfig
{
    public int leftCount, totalCount;
}

public class EVTHotUpdateFinished
{
    public int totalCount;
}

/// <summary>Why a new file isn't there.</summary>
public enum HotUpdateFault
{
    /// <summary>
    /// Network is 0, so an EVTHotUpdateFailed that is sent without a fault reports Network.
    /// </summary>
    Network, Disk,

    /// <summary>The server's files aren't those that its list names, as happens while an update is being uploaded.</summary>
    Unfinished,

    /// <summary>The file is still being downloaded.</summary>
    Slow,
}

public class EVTHotUpdateFailed
{
    public HotUpdateFault fault;
}

public class EVTFacebookConnect
{
    public bool isNew;
}

public class EvtFirebaseAvatarDone
{
    public int id;
    /// <summary>The downloaded picture.</summary>
    public byte[] data = [];
    public string avatarStr = "";
}

public class EVT_HTTP_DATA
{
    /// <summary>The body of the reply.</summary>
    public string jsonText = "";
}

// --- Advertising

public enum EventVideoType
{
    /// <summary>
    /// The numbers follow the order, from WINBOX1 = 0 and WINBOX2 = 1 to SIGN = 2 and onwards.
    /// Inserting a member shifts the later ones, which matters wherever the number is stored or
    /// passed on; append new members at the end.
    /// </summary>
    WINBOX1, WINBOX2, SIGN, TURNPLATE, TURNPLATE_SPECIAL, TASK_DOUBLE, PIGGY_BANK, ADVENTURE_OVER_TIMES,
    SHOP_FREE_COINS, BUY_HEART, TASK_REFRESH, GET_TORCH, FREE_BOOSTER, FREE_BROOM, STAGE_WINBOX1, STAGE_WINBOX2,
    BUY_STAGE_HEART, FREE_REVIVE, FREE_TILE_BOX, MANOR_PRODUCE_DOUBLE,
}

public class EventVideoParam(EventVideoType typ = default, List<int>? intParams = null, List<string>? strParams = null)
{
    public EventVideoType typ = typ;

    /// <summary>
    /// A list left out becomes a new empty one, so these are not null. A list that is passed in is
    /// kept, not copied: if the caller changes it afterwards, the parameter changes too. Without a
    /// setter the list can't be exchanged, but its content can.
    /// </summary>
    public List<int> intParams { get; } = intParams ?? [];
    public List<string> strParams { get; } = strParams ?? [];
}

public class EVTVideoIsShowing
{
    public EventVideoType typ;
    /// <summary>
    /// Holds a typ of its own that nothing ties to the event's typ. Set both: an untouched param
    /// says WINBOX1, whatever the event says.
    /// </summary>
    public EventVideoParam param = new();
    public string networkName = "";
}

public class EVTVideoLoadedFinished
{
    public EventVideoType typ;
    public EventVideoParam param = new();
}

public class EVTVideoRewardedFinished
{
    public EventVideoType typ;
    public EventVideoParam param = new();
}

public enum EventInterstitialADType
{
    Return,
    LevelEnd,
}

public class EventInterstitialParam(EventInterstitialADType typ, List<int> intParams, List<string> strParams)
{
    public EventInterstitialADType typ = typ;
    /// <summary>
    /// Kept as given, without the replacement of null that EventVideoParam does, so callers pass an
    /// empty list when there is nothing to tell.
    /// </summary>
    public List<int> intParams = intParams;
    public List<string> strParams = strParams;
}

public class EVTCheckInterstitial;

public class EVTInterstitialShown
{
    public EventInterstitialADType typ;
    /// <summary>
    /// The default type is Return, the first member, with two empty lists.
    /// </summary>
    public EventInterstitialParam param = new(default, [], []);
}

// --- What script-driven views are opened with

public class InfoViewParam
{
    public string title = "", titleImgUrl = "", titleAb = "";
    public bool showLeft, showClose;
    /// <summary>
    /// The names are what the scripts read, letter for letter. Respelling one here means changing
    /// the scripts with it.
    /// </summary>
    public string rigthImgUrl = "", rightBtnAb = "";
}

/// <summary>The texts of an information view, literally or by their keys.</summary>
public class EvtInfoViewParam
{
    public string title = "", titleKey = "", content = "", contentKey = "";
    public bool showClose, isShowRight;
}

public class BtnParam
{
    public string txt = "";
    public int type;
}

public class BubbleParam
{
    public string content = "";
    public Vector3 pos;
}

public class WifiNode
{
    public bool isShow;
}

/// <summary>A map that the editor is asked to load or save.</summary>
public class EVTEditorLoadSave
{
    public string path = "";
}
