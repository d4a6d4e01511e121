namespace LanternTiles;

/// <summary>Advertising: videos for a reward, and pictures between levels.</summary>
public class AdManager : Behaviour
{
    private Action? interstitialCb;

    /// <summary>An advertisement is on the screen.</summary>
    public bool isInAD;

    /// <summary>The one place that chooses the network.</summary>
    internal static IAdNetwork Network { get; set; } = new NoAds();

    /// <summary>A rewarded video is ready.</summary>
    public bool hasVideoLoaded => Network.HasVideo;

    // TODO: connects to the network, and shows a picture before it goes on
    public void init() =>
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.CHECK_INTERSTITIAL, this, _ => MainThread.Post(goOn));

    /// <summary>A video can be offered now.</summary>
    public bool isCanShowVideo() => hasVideoLoaded; // TODO: not too soon after the last one, and not too many a day

    /// <summary>Shows a video. One of the two is called, in a later frame.</summary>
    /// <param name="finishedCb">It was seen to its end: the player gets the reward.</param>
    /// <param name="failedCb">There was none, or the player closed it before.</param>
    public void showVideo(EventVideoParam param, Action finishedCb, Action? failedCb = null)
    {
        isInAD = true;
        Network.ShowVideo(isSeen =>
        {
            isInAD = false;
            Guard.Call(isSeen ? finishedCb : failedCb, this);
            EventManager.GetInstance().DispachEvent(EventConfig.GAME.VIDEO_CLOSED); // TODO: the other events of a video
        });
    }

    public void showVideo(EventVideoType typ, Action finishedCb, Action? failedCb = null) => showVideo(new EventVideoParam(typ), finishedCb, failedCb);

    /// <summary>Says what follows the next look for a picture to show, which CHECK_INTERSTITIAL asks for.</summary>
    public void setInterstitialCb(Action? cb) => interstitialCb = cb;

    /// <summary>Forgets what was to go on after the picture.</summary>
    public void clearIntersititialCb() => interstitialCb = null;

    public void showBanner(bool isShow) { }
    public void destroyBanner() { }

    private void goOn()
    {
        var cb = interstitialCb;
        interstitialCb = null;
        cb?.Invoke();
    }
}

/// <summary>Where advertisements come from.</summary>
public interface IAdNetwork
{
    /// <summary>A rewarded video is ready.</summary>
    bool HasVideo { get; }

    /// <param name="ended">Told, in a later frame, whether the player saw it to its end.</param>
    void ShowVideo(Action<bool> ended);
}

/// <summary>There are none.</summary>
public class NoAds : IAdNetwork
{
    public bool HasVideo => false;
    public void ShowVideo(Action<bool> ended) => MainThread.Post(() => ended(false));
}
