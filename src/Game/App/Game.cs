using static LanternTiles.EventConfig;
using static LanternTiles.FirebaseManager;

namespace LanternTiles;

/// <summary>
/// The root of the running game; it holds the managers and the configuration. It stands in the scene "init", which begins
/// when services and content are there, and outlives all later scenes. First it asks a server for the time, without
/// depending on an answer; then the profile is read, the configuration, and the scripts start.
/// </summary>
public partial class Game : Behaviour, IUpdate
{
    internal static Game? instance;

    // --- The managers. Those that are behaviours beside this one in the scene are created before it.

    public readonly Player player;
    public readonly Mission mission = new();
    public readonly Adventure adventure;
    public PreGame preGame = null!;
    public Mahjong mahjong = null!;
    public StartModule start = null!;
    public Guide guide = null!;
    public AudioManager audioManager = null!;
    public AdManager adManager = null!;
    public ScreenShotManager screenshotManager = null!;
    public HelpShiftManager helpShift = null!;
    public IAP iAP = new(); // a profile can be read before there are managers

    // --- The picture behind it all while the game starts. It stands in the scene and goes with it.

    private readonly Image? imgBG = null;
    private readonly Puppet? bgAnim = null;

    public Game()
    {
        player = new Player(this);
        adventure = new Adventure(this);
    }

    private static EventManager Bus => EventManager.GetInstance();

    /// <summary>The one root. Before the scene "init" has started there is none: an error is logged and null given.</summary>
    public static Game getInstance()
    {
        if (instance is null)
            Log.Error("Game.getInstance() instance = null");
        return instance!;
    }

    protected override void Started()
    {
        instance = this;
        Scenes.Survive(Node);
        LoftwingPerformance.startSkan();
        LogLoadingEvent("PushLaunch_False"); // no notification starts the program
        Bus.AddEventListener(GAME.SECRET_DOOR_OPEN, this, _ => openSecretDoor());
        Bus.AddEventListener(GAME.SECRET_DOOR_CLOSE, this, _ => closeSecretDoor());
        dealGDPR();
        initManagers();
        LocalNotification.init();
        initAsset();
        initUI();
        listenToProgram();
        requestServerTime();
        dealPush();
    }

    /// <summary>Data are collected only as the player has agreed. To be called again when he changes his mind.</summary>
    public static void dealGDPR()
    {
        FirebaseManager.GetInstance()?.dealGDPR(LWConsent.IsCollectionAllowed);
        AppsFlyerManager.GetInstance()?.dealGDPR(LWConsent.IsCollectionAllowed);
    }

    private void initManagers()
    {
        audioManager = AudioManager.getInstance();
        start = StartModule.Instance;
        preGame = Get<PreGame>()!;
        mahjong = Get<Mahjong>()!;
        guide = Get<Guide>()!;
        adManager = Get<AdManager>()!;
        iAP = Get<IAP>()!;
        screenshotManager = Get<ScreenShotManager>()!;
        helpShift = Get<HelpShiftManager>()!;
    }

    private void initUI()
    {
        if (imgBG is null || bgAnim is null)
            return;
        start.showBackground(imgBG, bgAnim);
        bgAnim.Play("repeat");
    }

    /// <summary>The clock runs: reads profile and configuration and enters the game.</summary>
    private void initComponent()
    {
        if (LogoScene.isStaticEditor)
        {
            startEditor();
            return;
        }
        Bus.On<EVTGainWinBox>(GAME.GAIN_WIN_BOX, this, countExplodedItems);
        Bus.AddEventListener(HTTP.HTTP_THIRD_LOGIN_FAILED, this, _ => enterMapAfterFailedLogin());
        Guard.Call(player.init, this);
        Every(1, player.everySecond).IsUnscaled = true;
        adManager.init();
        helpShift.init(LoftwingPerformance.aid, LoftwingPerformance.vid);
        parseConfig();
        Tell(GAME.PARSE_CONFIG_FINISHED);
        iAP.init();
        player.setLoginTime((int)Util.getTimeStamp(true));
        startGameWithLua();
    }

    private void startGameWithLua()
    {
        VersionManager.beginProof();
        player.ByItself(() => Guard.Call(startupLua, this));
        Bus.initLuaEnv();
        start.SetLoadFinish();
        Tell(GAME.GAME_INIT_FINISHED);
        Guard.Call(player.initGaming, this); // tells the scripts of a level that was left by ending the program
        MJPeformance.Record("StartGame");
        Bus.DispachEvent(GAME.PERFORMANCE_RECORD, new EVTPeformance { nameSuffix = "AfterLoading" });
        MJPeformance.Clear();
        if (FaceBookManager.Instance.isLogin)
        {
            VersionManager.awaitLogin();
            CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, FaceBookManager.Instance.userId); // its answer opens the map
        }
        else
            StartModule.EnterMapScene();
    }

    private static void enterMapAfterFailedLogin()
    {
        Util.Log("third login failed: ");
        if (Scenes.Current == "init")
            StartModule.EnterMapScene();
    }

    /// <summary>The player has opened the tester console.</summary>
    public bool IsSecretDoorOpen { get; set; }

    private void openSecretDoor()
    {
        IsSecretDoorOpen = true;
        ShowFPS.Show(true);
        dumpABRef();
    }

    private void closeSecretDoor()
    {
        IsSecretDoorOpen = false;
        ShowFPS.Show(false);
    }

    /// <summary>Plans the reminders of the coming days, in place of those planned before.</summary>
    private static void dealPush()
    {
        LocalNotification.cancelDailyNotification();
        var days = Util.parseInts(getConfigValue(REMOTE_CONFIG_KEY.PushTime, defaultPushTime), '|');
        var keys = getConfigValue(REMOTE_CONFIG_KEY.PushTexts, defaultPushText).Split('|');
        foreach (var day in days)
        {
            var key = keys[Util.Random(0, Math.Max(keys.Length - 1, 1))]; // the last one never comes
            var text = getConfigValue(key, defaultPushText).Split('|');
            if (text.Length >= 4)
                LocalNotification.sendDailyNotification($"[{text[0]}]{text[1]}", text[2], text[3], day * Util.SECONDS_PER_DAY);
        }
    }
}
