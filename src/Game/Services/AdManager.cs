namespace LanternTiles;

/// <summary>Advertising: videos for a reward, and pictures between levels.</summary>
public class AdManager : Behaviour
{
    private Action? interstitialCb;

    /// <summary>An advertisement is on the screen.</summary>
    public bool isInAD;

    /// <summary>A rewarded video is ready.</summary>
    public bool hasVideoLoaded; // TODO

    // TODO: connects to the network, and shows a picture before it goes on
    public void init() =>
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.CHECK_INTERSTITIAL, this, _ => MainThread.Post(goOn));

    /// <summary>A video can be offered now.</summary>
    public bool isCanShowVideo() => false; // TODO

    /// <summary>Shows a video. One of the two is called, in a later frame.</summary>
    /// <param name="finishedCb">It was seen to its end: the player gets the reward.</param>
    /// <param name="failedCb">There was none.</param>
    public void showVideo(EventVideoParam param, Action finishedCb, Action? failedCb = null)
    {
        if (failedCb is not null)
            MainThread.Post(failedCb); // TODO: shows one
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
