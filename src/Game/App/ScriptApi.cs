using Lua;

namespace LanternTiles;

/// <summary>
/// What scripts reach of the game, member by member: a class that isn't opened here is closed to them. Records arrive as
/// tables, copies of what the game holds. Members are called with a point: Game.now(true).
/// </summary>
public static class ScriptApi
{
    /// <summary>Puts all that is open into the globals of the scripts.</summary>
    public static void Open()
    {
        ScriptHost.Globals["Game"] = new ScriptGame();
        ScriptHost.Globals["Player"] = new ScriptPlayer();
        ScriptHost.Globals["PreGame"] = new ScriptPreGame();
        ScriptHost.Globals["StartModule"] = new ScriptStartModule();
        ScriptHost.Globals["LWConsent"] = new ScriptLWConsent();
        ScriptHost.Globals["EventManager"] = new ScriptEventManager();
        ScriptHost.Globals["BackeyManager"] = new ScriptBackeyManager();
        ScriptHost.Globals["LanguageMgr"] = new ScriptLanguageMgr();
        ScriptHost.Globals["AudioManager"] = new ScriptAudioManager();
        ScriptHost.Globals["FirebaseManager"] = new ScriptFirebaseManager();
        ScriptHost.Globals["Util"] = new ScriptUtil();
    }

    public static LuaValue ToTable(object record) => ScriptJson.Read(Json.Write(record));

    public static Action? ToAction(LuaFunction? function) => function is null ? null : ScriptHost.ToAction(function);
}

[LuaObject]
public sealed partial class ScriptGame
{
    private static Game Root => Game.getInstance();

    // --- Set by the scripts, read by the board and the dialogs

    [LuaMember("petStreakConfigStr")]
    public string PetStreakConfigStr { get => Root.petStreakConfigStr; set => Root.petStreakConfigStr = value; }

    [LuaMember("poolString")]
    public string PoolString { get => Root.poolString; set => Root.poolString = value; }

    [LuaMember("couldColletcSnow")]
    public bool CouldColletcSnow { get => Root.couldColletcSnow; set => Root.couldColletcSnow = value; }

    [LuaMember("couldColletcJewel")]
    public bool CouldColletcJewel { get => Root.couldColletcJewel; set => Root.couldColletcJewel = value; }

    [LuaMember("isRoadWitchVaild")]
    public bool IsRoadWitchVaild { get => Root.isRoadWitchVaild; set => Root.isRoadWitchVaild = value; }

    /// <summary>The chapters in their order, as "chapter.json.txt" has them.</summary>
    [LuaMember("chapterConfig")]
    public LuaValue ChapterConfig => ScriptApi.ToTable(Root.chapterConfig);

    /// <summary>The level file of a normal level, −1 when there is none.</summary>
    [LuaMember("getMapId")]
    public static int GetMapId(int chapterId, int missionId) => Root.missionConfig.getMapId(chapterId, missionId);

    [LuaMember("now")]
    public static double Now(bool isSecond) => Game.now(isSecond);

    /// <summary>Where the dialogs of this scene stand.</summary>
    [LuaMember("getCurrentCanvas")]
    public static ScriptNode? GetCurrentCanvas() => Util.getCurrentCanvas() is { } canvas ? ScriptNode.Of(canvas) : null;

    [LuaMember("loadScene")]
    public static void LoadScene(string sceneName, bool isLeafAnim = false, bool hasLeafOutAnim = false, LuaFunction? finishedCb = null) =>
        Game.loadScene(sceneName, isLeafAnim, hasLeafOutAnim, ScriptApi.ToAction(finishedCb));

    [LuaMember("showTipsOrShop")]
    public static void ShowTipsOrShop(string src, string reason) => Root.showTipsOrShop(src, reason);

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

[LuaObject]
public sealed partial class ScriptPlayer
{
    private static Player Profile => Game.getInstance().player;

    [LuaMember("getProp")]
    public static string GetProp(string key, string defaultValue) => Profile.getProp(Enum.Parse<Player.PROP_KEY>(key), defaultValue);

    [LuaMember("saveProp")]
    public static void SaveProp(string key, string value) => Profile.saveProp(Enum.Parse<Player.PROP_KEY>(key), value);

    [LuaMember("getCoin")]
    public static int GetCoin() => Profile.getCoin();

    [LuaMember("getItemNum")]
    public static int GetItemNum(int key) => Profile.getItemNum((Player.PROP_KEY)key);

    [LuaMember("getHeart")]
    public static int GetHeart() => Profile.getHeart();

    [LuaMember("getMaxHeart")]
    public static int GetMaxHeart() => Profile.getMaxHeart();

    [LuaMember("isInfiniteHeart")]
    public static bool IsInfiniteHeart() => Profile.isInfiniteHeart();

    [LuaMember("GetNextHeartLeftTime")]
    public static int GetNextHeartLeftTime() => Profile.GetNextHeartLeftTime();

    [LuaMember("getMaxChapter")]
    public static int GetMaxChapter() => Profile.getMaxChapter();

    [LuaMember("getMaxMission")]
    public static int GetMaxMission(int chapterId) => Profile.getMaxMission(chapterId);

    [LuaMember("getMissionNum")]
    public static int GetMissionNum(int chapterId) => Profile.getMissionNum(chapterId);

    /// <summary>The running number of the next level to play.</summary>
    [LuaMember("getMaxLevel")]
    public static int GetMaxLevel() => Profile.getMaxLevel();

    [LuaMember("getAllStar")]
    public static int GetAllStar() => Profile.getAllStar();

    [LuaMember("getStar")]
    public static int GetStar(int chapterId, int missionId) => Profile.getStar(chapterId, missionId);

    [LuaMember("getNick")]
    public static string GetNick() => Profile.getNick();

    [LuaMember("setNick")]
    public static void SetNick(string value) => Profile.setNick(value);

    /// <summary>The next level to play of the profile in the cloud, by its text of K_MAP_CHAPTER_MISSION_INFO.</summary>
    [LuaMember("getCloudMaxMission")]
    public static int GetCloudMaxMission(string cloudChapterMission) => Profile.getCloudMaxMission(cloudChapterMission);

    [LuaMember("cloudOverwriteLocal")]
    public static void CloudOverwriteLocal(string cloudData) => Profile.cloudOverwriteLocal(cloudData);

    [LuaMember("localUploadCloud")]
    public static void LocalUploadCloud() => Profile.localUploadCloud();

    [LuaMember("refreshDailyTask")]
    public static void RefreshDailyTask() => Profile.refreshDailyTask();

    [LuaMember("refreshTurnplate")]
    public static void RefreshTurnplate() => Profile.refreshTurnplate();

    [LuaMember("setSelectPetId")]
    public static void SetSelectPetId(int petId) => Profile.setSelectPetId(petId);
}

[LuaObject]
public sealed partial class ScriptPreGame
{
    private static PreGame Level => Game.getInstance().preGame;

    [LuaMember("currentLevelType")]
    public int CurrentLevelType { get => (int)Level.currentLevelType; set => Level.currentLevelType = (LevelType)value; }

    [LuaMember("currentSelectChapterId")]
    public int CurrentSelectChapterId { get => Level.currentSelectChapterId; set => Level.currentSelectChapterId = value; }

    [LuaMember("currentSelectMissionId")]
    public int CurrentSelectMissionId { get => Level.currentSelectMissionId; set => Level.currentSelectMissionId = value; }

    [LuaMember("currentAdventureId")]
    public int CurrentAdventureId { get => Level.currentAdventureId; set => Level.currentAdventureId = value; }

    /// <summary>The chosen pet as JSON.</summary>
    [LuaMember("petInfoStr")]
    public string PetInfoStr { get => Level.petInfoStr; set => Level.petInfoStr = value; }

    /// <summary>The chosen level.</summary>
    [LuaMember("LevelInfo")]
    public LuaValue LevelInfo => ScriptApi.ToTable(Level.LevelInfo);

    [LuaMember("getLevelParam")]
    public static string GetLevelParam() => Level.getLevelParam();

    /// <summary>The player taps the chosen level.</summary>
    [LuaMember("deal")]
    public static void Deal(bool isManual = true, bool isRevive = false) => Level.deal(isManual, isRevive);

    /// <summary>Opens the dialog before the level without asking for hearts.</summary>
    [LuaMember("show")]
    public static void Show(bool isManual = true, bool isRevive = false) => Level.show(isManual, isRevive);

    [LuaMember("showHeartView")]
    public static void ShowHeartView() => Level.showHeartView();

    /// <summary>Asks whether to open a chapter for coins, which the player must have.</summary>
    [LuaMember("showNoMatchView")]
    public static void ShowNoMatchView(int coin, int chapterId) => Level.showNoMatchView(coin, chapterId);

    [LuaMember("UnlockChapter")]
    public static void UnlockChapter(int chapterId) => Level.UnlockChapter(chapterId);

    /// <summary>Chooses the next level to play.</summary>
    [LuaMember("autoSetCurrentSelectChapterId")]
    public static void AutoSetCurrentSelectChapterId() => Level.autoSetCurrentSelectChapterId();

    /// <summary>Buys one of an item for coins; false when they are too few.</summary>
    [LuaMember("tryBuy")]
    public static bool TryBuy(int key) => PreGameView.tryBuy((Player.PROP_KEY)key, Level.LevelInfo);

    [LuaMember("SelectTile")]
    public static bool SelectTile() => Level.SelectTile(Level.LevelInfo);
}

[LuaObject]
public sealed partial class ScriptStartModule
{
    [LuaMember("show")]
    public static void Show(bool isAnim) => StartModule.Instance.show(isAnim, null);
}

[LuaObject]
public sealed partial class ScriptLWConsent
{
    /// <summary>Opens the dialog about privacy, where the player can change his mind about advertising.</summary>
    [LuaMember("ShowOptOutAdsSetting")]
    public static void ShowOptOutAdsSetting() => LWConsent.ShowOptOutAdsSetting(Game.dealGDPR);
}

[LuaObject]
public sealed partial class ScriptEventManager
{
    /// <summary>Tells the game an event without a record.</summary>
    [LuaMember("DispachEvent")]
    public static void DispachEvent(string name) => EventManager.GetInstance().DispachEvent(name);
}

[LuaObject]
public sealed partial class ScriptBackeyManager
{
    /// <summary>The function returns true when it has handled the press.</summary>
    [LuaMember("registBackeyHandlerEvent")]
    public static void Register(ScriptNode target, LuaFunction cb, int priority) => BackeyManager.getInstance()!
        .registBackeyHandlerEvent(target, () => ScriptHost.Call(cb).TryRead<bool>(out var isHandled) && isHandled, priority);

    [LuaMember("unRegistBackeyHandlerEvent")]
    public static void Unregister(ScriptNode target) => BackeyManager.getInstance()!.unRegistBackeyHandlerEvent(target);
}

[LuaObject]
public sealed partial class ScriptLanguageMgr
{
    private static LanguageMgr Texts => LanguageMgr.getInstance();

    [LuaMember("isRealTimeSwitch")]
    public bool IsRealTimeSwitch => Texts.isRealTimeSwitch;

    /// <summary>The languages that are offered.</summary>
    [LuaMember("languageInfos")]
    public LuaValue LanguageInfos => ScriptApi.ToTable(new LanguageInfos { languageInfos = LanguageMgr.languageInfos });

    [LuaMember("GetText")]
    public static string GetText(string key, string defaultValue = "") => Texts.GetText(key, defaultValue);

    [LuaMember("GetCurrentSelectedLanguageName")]
    public static string GetCurrentSelectedLanguageName() => Texts.GetCurrentSelectedLanguageName();

    [LuaMember("SelectLanguage")]
    public static bool SelectLanguage(string languageName) => Texts.SelectLanguage(languageName);

    [LuaMember("SelectNextLanguage")]
    public static bool SelectNextLanguage(string languageName) => Texts.SelectNextLanguage(languageName);
}

[LuaObject]
public sealed partial class ScriptAudioManager
{
    private static AudioManager Sound => AudioManager.getInstance();

    [LuaMember("MusicOn")]
    public bool MusicOn { get => Sound.MusicOn; set => Sound.MusicOn = value; }

    [LuaMember("EffectOn")]
    public bool EffectOn { get => Sound.EffectOn; set => Sound.EffectOn = value; }

    [LuaMember("PlayMusic")]
    public static void PlayMusic(string path, bool force = false, string? abName = null) => Sound.PlayMusic(path, force, abName);

    [LuaMember("PlayEffect")]
    public static void PlayEffect(string path, float delay = 0) => Sound.PlayEffect(path, delay);
}

[LuaObject]
public sealed partial class ScriptFirebaseManager
{
    [LuaMember("getConfigValue")]
    public static string GetConfigValue(string key, string defaultValue) => FirebaseManager.getConfigValue(key, defaultValue);
}

/// <summary>The view that a script belongs to.</summary>
[LuaObject]
public sealed partial class ScriptView(LuaBehaviour view)
{
    [LuaMember("node")]
    public ScriptNode Node => ScriptNode.Of(view.Node);

    /// <summary>What the back key does in this dialog, when it neither opens nor closes.</summary>
    [LuaMember("onBack")]
    public void OnBack(LuaFunction back) => Dialog.onBack(ScriptHost.ToAction(back));

    /// <summary>Closes the dialog; the function is called when it is gone. Only the first call counts.</summary>
    [LuaMember("close")]
    public void Close(LuaFunction? cb = null) => Dialog.close(ScriptApi.ToAction(cb));

    private ViewAction Dialog => view.Get<ViewAction>() ?? throw new InvalidOperationException($"{view.Node} is no dialog");
}

/// <summary>Short messages.</summary>
[LuaObject]
public sealed partial class ScriptUtil
{
    /// <summary>For the developers; other notes are printed.</summary>
    [LuaMember("LogError")]
    public static void LogError(string text) => Log.Error(text);

    [LuaMember("showToast")]
    public static void ShowToast(string text) => Util.showToast(text);

    [LuaMember("showLightToast")]
    public static void ShowLightToast(string text, float stayTime, float outTime) => Util.showLightToast(text, stayTime, outTime);

    [LuaMember("showBubble")]
    public static void ShowBubble(string text, float x, float y) => Util.showBubble(text, new(x, y));
}
