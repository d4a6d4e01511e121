using System.Text.Json;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The title screen. At its first showing it asks for the player's consent; then it leads into the game, later straight
/// back to the map.
/// </summary>
public class StartScene : Behaviour
{
    private const int TriggerSecretDoorClickTimes = 10;

    /// <summary>Seconds until the name of the game has gone up to its place: there the terms leave it in sight.</summary>
    private const float RiseTime = 1.5f;

    private static readonly string[] depABNames = ["common", "loading", "start"];

    /// <summary>This version is too old: nothing but the way to the store is left.</summary>
    public static bool isForceUpdate { get; private set; }

    // --- Set in the scene

    private readonly Image imgBG = null!;
    private readonly Puppet animNode = null!;
    private readonly Node friends = null!;
    private readonly Button btnPlay = null!;

    /// <summary>Signing in with a social account.</summary>
    private readonly Node goFacebook = null!;
    private readonly Button btnFacebook = null!;
    private readonly Button btnFacebookHelp = null!;

    /// <summary>Covers the title while the player is signed in.</summary>
    private readonly Node imgConnectingFrame = null!;
    private readonly Template pbExitView = null!;

    /// <summary>The testers' console, and the hidden way to it.</summary>
    private readonly Node goSecretDoor = null!;
    private readonly Button btnSecretDoor = null!;

    private int secretDoorClickTimes;
    private bool isEntering;

    private static StartModule Module => StartModule.Instance;
    private static EventManager Bus => EventManager.GetInstance();

    protected override void Created()
    {
        foreach (var name in depABNames)
            Game.loadAssetBundle(name);
        IPConfig.readRemote(requestForceUpdateConfig); // it may name the page that players are led to
    }

    protected override void Started()
    {
        var isFirst = !Module.IsLoadedStart;
        if (isFirst)
            reportStart();
        initUI(isFirst);
        addEvent();
        AudioManager.getInstance().PlayMusic("bgm4");
        if (Module.isSceneAnim)
            Util.playLeafAnim("out", null, false);
        if (!isFirst)
            return;
        Module.SetLoadStartFinish();
        if (LWConsent.IsAccepted)
            LWConsent.Begin(initThirdParty);
        else
            askWhenTitleStands();
    }

    protected override void Destroyed()
    {
        Bus.RemoveEventListener(this);
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
        if (isForceUpdate)
            return; // the dialog that leads to the store still shows pictures from these bundles
        foreach (var name in depABNames)
            Game.unloadAssetBundle(name);
    }

    private static void reportStart()
    {
        MJPeformance.Record("Start");
        Bus.DispachEvent(GAME.PERFORMANCE_RECORD, new EVTPeformance { nameSuffix = "BeforeLoading" });
        MJPeformance.Clear();
    }

    private void initUI(bool isFirst)
    {
        Module.showBackground(imgBG, animNode);
        if (isFirst)
            animNode.Play("rise");
        else
            Get<StateAnimation>()!.Play("stay");
        animNode.Queue("repeat");
        Game.loadAssetS<Template>("Assets/Update/Game/Start/Prefab/titleFriends.prefab", "start")?.Make(friends);
        imgConnectingFrame.IsActive = false;
        setSecretDoorEnable(false);
        showButtons();
    }

    private void addEvent()
    {
        ViewAction.press(btnPlay, play);
        ViewAction.press(btnFacebook, () => login(showButtons));
        ViewAction.press(btnFacebookHelp, handleFacebookHelpClicked);
        btnSecretDoor.Clicked += clickSecretDoor;
        BackeyManager.getInstance()!.registBackeyHandlerEvent(this, askToLeave, BackeyPriority.MAIN_VIEW);
        Bus.AddEventListener(GAME.SECRET_ON_SHOW_REPORT, this, _ => setSecretDoorEnable(true));
        Bus.AddEventListener(GAME.SECRET_DOOR_CLOSE, this, _ => setSecretDoorEnable(false));
        Bus.AddEventListener(LOGIN.FACEBOOK_LOGIN_FINISED, this, _ => enterWithAccount());
        Bus.AddEventListener(LOGIN.SAVE_USER_TO_CHOOSE, this, _ => imgConnectingFrame.IsActive = false);
        Bus.AddEventListener(HTTP.HTTP_THIRD_LOGIN_FAILED, this, _ => enterGame());
    }

    private bool askToLeave()
    {
        var question = Util.showView(pbExitView)!.Get<InfoView>()!;
        question.updateView(Loop.Quit, null, null, null, isBackClose: true);
        return true;
    }

    // --- Into the game

    private void showButtons()
    {
        btnPlay.Node.IsActive = true;
        goFacebook.IsActive = FaceBookManager.IsAvailable && !CloudStorage.Instance.isLogin && !FaceBookManager.Instance.isUserIdStorage;
    }

    private void hideButtons() => btnPlay.Node.IsActive = goFacebook.IsActive = false;

    /// <summary>A player with an account gets his profile from the cloud first, if that can be had.</summary>
    private void play()
    {
        Util.Log($"btnPlay isLogined {CloudStorage.Instance.isLogin}");
        if (!CloudStorage.Instance.isLogin && FaceBookManager.Instance.isUserIdStorage)
        {
            imgConnectingFrame.IsActive = true;
            login(enterGame);
            return;
        }
        enterGame();
    }

    private void handleFacebookHelpClicked()
    {
        var pbFacebookHelpDialog = Game.loadAssetS<Template>("Assets/Update/Game/Start/Prefab/facebookHelpDialog.prefab", "start");
        Util.showView(pbFacebookHelpDialog)?.Get<FacebookHelpDoalog>()!.init(() => login(showButtons));
    }

    private void login(Action failCb)
    {
        hideButtons();
        FaceBookManager.Instance.login(() =>
        {
            if (this.Exists())
                failCb();
        });
    }

    private void enterWithAccount()
    {
        hideButtons();
        if (!Module.IsLoaded || CloudStorage.Instance.isLogin)
        {
            enterGame(); // the game fetches the profile from the cloud when it is loaded
            return;
        }
        imgConnectingFrame.IsActive = true;
        CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, FaceBookManager.Instance.userId);
    }

    private void enterGame()
    {
        if (isEntering)
            return;
        isEntering = true;
        hideButtons();
        Util.Log($"enterGame isLoaded {Module.IsLoaded}");
        if (Module.IsLoaded)
        {
            StartModule.EnterMapScene();
            return;
        }
        Game.loadAssetBundle("loading"); // the next scene has the same background: it stays drawn
        Game.loadScene("Loading");
    }

    // --- Services, which begin when the player has agreed

    /// <summary>Nothing can be pressed before the terms are there.</summary>
    private void askWhenTitleStands()
    {
        Node.IsInteractable = false;
        After(RiseTime, () =>
        {
            Node.IsInteractable = true;
            LWConsent.Begin(initThirdParty);
        });
    }

    private static void initThirdParty()
    {
        Game.dealGDPR();
        if (LWConsent.IsCollectionAllowed)
            AmplitudeManager.startThinkingData();
        LoftwingPerformance.init();
        SetAgreeProperty();
    }

    private static void SetAgreeProperty()
    {
        FirebaseManager.SetUserProperty("agreed_tos", Store.Get(LWConsent.TOS_Agreed, "0"));
        FirebaseManager.SetUserProperty("agreed_ad_targeting", Store.Get(LWConsent.Targeting_Ads_Agreed, "0"));
        FirebaseManager.SetUserProperty("v", VersionManager.resVersion);
        FirebaseManager.SetUserProperty("vid", LoftwingPerformance.vid);
        FirebaseManager.SetUserProperty("af_id", AppsFlyerManager.getAppsFlyerId());
        FirebaseManager.LogEvent("ThinkingUserId", Parameter.Create("id", AmplitudeManager.getDeviceId()));
        FirebaseManager.LogEvent("ThinkingDeviceId", Parameter.Create("id", AmplitudeManager.getDeviceId()));
    }

    // --- Versions that are too old

    private static void requestForceUpdateConfig()
    {
        var url = $"{AWS3Manager.getRoot()}/force-update/android_{(SecretDoor.isForceUpdateTest != 0 ? "test" : "release")}.json";
        Util.Log("url = " + url);
        AWS3Manager.downloadFile(url, (_, isSuccess, text, _) =>
        {
            if (!isSuccess || !isTooOld(text, VersionManager.resVersion))
                return;
            if (IPConfig.GetString(IPConfig.UrlDownloadPage) == "") // there is no way out of the dialog
                ServiceSettings.Fail(IPConfig.UrlDownloadPage, "players have to update, and no page is named");
            else
                showForceUpdateView();
        }, "", 5, 1);
    }

    /// <param name="ranges">A JSON list of the versions that must be replaced, each with "minVersion" and "maxVersion".</param>
    internal static bool isTooOld(string ranges, string version)
    {
        try
        {
            using var list = JsonDocument.Parse(ranges);
            return list.RootElement.EnumerateArray().Any(range => range.ValueKind == JsonValueKind.Object
                && Util.CompareVersion(version, Text(range, "minVersion")) && Util.CompareVersion(Text(range, "maxVersion"), version));
        }
        catch (System.Exception error) // whatever is wrong with it, the game goes on
        {
            Util.Log($"The list of old versions can't be read: {error.Message}", LogLevel.Warning);
            return false;
        }

        static string? Text(JsonElement range, string name) =>
            range.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
    }

    /// <summary>Opens the dialog that leads to the store. Nothing closes it, and no later scene ends it.</summary>
    public static void showForceUpdateView()
    {
        isForceUpdate = true;
        if (Game.getAssetBundleByName("common") is null)
            Game.loadAssetBundle("common");
        Game.loadAssetS<Template>("Assets/Update/Game/Common/Prefabs/ForceUpdateView.prefab", "common")?.Make(Scenes.Survivors);
    }

    // --- Testers

    private void clickSecretDoor()
    {
        if (++secretDoorClickTimes < TriggerSecretDoorClickTimes)
            return;
        secretDoorClickTimes = 0;
        Util.Log("OpenSecretDoor");
        setSecretDoorEnable(true);
    }

    private void setSecretDoorEnable(bool enable)
    {
        goSecretDoor.IsActive = enable && Module.IsLoaded;
        if (enable && !Module.IsLoaded)
            Util.showToast("can`t open gm before loading");
    }
}
