using System.Collections;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// Brings the content up to date and opens it, then goes on to the root object. Its bar has four steps with times of their
/// own, so that it runs evenly whatever the network does.
/// </summary>
public class LoadingScene : Behaviour, IUpdate
{
    /// <summary>
    /// Addresses and services; versions; downloads; opening. Without downloads the last one takes longest, and the bar must
    /// not look full all that time.
    /// </summary>
    private static readonly ProgressInfo[] infos = [new(0.25f, 2.5f, 0.25f), new(0.125f, 1.5f, 0.25f), new(0.125f, 1.5f, 0.5f), new(0.5f, 1.4f, 0.1f)];

    /// <summary>Seconds of download until the player can go on without it.</summary>
    private const float DownloadPatience = 30;

    /// <summary>Downloaded copies of bundles go before the packaged ones.</summary>
    public static bool isStaticHotUpdate = true;

    // --- Set in the scene

    private readonly Image imgBG = null!;
    private readonly Puppet animNode = null!;

    /// <summary>The bar, which its picture fills from the left, and who runs along with the light.</summary>
    private readonly Node progressBack = null!;
    private readonly Image progressInner = null!;
    private readonly Node progressCursor = null!;

    /// <summary>Tells why an update has failed or takes long. The player tries again, waits or goes on without it.</summary>
    private readonly HotupdateErrorView networkErrorNode = null!;

    private int currentProgressStep = -1;
    private Tween<float>? scoreTween;

    private bool bFirebaseStatusUpdate, bFirebaseDepsFinished, bRemoteFinished;
    private float firebaseUpdateTime;

    /// <summary>Seconds of download since the player was last asked whether he waits for it.</summary>
    private float downloadTime;

    private bool isContentComplete;
    private SceneLoad? operation;

    /// <param name="Percent">The share of the bar, 0 to 1.</param>
    /// <param name="DefaultDurtion">Seconds for it when the step starts.</param>
    /// <param name="FinishDelay">Seconds for what is left of it when the step is finished.</param>
    private readonly record struct ProgressInfo(float Percent, float DefaultDurtion, float FinishDelay);

    private float Progress
    {
        get => progressInner.FillAmount;
        set
        {
            progressInner.FillAmount = value;
            progressCursor.Position = progressCursor.Position with { X = (value - 0.5f) * progressInner.Node.Size.X };
        }
    }

    protected override void Started()
    {
        MJPeformance.Record("Loading");
        progressBack.IsActive = false;
        Progress = 0;
        addEvent();
        AudioManager.getInstance().PlayMusic("bgm4");
        StartModule.Instance.showBackground(imgBG, animNode);
        animNode.Play("in").Completed += () => LWConsent.Begin(startLoading);
        animNode.Queue("repeat");
    }

    public void Update()
    {
        if (bFirebaseStatusUpdate)
            firebaseStatusUpdate();
        if (VersionManager.isDownloading && !networkErrorNode.Node.IsActive)
            watchDownload();
        if (operation is { Progress: >= 0.9f })
            activate(operation);
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    private void addEvent()
    {
        Listen(GAME.FIREBASE_DEPS_FINISHED, () => bFirebaseDepsFinished = true);
        Listen(GAME.FIREBASE_REMOTE_FINISHED, () => bRemoteFinished = true);
        Listen(GAME.REMOTE_VERSION_FINISHED, () =>
        {
            MJPeformance.Record("Loading_2_version");
            finishProgress(1);
        });
        Listen(GAME.REMOTE_VERSION_FAILED, delayGoToInitScene);
        Listen(GAME.CONFIG_HOTUPDATE_FINISHED, delayGoToInitScene);
        Listen(GAME.CONFIG_HOTUPDATE_FAILED, delayGoToInitScene);
        Listen(GAME.FIREBASE_DOWNLOAD_TIMEOUT, delayGoToInitScene);
        EventManager.GetInstance().AddEventListener<EVTHotUpdateFailed>(GAME.ASSETBUNDLE_HOTUPDATE_FAILED, this, evt =>
            networkErrorNode.show(evt?.fault ?? HotUpdateFault.Network));
        EventManager.GetInstance().On<EVTDownloadPerConfig>(GAME.DOWNLOAD_PER_CONFIG_FINISHED, this, evt =>
            setProgress(EndOf(1) + infos[2].Percent * (evt.totalCount - evt.leftCount) / evt.totalCount, 0.5f));

        void Listen(GAME name, Action call) => EventManager.GetInstance().AddEventListener(name, this, _ => call());
    }

    // --- The bar

    /// <summary>Where the bar stands at the end of a step.</summary>
    private static float EndOf(int step) => infos.Take(step + 1).Sum(info => info.Percent);

    private void startProgress(int step)
    {
        if (step <= currentProgressStep)
            return;
        currentProgressStep = step;
        setProgress(EndOf(step), infos[step].DefaultDurtion);
    }

    private void finishProgress(int step)
    {
        if (step < currentProgressStep)
            return;
        currentProgressStep = step;
        var info = infos[step];
        var rest = EndOf(step) - Progress;
        if (rest >= info.Percent || info.DefaultDurtion * rest / info.Percent >= info.FinishDelay)
            setProgress(EndOf(step), info.FinishDelay); // else the bar gets there by itself in time
    }

    private void setProgress(float percent, float newDur)
    {
        if (percent >= 1)
            FirebaseManager.guideLogEvent("0_loaded");
        if (scoreTween is { IsAlive: true })
            scoreTween.Retarget(percent, newDur);
        else
            scoreTween = Play(new Tween<float>(() => Progress, value => Progress = value, percent, newDur, float.Lerp));
    }

    // --- Addresses and services

    private void startLoading()
    {
        MJPeformance.Record("Loading_0_anim");
        if (LWConsent.IsCollectionAllowed)
            AppsFlyerManager.GetInstance()?.initSDK();
        progressBack.IsActive = true;
        startProgress(0);
        IPConfig.readRemote(initLoading);
    }

    private void initLoading()
    {
        MJPeformance.Record("Loading_0_5_lib");
        bFirebaseStatusUpdate = true;
        bFirebaseDepsFinished = FirebaseManager.IsDepsFinished;
        bRemoteFinished = FirebaseManager.GetInstance()!.bRemoteFinished;
    }

    /// <summary>Waits for the remote values, but not for long.</summary>
    private void firebaseStatusUpdate()
    {
        firebaseUpdateTime += Time.Delta;
        if (isStaticHotUpdate && bFirebaseDepsFinished && bRemoteFinished)
        {
            handleDepsAndRemoteFinished();
        }
        else if (!isStaticHotUpdate && bFirebaseDepsFinished)
        {
            bFirebaseStatusUpdate = false;
            delayGoToInitScene();
        }
        else if (firebaseUpdateTime > FirebaseManager.Timeout)
        {
            Util.Log("depsAndRemoteFinished = false plan default is package");
            handleDepsAndRemoteFinished();
        }
    }

    private void handleDepsAndRemoteFinished()
    {
        bFirebaseStatusUpdate = false;
        MJPeformance.Record("Loading_1_firebase");
        startProgress(1);
        VersionManager.dealLocalVersion();
    }

    /// <summary>Over a slow connection an update can take an hour.</summary>
    private void watchDownload()
    {
        downloadTime += Time.Delta;
        if (downloadTime < DownloadPatience)
            return;
        downloadTime = 0;
        networkErrorNode.show(HotUpdateFault.Slow);
    }

    // --- Into the game

    /// <summary>The content is as new as it can be. Several events may say so.</summary>
    private void delayGoToInitScene()
    {
        FirebaseManager.SetUserProperty("af_id", AppsFlyerManager.getAppsFlyerId());
        networkErrorNode.Node.IsActive = false;
        finishProgress(2);
        if (scoreTween is { IsAlive: true })
            scoreTween.OnCompleted(goToInitScene);
        else
            goToInitScene();
    }

    private void goToInitScene()
    {
        if (isContentComplete)
            return;
        isContentComplete = true;
        EventManager.GetInstance().RemoveEventListener(this);
        MJPeformance.Record("Loading_3_hotfix");
        scoreTween = null; // the next step must not add to this movement, which is ending
        startProgress(3);
        Run(coStartInitScene());
    }

    private IEnumerator coStartInitScene()
    {
        FirebaseManager.LogLoadingEvent("initAssetBundle");
        yield return Run(GameStart.openBundles());
        yield return Wait.Seconds(1);
        operation = Scenes.Prepare("init");
        MJPeformance.Record("Loading_4_loadInit");
    }

    private void activate(SceneLoad scene)
    {
        operation = null;
        Util.Log("init scene loaded");
        finishProgress(3);
        scene.Show();
    }
}
