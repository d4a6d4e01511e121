/*
 * Fills the fields of Game with settings, starting from parseConfig, which finishes its reading
 * before it returns. Local texts come first: parseFile gets one through ReadConfig and hands it to
 * a callback that stores a parsed record, the raw text or both. Remote values go through
 * parseRemote and either replace a record, are laid over the file's members, or replace a raw
 * text. TryParse catches and logs what a callback throws, so one bad source leaves the others to
 * load. Parse builds the records and runs init on those that have it.
 */
using System.Text.Json.Nodes;
using static LanternTiles.FirebaseManager;

namespace LanternTiles;

// The configuration: read once at the start, then fixed for the run. Texts are for the scripts.
public partial class Game
{
    /// <summary>
    /// The starting objects and empty strings in these fields remain when a source is missing or
    /// unreadable, so readers get default members instead of null. Parse has not run init on such
    /// an object.
    /// </summary>
    public MissionConfig missionConfig = new();
    public ChapterConfig chapterConfig = new();
    public ExchangeConfig exchangeConfig = new();
    public RewardConfig rewardConfig = new();
    public RewardItemConfig rewardItemConfig = new();
    public string rewardItemConfigStr = "";
    public PregameConfig pregameConfig = new();
    public GuideData guideConfig = new();
    public TurnplateConfig turnplateConfig = new();
    public string turnplateConfigString = "";
    public SignConfig signConfig = new();
    public string signConfigStr = "";
    public TaskConfig taskConfig = new();
    public string taskConfigString = "";
    public string plotConfigString = "";
    public FountainConfig fountainConfig = new();
    public string manorConfigStr = "";
    public PiggyConfig piggyConfig = new();
    public string piggyConfigStr = "";
    public StreakConfig streakConfig = new();
    public string newergiftStr = "";
    public string achievementsStr = "";
    public string achievementsTypeStr = "";
    public MahjongLayout.Config gameDifficultyDis = new();
    public DTConfig dtConfig = new();
    public NickLabConfig nicklabConfig = new();
    public LocalAvatarConfig localAvatarConfig = new();
    public FirebaseAvatarConfig firebaseAvatarConfig = new();
    public DT2Config dt2Config = new();
    public GameplayConfig gameplayConfig = new();
    public DynamicItemConfig dynamicItemConfig = new();
    public SnowConfig snowConfig = new();
    public InGameConfig inGameConfig = new();
    public PetConfig petConfig = new();
    public BossConfig bossConfig = new();
    public BossComboConfig bossComboConfig = new();
    public string timeLimitBundleStr = "";
    public BuffPoolConfig buffPoolConfig = new();
    public PurchaseTypeConfig purchaseTypeConfig = new();
    public ProductConfig productConfig = new();
    public DynamicTileSetConfig dynamicTileSetConfig = new();
    public InterstitialConfig interstitialConfig = new();

    // Filled by the scripts.
    public AdventureConfig adventureConfig = new();
    public TilesetConfig tilesetConfig = new();
    public ClimbTowerConfig climbTowerConfig = new();
    public FestivalConfig festivalConfig = new();
    public FestivalData festivalData = new();
    public JewelConfig jewelConfig = new();

    /// <summary>
    /// Keyed by level type, each entry holding a config and its running data. A type without an
    /// entry, such as LevelType.Normal, has no activity info, and parseConfig does not touch this
    /// table.
    /// </summary>
    private readonly Dictionary<LevelType, ActivityLevelInfo> m_ActivityLevelInfos = new()
    {
        [LevelType.Stage] = new(new StageConfig()),
        [LevelType.Trail] = new(new TrailConfig()),
        [LevelType.Magic] = new(new MagicActivityConfig()),
        [LevelType.Festival] = new(new FestivalActivityConfig()),
        [LevelType.FestivalAdventure] = new(new FestivalAdventureActivityConfig()),
    };

    public ActivityLevelInfo? GetActivityLevelInfo(LevelType levelType) => m_ActivityLevelInfos.GetValueOrDefault(levelType);

    /// <summary>
    /// Null if the lookup finds nothing or the entry's config is of another class, so callers must
    /// check.
    /// </summary>
    public StageConfig? stageConfig => GetActivityLevelInfo(LevelType.Stage)?.Config as StageConfig;
    public ActivityBaseData? stageData => GetActivityLevelInfo(LevelType.Stage)?.Data;
    public TrailConfig? trailConfig => GetActivityLevelInfo(LevelType.Trail)?.Config as TrailConfig;
    /// <summary>
    /// Despite its spelling, this belongs to LevelType.Trail, the same entry as trailConfig.
    /// </summary>
    public ActivityBaseData? trialData => GetActivityLevelInfo(LevelType.Trail)?.Data;

    /// <summary>Reads all configuration in this call. A file or remote value that can't be read costs only itself.</summary>
    public void parseConfig(Action? finishCb = null)
    {
        parseFiles();
        // These three settings have no file behind them, so the built-in default is what an
        // unreadable remote value falls back to.
        parseRemote(REMOTE_CONFIG_KEY.PurchaseTypeNew, defaultPurchaseTypeConfig,
            text => purchaseTypeConfig = Parse<PurchaseTypeConfig>(text));
        parseRemote(REMOTE_CONFIG_KEY.DynamicTileSetConfig, defaultDynamicTileSetConfig,
            text => dynamicTileSetConfig = Parse<DynamicTileSetConfig>(text));
        parseRemote(REMOTE_CONFIG_KEY.InterstitialConfig, defaultInterstitialConfig,
            text => interstitialConfig = Parse<InterstitialConfig>(text));
        // Runs before parseConfig returns, and also after files were missing or unreadable, so it
        // is no sign that everything was loaded.
        finishCb?.Invoke();
    }

    private void parseFiles()
    {
        parseFile("mission.json.txt", text => missionConfig = Parse<MissionConfig>(text));
        parseFile("chapter.json.txt", text => chapterConfig = Parse<ChapterConfig>(text));
        parseFile("exchange.json.txt", text => exchangeConfig = Parse<ExchangeConfig>(text));
        parseFile("reward.json.txt", text => rewardConfig = Parse<RewardConfig>(text));
        // Has to follow the file, as the later assignment wins. The remote text replaces the whole
        // record rather than single members; with "" as default, no remote value means that the
        // file's record stays.
        parseRemote(REMOTE_CONFIG_KEY.RewardConfigNew, "", text => rewardConfig = Parse<RewardConfig>(text));
        // The raw text is stored before parsing starts, so it is kept even if the record can't be
        // built. The other lines of this form work the same way.
        parseFile("reward_item.json.txt", text => rewardItemConfig = Parse<RewardItemConfig>(rewardItemConfigStr = text));
        parseFile("pregame.json.txt", text => pregameConfig = Parse<PregameConfig>(text));
        parseFile("guide.json.txt", text => guideConfig = Parse<GuideData>(text));
        parseFile("turnplate.json.txt", text => turnplateConfig = Parse<TurnplateConfig>(turnplateConfigString = text));
        parseFile("SignConfig.json.txt", text => signConfig = Parse<SignConfig>(signConfigStr = text));
        parseFile("task.json.txt", text => taskConfig = Parse<TaskConfig>(taskConfigString = text));
        // Only the text is kept and nothing parses it here, so malformed content raises no error
        // at this point.
        parseFile("plot.json.txt", text => plotConfigString = text);
        parseFile("fountain_reward.json.txt", text => fountainConfig = Parse<FountainConfig>(text));
        parseFile("manor.json.txt", text => manorConfigStr = text);
        parseFile("piggy.json.txt", text => piggyConfig = Parse<PiggyConfig>(piggyConfigStr = text));
        // Replaces the record alone; piggyConfigStr still holds the text of the file.
        parseRemote(REMOTE_CONFIG_KEY.PiggyBankConfig, "", text => piggyConfig = Parse<PiggyConfig>(text));
        parseFile("streak.json.txt", parseStreak);
        parseFile("newergift.json.txt", text => newergiftStr = text);
        parseFile("achievements.json.txt", text => achievementsStr = text);
        parseFile("achievementstype.json.txt", text => achievementsTypeStr = text);
        parseFile("gameDifficultyDis.json.txt", text => gameDifficultyDis = Parse<MahjongLayout.Config>(text));
        parseFile("DTConfig.json.txt", text => dtConfig = Parse<DTConfig>(text));
        parseFile("NickLab.json.txt", text => nicklabConfig = Parse<NickLabConfig>(text));
        parseFile("LocalAvatarLab.json.txt", text => localAvatarConfig = Parse<LocalAvatarConfig>(text));
        parseFile("FirebaseAvatarLab.json.txt", text => firebaseAvatarConfig = Parse<FirebaseAvatarConfig>(text));
        parseFile("dt2Config.json.txt", text => dt2Config = Parse<DT2Config>(text));
        parseFile("gameplay.json.txt", text => gameplayConfig = Parse<GameplayConfig>(text));
        parseFile("DynamicItem.json.txt", text => dynamicItemConfig = Parse<DynamicItemConfig>(text));
        // Fills the existing object instead of putting a new one in its place.
        parseFile("SnowFlake.json.txt", text => snowConfig.init(text));
        parseFile("ingame.json.txt", parseInGame);
        parseFile("pet.json.txt", text => petConfig = Parse<PetConfig>(text));
        parseFile("bossConfig.json.txt", text => bossConfig = Parse<BossConfig>(text));
        parseFile("bossComboConfig.json.txt", text => bossComboConfig = Parse<BossComboConfig>(text));
        parseFile("products.json.txt", text => productConfig = Parse<ProductConfig>(text));
        parseFile("time_limit_bundle.json.txt", text => timeLimitBundleStr = text);
        // Runs after the file's text is stored, so a remote text that fails the check leaves that
        // one in force.
        parseRemote(REMOTE_CONFIG_KEY.NewTimeLimitBundle2, "", parseTimeLimitBundle);
        parseFile("buffPool.json.txt", text => buffPoolConfig = Parse<BuffPoolConfig>(text));
    }

    /// <summary>Only the scripts read it, in the middle of a level that may be lost: what they can't read is not to reach them.</summary>
    private void parseTimeLimitBundle(string text)
    {
        // The loop only checks: a missing "data", or one that is no array, throws before anything
        // is stored. An empty array passes.
        foreach (var offer in JsonNode.Parse(text)!["data"]!.AsArray())
        {
            // The values read are thrown away; what counts is the exception for a missing member
            // or a wrong type. An offer with "minutes": "30" fails, as a string is not read as a
            // number.
            offer!["product"]!.GetValue<string>();
            offer["minutes"]!.GetValue<double>();
            offer["fails"]!.GetValue<double>();
        }
        // Reached only when every offer has passed, so the text is taken whole or not at all.
        timeLimitBundleStr = text;
    }

    private void parseStreak(string text)
    {
        // Stored before the remote step, so a record from the file exists even if the overlay
        // fails.
        streakConfig = Parse<StreakConfig>(text);
        // Without a remote value the event never opens: the default takes its start away.
        parseRemote(REMOTE_CONFIG_KEY.StreakConfig, defaultStreakConfig,
            remote => streakConfig = Parse<StreakConfig>(text, remote));
        // Comes last, so that the status is worked out from the members after the overlay.
        streakConfig.updateStatus(now(true));
    }

    private void parseInGame(string text)
    {
        inGameConfig = Parse<InGameConfig>(text);
        // Starts again from the file's text and lays the remote members over a fresh record. A
        // failure halfway therefore leaves the record from the line above untouched.
        parseRemote(REMOTE_CONFIG_KEY.NewIngameConfig, "", remote => inGameConfig = Parse<InGameConfig>(text, remote));
    }

    private static void parseFile(string file, Action<string> parse)
    {
        // For "pet.json.txt" the path is "Assets/Update/Data/config/pet.json.txt". If there is no
        // text, the callback isn't run, the field keeps its value and "NO_CONFIG_pet.json.txt" is
        // logged.
        if (ReadConfig("Assets/Update/Data/config/" + file) is { } text)
            TryParse(file, text, parse);
        else
            LogLoadingEvent("NO_CONFIG_" + file);
    }

    /// <summary>A remote value that can't be read counts as none.</summary>
    internal static void parseRemote(REMOTE_CONFIG_KEY key, string defaultValue, Action<string> parse)
    {
        var text = FirebaseManager.getConfigValue(key, defaultValue);
        // An empty text means nothing to apply. The default is parsed after a failure only if it
        // isn't empty, and outside TryParse, so a default must be readable: its exception would go
        // on to the caller.
        if (text != "" && !TryParse($"remote {key}", text, parse) && defaultValue != "")
            parse(defaultValue);
    }

    /// <summary>
    /// False means that the callback threw. Callbacks that assign the result of Parse do so last,
    /// so their record keeps its former value then.
    /// </summary>
    internal static bool TryParse(string source, string text, Action<string> parse)
    {
        try
        {
            parse(text);
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error, source);
            return false;
        }
    }

    /// <summary>A new record from a text, with the members that a second text has laid over it.</summary>
    private static T Parse<T>(string text, string? over = null) where T : class, new()
    {
        // Gives a fresh record on each call, so an overlay never changes one that is already in
        // use.
        var record = Json.Read<T>(text);
        if (over is not null)
            Json.Overlay(over, record);
        (record as IInitable)?.init();
        // By now init has run, after the overlay, so whatever it derives rests on the final
        // members.
        return record;
    }

    /// <summary>The text of one file of the bundle "data", or of the project while that is edited; null when there is none of that path.</summary>
    public static string? ReadConfig(string path) => getAssetBundleByName("data")?.Load<string>(path) ?? readProjectFile(path);
}
