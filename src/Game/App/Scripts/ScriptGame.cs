using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptGame
{
    private static Game Root => Game.getInstance();

    [LuaMember("adManager")]
    public ScriptAdManager AdManager { get; } = new();

    [LuaMember("iAP")]
    public ScriptIAP IAP { get; } = new();

    /// <summary>What is sold for money, as "products.json.txt" has it.</summary>
    [LuaMember("productConfig")]
    public LuaValue ProductConfig => ScriptApi.ToTable(Root.productConfig);

    /// <summary>The offers for a while, as JSON.</summary>
    [LuaMember("timeLimitBundleStr")]
    public string TimeLimitBundleStr => Root.timeLimitBundleStr;

    /// <summary>Lost levels since the program started.</summary>
    [LuaMember("timelimitBundleFailTimes")]
    public int TimelimitBundleFailTimes => Root.timelimitBundleFailTimes;

    // --- Set by the scripts, read by the board and the dialogs

    [LuaMember("petStreakConfigStr")]
    public string PetStreakConfigStr { get => Root.petStreakConfigStr; set => Root.petStreakConfigStr = value; }

    [LuaMember("poolString")]
    public string PoolString { get => Root.poolString; set => Root.poolString = value; }

    /// <summary>The player knows that stars make his pet stronger.</summary>
    [LuaMember("hasDoPetSkillGuide")]
    public bool HasDoPetSkillGuide { get => Root.hasDoPetSkillGuide; set => Root.hasDoPetSkillGuide = value; }

    /// <summary>The player knows how to send his pet.</summary>
    [LuaMember("hasDoFirstEnergyFullGuide")]
    public bool HasDoFirstEnergyFullGuide { get => Root.hasDoFirstEnergyFullGuide; set => Root.hasDoFirstEnergyFullGuide = value; }

    /// <summary>How often the player was told that his pet could help.</summary>
    [LuaMember("hasUsePetSkillUseTimes")]
    public int HasUsePetSkillUseTimes { get => Root.hasUsePetSkillUseTimes; set => Root.hasUsePetSkillUseTimes = value; }

    [LuaMember("couldColletcSnow")]
    public bool CouldColletcSnow { get => Root.couldColletcSnow; set => Root.couldColletcSnow = value; }

    [LuaMember("couldColletcJewel")]
    public bool CouldColletcJewel { get => Root.couldColletcJewel; set => Root.couldColletcJewel = value; }

    /// <summary>Which jewel waits after how many attempts, as JSON.</summary>
    [LuaMember("initJewelConfig")]
    public static void InitJewelConfig(string json) => Root.jewelConfig.init(json);

    [LuaMember("isRoadWitchVaild")]
    public bool IsRoadWitchVaild { get => Root.isRoadWitchVaild; set => Root.isRoadWitchVaild = value; }

    /// <summary>The chapters in their order, as "chapter.json.txt" has them.</summary>
    [LuaMember("chapterConfig")]
    public LuaValue ChapterConfig => ScriptApi.ToTable(Root.chapterConfig);

    /// <summary>The gifts of the days, as "SignConfig.json.txt" has them.</summary>
    [LuaMember("signConfig")]
    public LuaValue SignConfig => ScriptApi.ToTable(Root.signConfig);

    /// <summary>The gifts on the path, as "fountain_reward.json.txt" has them.</summary>
    [LuaMember("fountainConfig")]
    public LuaValue FountainConfig => ScriptApi.ToTable(Root.fountainConfig);

    /// <summary>All buffs, as "buffPool.json.txt" has them.</summary>
    [LuaMember("buffPoolConfig")]
    public LuaValue BuffPoolConfig => ScriptApi.ToTable(Root.buffPoolConfig);

    /// <summary>The lucky wheel, as "turnplate.json.txt" has it.</summary>
    [LuaMember("turnplateConfig")]
    public LuaValue TurnplateConfig => ScriptApi.ToTable(Root.turnplateConfig);

    [LuaMember("piggyConfig")]
    public LuaValue PiggyConfig => ScriptApi.ToTable(Root.piggyConfig);

    /// <summary>The daily tasks to draw from, as "task.json.txt" has them.</summary>
    [LuaMember("taskConfig")]
    public LuaValue TaskConfig => ScriptApi.ToTable(Root.taskConfig);

    /// <summary>Takes the levels and looks of a mode from a text. What it doesn't name stays.</summary>
    [LuaMember("initActivity")]
    public static void InitActivity(int levelType, string json) => Root.GetActivityLevelInfo((LevelType)levelType)?.Config.init(json);

    [LuaMember("initAdventure")]
    public static void InitAdventure(string json) => Root.adventureConfig.init(json);

    /// <summary>Attempts at the adventure that are left today, and whether one more is for sale.</summary>
    [LuaMember("restAdventures")]
    public static int RestAdventures() => Root.adventure.RestChallengeTimes;

    [LuaMember("canBuyAdventure")]
    public static bool CanBuyAdventure() => Root.adventure.IsCanExtra();

    [LuaMember("initTilesets")]
    public static void InitTilesets(string json) => Root.tilesetConfig.init(json);

    /// <summary>The level file of a normal level, −1 when there is none.</summary>
    [LuaMember("getMapId")]
    public static int GetMapId(int chapterId, int missionId) => Root.missionConfig.getMapId(chapterId, missionId);

    [LuaMember("now")]
    public static double Now(bool isSecond) => Game.now(isSecond);

    /// <summary>Where the dialogs of this scene stand.</summary>
    [LuaMember("getCurrentCanvas")]
    public static ScriptNode? GetCurrentCanvas() => Util.getCurrentCanvas() is { } canvas ? ScriptNode.Of(canvas) : null;

    /// <summary>A dialog is on the screen, or the next screen on its way: nothing may begin by itself.</summary>
    [LuaMember("hasDialog")]
    public static bool HasDialog() => Game.isLoadingScene || Util.getCurrentCanvas()?.GetBelow<ViewAction>() is not null;

    /// <summary>The tutorial waits for the player.</summary>
    [LuaMember("isGuidePlaying")]
    public static bool IsGuidePlaying() => Root.guide.isGuidePlaying();

    [LuaMember("loadScene")]
    public static void LoadScene(string sceneName, bool isLeafAnim = false, bool hasLeafOutAnim = false, LuaFunction? finishedCb = null) =>
        Game.loadScene(sceneName, isLeafAnim, hasLeafOutAnim, ScriptApi.ToAction(finishedCb));

    [LuaMember("showTipsOrShop")]
    public static void ShowTipsOrShop(string src, string reason) => Root.showTipsOrShop(src, reason);

    /// <summary>The name of the screen.</summary>
    [LuaMember("getScene")]
    public static string GetScene() => Scenes.Current;

    /// <summary>A level is played.</summary>
    [LuaMember("isInGameScene")]
    public static bool IsInGameScene() => Root.isInGameScene();

    [LuaMember("showHowToPlay")]
    public static void ShowHowToPlay() => Root.showHowToPlay();

    [LuaMember("isItemLocked")]
    public static bool IsItemLocked(int key) => Root.isItemLocked((Player.PROP_KEY)key, new LevelInfo());

    /// <summary>When a locked item comes, for the player to read.</summary>
    [LuaMember("getItemUnlockTips")]
    public static string GetItemUnlockTips(int key) => Root.getItemUnlockTips((Player.PROP_KEY)key);

    /// <summary>The price of an item in coins.</summary>
    [LuaMember("getExchangeCoin")]
    public static int GetExchangeCoin(int key) => Root.exchangeConfig.getExchangeCoin(key, isDiscount: true);

    [LuaMember("ExitApp")]
    public static void ExitApp() => Root.ExitApp();
}
