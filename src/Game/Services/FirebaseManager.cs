using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The front of the cloud back end: remote configuration, analytics, messages. It starts with the program and outlives
/// all scenes; until its back end has answered, analytics are off and remote values are those that the caller gives.
/// </summary>
public partial class FirebaseManager : Behaviour, IUpdate
{
    private static FirebaseManager? instance;

    private Action? action;

    /// <summary>Remote values can be asked for.</summary>
    private bool useable;

    /// <summary>The one place that chooses the back end.</summary>
    internal static ICloudBackend Cloud { get; set; } = new LocalCloud();

    /// <summary>Seconds that the loading scene waits for the back end.</summary>
    public static float Timeout { get; set; } = 5;

    /// <summary>The back end has answered whether it can be used.</summary>
    public static bool IsDepsFinished { get; private set; }

    public bool isAnalyticsEnable { get; private set; }

    /// <summary>The remote values have been fetched, or that has failed.</summary>
    public bool bRemoteFinished { get; private set; }

    /// <summary>The remote values of this run are in force.</summary>
    public bool isRemoteSuccess { get; private set; }

    /// <summary>In "quotes": units of a currency for one US dollar, by "USD" with the currency's code.</summary>
    public JsonObject iosCurrency { get; private set; } = [];

    /// <summary>Null before the program has made its services.</summary>
    public static FirebaseManager? GetInstance() => instance;

    protected override void Created()
    {
        instance = this;
        Scenes.Survive(Node);
        init();
    }

    /// <summary>The program ends, and all scenes have told what they had to tell.</summary>
    protected override void Destroyed() => EventServices.Sink.Close();

    /// <summary>Takes the next step of the start, each in a frame of its own.</summary>
    public void Update()
    {
        var step = action;
        action = null;
        step?.Invoke();
    }

    /// <summary>Passes on whether the player agrees to the collection of data.</summary>
    public void dealGDPR(bool isAgreed)
    {
        EventServices.SetOpen(EventService.Product, isAgreed);
        EventServices.SetOpen(EventService.Tracking, isAgreed);
        if (EventServices.SetOpen(EventService.Analytics, isAgreed))
            EventServices.SetUser(EventService.Analytics, Parameter.Create("user_id", AmplitudeManager.getDeviceId()));
    }

    public bool hasPlayerKey(string key) => Store.Has(key);

    /// <summary>Stores a value unless there is one; true the first time.</summary>
    public bool trySetPlayerKey(string key, int defaultValue)
    {
        if (hasPlayerKey(key))
            return false;
        Store.Set(key, defaultValue);
        return true;
    }

    private void init()
    {
        Util.Log("FirebaseManager init: enable");
        Cloud.CheckDependencies(fault => action = () => handleDependencies(fault));
    }

    private void handleDependencies(string? fault)
    {
        if (fault is null)
            startAnalytics();
        else
            Util.Log($"The cloud can't be used: {fault}", LogLevel.Error);
        IsDepsFinished = true;
        EventManager.GetInstance().DispachEvent(GAME.FIREBASE_DEPS_FINISHED);
    }

    private void startAnalytics()
    {
        isAnalyticsEnable = true;
        dealGDPR(LWConsent.IsCollectionAllowed);
        registerEvent();
        MJPeformance.Record("FirebaseAnalytics");
        LogLoadingEvent("GoogleDep");
        LogEvent("DeviceId", Parameter.Create("id", AmplitudeManager.getDeviceId()));
        LogEvent("Amplitude", Parameter.Create("id", AmplitudeManager.getDeviceId()));
        guideLogEvent("0_loading");
        if (!LoadingScene.isStaticHotUpdate)
            return;
        Cloud.SetDefaults(DefaultConfigs, () => action = fetch);
        useable = true;
        initFirebaseMessaging();
        initFirebaseUserId();
    }

    private void fetch() => Cloud.Fetch(fault => action = () => handleFetched(fault));

    private void handleFetched(string? fault)
    {
        if (fault is null)
        {
            MJPeformance.Record("Firebase_fetch_remoteConfig");
            Cloud.Activate(() => action = handleActivated);
        }
        else
        {
            Util.Log($"Remote values can't be fetched: {fault}", LogLevel.Warning);
            EventManager.GetInstance().DispachEvent(GAME.FIREBASE_REMOTE_FINISHED);
        }
        Util.LogF("PlanDir: {0}", VersionManager.getPlanDir());
        LogEvent("PlanDir", Parameter.Create("name", VersionManager.getPlanDir()));
    }

    private void handleActivated()
    {
        iosCurrency = Util.readObject(getConfigValue(REMOTE_CONFIG_KEY.IsoCurrency, defaultIsoCurrency)) ?? [];
        isRemoteSuccess = true;
        MJPeformance.Record("Firebase_remoteConfig_loaded");
        EventManager.GetInstance().DispachEvent(GAME.FIREBASE_REMOTE_FINISHED);
    }
}
