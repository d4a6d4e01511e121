using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <summary>
/// Advertising: videos, which the player chooses for a reward, and interstitials between levels. One of each is kept loaded. What the
/// network tells is handled on the main thread, in a later frame.
/// </summary>
public partial class AdManager : Behaviour
{
    /// <summary>Seconds that a new video waits before it is loaded.</summary>
    private const float VideoDelay = 3;

    /// <summary>Takes the test ids in place of the formal ones.</summary>
    public bool isTest = true;

    /// <summary>Seconds between two videos.</summary>
    public int videoCD;

    /// <summary>Videos a day, −1 for any number.</summary>
    public int maxVideoTimes = -1;

    /// <summary>What the network calls the two places for advertisements.</summary>
    private readonly string testInterstitialId = "", formalInterstitialId = "", testRewardId = "", formalRewardId = "";

    private bool hasSDKInit;
    private IAd? rewardedAd;
    private Action? videoFinishedCb, videoFailedCb;
    private EventVideoParam videoParam = new();
    private long lastVideoTime;
    private int retryVideoAttempt;

    /// <summary>An advertisement is on the screen.</summary>
    public bool isInAD { get; set; }

    /// <summary>A video is ready.</summary>
    public bool hasVideoLoaded { get; internal set; }

    /// <summary>The one place that chooses the network.</summary>
    internal static IAdNetwork Network { get; set; } = new ShowNetwork();

    private static Player player => Game.getInstance().player;
    private static EventManager Bus => EventManager.GetInstance();
    private static long Now => Game.now(true);

    public void init()
    {
        Bus.AddEventListener(GAME.CHECK_INTERSTITIAL, this, _ => checkInterstitial());
        Bus.AddEventListener(GAME.ENTER_GAME, this, _ => interstitialMissionNum++);
    }

    protected override void Started()
    {
        lastVideoTime = long.TryParse(Store.Get(nameof(K_LAST_VIDEO_TIME)), out var time) ? time : 0;
        Network.Init(() => MainThread.Post(OnSdkInitializedEvent));
    }

    private void OnSdkInitializedEvent()
    {
        hasSDKInit = true;
        initializeInterstitialAds();
        initializeVideoAds();
        Util.Log("AdManager sdk inited");
    }

    // --- Whether there is a video for the player

    /// <summary>A video can be offered now.</summary>
    public bool isCanShowVideo() => hasVideoLoaded && !isVideoInCd() && !isMaxVideoTimes();

    /// <summary>
    /// There is a video, or the next one is on its way. An offer stands in its place by this, and takes taps by
    /// <see cref="isCanShowVideo"/>: if it came and went with each video, other buttons would move under the finger.
    /// </summary>
    public bool isVideoNear() => hasSDKInit && retryVideoAttempt == 0 && !isVideoInCd() && !isMaxVideoTimes();

    /// <summary>Too soon after the last one. Without a pause between them it never is, not even in the same second.</summary>
    public bool isVideoInCd() => videoCD > 0 && isWithin(videoCD, lastVideoTime);

    public bool isMaxVideoTimes() => videosLeft() == 0;

    /// <summary>How many the player can still see today.</summary>
    public int videosLeft() => maxVideoTimes < 0 ? int.MaxValue : Math.Max(0, maxVideoTimes - player.hasShowVideoTimes);

    /// <summary>
    /// Fewer seconds than these have passed since then. A time in the future doesn't count: the clock was put right since it was
    /// noted.
    /// </summary>
    private static bool isWithin(long seconds, long since) => Now - since is >= 0 and var passed && passed <= seconds;

    // --- Loading

    public void initializeVideoAds()
    {
        retryVideoAttempt = 0;
        prepareVideo();
    }

    /// <summary>Loads a new video, after a while.</summary>
    public void prepareVideo() => After(VideoDelay, realPrepareVideo).IsUnscaled = true;

    public void retryLoadVideo() => After(getRetryDelay(++retryVideoAttempt), prepareVideo).IsUnscaled = true;

    private void realPrepareVideo()
    {
        rewardedAd?.Destroy();
        rewardedAd = load(AdKind.Video, isTest ? testRewardId : formalRewardId, handleVideo);
    }

    /// <summary>The handler hears news of every advertisement, and passes over those that were replaced since.</summary>
    private static IAd load(AdKind kind, string unitId, Action<IAd, AdNews> handle)
    {
        IAd ad = null!;
        ad = Network.Create(kind, unitId, news => MainThread.Post(() => handle(ad, news)));
        ad.Load();
        return ad;
    }

    /// <summary>An error of the network ends only this advertisement.</summary>
    private static void show(IAd ad, Action<IAd, AdNews> handle)
    {
        try
        {
            ad.Show();
        }
        catch (System.Exception error)
        {
            Log.Exception(error, nameof(AdManager));
            MainThread.Post(() => handle(ad, new(AdStep.ShowFailed)));
        }
    }

    /// <summary>2, 4, 8 and so on up to 64 seconds.</summary>
    private static float getRetryDelay(int attempt) => 1 << Math.Min(6, attempt);

    // --- Showing

    /// <summary>Shows a video. One of the two callbacks is called, once; within this call only when there is no video.</summary>
    /// <param name="param">What it pays for.</param>
    /// <param name="finishedCb">It was seen to its end: the player gets the reward.</param>
    /// <param name="failedCb">There was none, or the player closed it before.</param>
    public void showVideo(EventVideoParam param, Action? finishedCb, Action? failedCb = null)
    {
        if (!isCanShowVideo() || rewardedAd is not { IsReady: true } ad)
        {
            Util.Log("showVideo: there is none now");
            if (hasVideoLoaded && rewardedAd is not { IsReady: true })
            {
                hasVideoLoaded = false;
                prepareVideo();
            }
            Guard.Call(failedCb, this);
            return;
        }
        videoParam = param;
        (videoFinishedCb, videoFailedCb) = (finishedCb, failedCb);
        isInAD = true;
        hasVideoLoaded = false;
        show(ad, handleVideo);
        var evt = new EVTVideoIsShowing { typ = param.typ, param = param, networkName = "unknow" };
        Bus.DispachEvent(GAME.VIDEO_IS_SHOWING, evt);
        if (player.trySaveFirstProp(K_FIRST_VIDEO_TIME, $"{Now}"))
            Bus.DispachEvent(GAME.FirstVideo, evt);
    }

    public void showVideo(EventVideoType typ, Action? finishedCb, Action? failedCb = null) => showVideo(new EventVideoParam(typ), finishedCb, failedCb);

    private void handleVideo(IAd ad, AdNews news)
    {
        if (ad != rewardedAd)
            return;
        switch (news.Step)
        {
            case AdStep.Loaded when ad.IsReady:
                retryVideoAttempt = 0;
                hasVideoLoaded = true;
                Game.getInstance().Tell(GAME.VIDEO_LOADED_FINISHED);
                break;
            case AdStep.Loaded:
                retryLoadVideo();
                break;
            case AdStep.LoadFailed:
                Util.Log($"No video: {news.Fault}");
                retryLoadVideo();
                break;
            case AdStep.Earned:
                handleRewardEarnReward();
                break;
            case AdStep.Closed or AdStep.ShowFailed:
                handleRewardClose();
                break;
            case AdStep.Paid:
                handlePaid(news.Payment!, "VIDEO");
                break;
        }
    }

    private void handleRewardEarnReward()
    {
        lastVideoTime = lastAdRecordTime = Now;
        Store.Set(nameof(K_LAST_VIDEO_TIME), $"{lastVideoTime}");
        player.addVideoTimes(1);
        Guard.Call(() => Bus.DispachEvent(GAME.VIDEO_REWARDED_FINISHED, new EVTVideoRewardedFinished { typ = videoParam.typ, param = videoParam }), this);
        Guard.Call(() => Bus.DispachLuaEvent(GAME.VIDEO_REWARDED_FINISHED), this);
        var finishedCb = videoFinishedCb;
        videoFinishedCb = videoFailedCb = null;
        Guard.Call(finishedCb, this);
        player.addDailyTaskProgress(TaskType.AccumulateVideo, 1);
    }

    /// <summary>Closed before its end it gives nothing.</summary>
    private void handleRewardClose()
    {
        isInAD = false;
        var failedCb = videoFailedCb;
        videoFinishedCb = videoFailedCb = null;
        Guard.Call(failedCb, this);
        Guard.Call(() => Bus.DispachEvent(GAME.VIDEO_CLOSED), this);
        prepareVideo();
    }

    // --- There are no banners

    public void showBanner(bool isShow) { }
    public void destroyBanner() { }
}
