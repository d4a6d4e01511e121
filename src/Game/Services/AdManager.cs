namespace LanternTiles;

/// <summary>Advertising: videos for a reward, and pictures between levels.</summary>
public class AdManager : Behaviour
{
    /// <summary>An advertisement is on the screen.</summary>
    public bool isInAD;

    /// <summary>A rewarded video is ready.</summary>
    public bool hasVideoLoaded; // TODO

    public void init() { } // TODO: connects to the network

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

    /// <summary>What goes on after the picture that may be shown next.</summary>
    public void setInterstitialCb(Action? cb) => cb?.Invoke(); // TODO: after the picture

    /// <summary>Forgets what was to go on after the picture.</summary>
    public void clearIntersititialCb() { } // TODO

    public void showBanner(bool isShow) { }
    public void destroyBanner() { }
}
