using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <summary>
/// The player's profile. The root object calls <see cref="init"/> once, <see cref="initGaming"/> when the scripts run,
/// and <see cref="everySecond"/> by real time, also while the game is paused.
/// </summary>
public partial class Player(Game game)
{
    public const int INITIAL_HEART_NUM = 5, INITIAL_COIN_NUM = 0, INITIAL_DUST_NUM = 500;
    public const int INITIAL_PIGGY_MONEY = 0, INITIAL_PIGGY_GAIN_MONEY = 0;

    public StreakInfo streakInfo = new();
    public GamingInfo gamingInfo = new();
    public ItemUnlockInfo itemUnlockInfo = new();
    public TilesetInfo tilesetInfo = new();
    public AdventureInfo adventureInfo = new();
    public DTInfo dtInfo = new();
    public DT2Info dt2Info = new();
    public LevelData levelData = new();
    public LevelStreakData levelStreakData = new();
    public GuideInfo guideInfo = new();
    public BossGuide bossGuide = new();

    private string lastDay = "";

    internal static int Now => (int)Game.now(true);
    internal static DateTime LocalNow => Util.unixTimeToDateTime(Game.now(true));
    private static string Today => Util.getDateToDay(LocalNow);

    private static EventManager Bus => EventManager.GetInstance();

    /// <summary>Whether so many seconds have passed. A clock that was put back holds nothing up.</summary>
    internal static bool IsOver(int since, int secs) => Math.Abs((long)Now - since) >= secs;

    /// <summary>Fills the profile from the store; what needs the configuration follows when that is parsed.</summary>
    public void init()
    {
        Bus.AddEventListener(GAME.GAME_FORGROUND, this, _ => initIncreaseHeartEndTime());
        Bus.AddEventListener(GAME.PARSE_CONFIG_FINISHED, this, _ => ReadWhole(readWithConfig));
        Bus.AddEventListener(EventConfig.IAP.IAP_PURCHASE_FINISHED, this, _ => recordPurchase());
        Bus.AddEventListener<EVTCompleteMission>(GAME.COMPLETE_MISSION, this, afterWin);
        Bus.AddEventListener<EVTFailMission>(GAME.FAIL_MISSION, this, afterFail);
        cloudGame.init();
        ReadWhole(readProfile);
    }

    public void everySecond() => ByItself(() =>
    {
        // An error in one, say of a script that hears of the new second, must not stop the others.
        Guard.Call(TellTime, this);
        Guard.Call(checkStageHeartRise, this);
        Guard.Call(secondStep, this);
        Guard.Call(secondStepInfiniteHeart, this);
        Guard.Call(secondStepInfiniteItem, this);
        Guard.Call(updateTimeLimitItem, this);
        Guard.Call(tellUnsaved, this);
        Guard.Call(cloudGame.everySecond, this);
        Guard.Call(flushUserProperties, this);
    });

    /// <summary>Tells the scripts of each second and each new day: they have no clock of their own.</summary>
    private void TellTime()
    {
        Bus.DispachLuaEvent(GAME.EVERY_SECONDS);
        var isNewDay = lastDay != "" && lastDay != Today;
        lastDay = Today;
        if (!isNewDay)
            return;
        beginNextCycle();
        initDailyCounts();
        Bus.DispachLuaEvent(GAME.EVERY_DAYS);
    }

    /// <summary>Reads everything again after the stored values were replaced.</summary>
    public void ReloadData()
    {
        ReadWhole(readProfile);
        ReadWhole(readWithConfig);
        game.iAP.initPayloadHistory();
        game.Tell(LOGIN.RELOAD_DATA);
        initGaming(); // only now, when the scripts know this game
    }

    private void readProfile()
    {
        hasEverPurchase = ReadFlag(K_HAS_EVER_PURCHASE);
        initFacebookReward();
        initBorn();
        initLogin();
        initHeart();
        initBalances();
        initExtDecorators();
        initChapterMission();
        initIncreaseHeartEndTime();
        startIncreaseHeart();
        initStarInfo();
        turnplateStar = ReadInt(K_TURNPLATE_STAR, 0);
        initItem();
        initRecords();
    }

    private void initRecords()
    {
        streakInfo = initJsonInfo<StreakInfo>(K_STREAK_INFO_PET);
        itemUnlockInfo = initJsonInfo<ItemUnlockInfo>(K_UNLOCK_ITEM_INFO);
        initTileset();
        adventureInfo = initJsonInfo<AdventureInfo>(K_ADVENTURE_INFO);
        dtInfo = initJsonInfo<DTInfo>(K_DT_INFO);
        dt2Info = initJsonInfo<DT2Info>(K_DT2_INFO);
        levelStreakData = initJsonInfo<LevelStreakData>(K_LEVEL_STREAK_INFO);
        guideInfo = initJsonInfo<GuideInfo>(K_GUIDE_PROGRESS);
        bossGuide = initJsonInfo<BossGuide>(K_BOSS_GUIDE_PROGRESS);

        saveProp(K_LEVEL_INFO, ""); // results of single levels count for one run of the program only
        levelData = new LevelData();
    }

    private void readWithConfig()
    {
        initNick();
        initAvatar();
        initFountain();
        initSign();
        initDailyCounts();
        initShowInterstitialTip();
        initDailyTask();
    }
}
