using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptAdManager
{
    private static AdManager Ads => Game.getInstance().adManager;

    /// <summary>A video can be offered now.</summary>
    [LuaMember("isCanShowVideo")]
    public static bool IsCanShowVideo() => Ads.isCanShowVideo();

    /// <summary>There is a video, or the next one is on its way.</summary>
    [LuaMember("isVideoNear")]
    public static bool IsVideoNear() => Ads.isVideoNear();

    /// <summary>How many the player can still see today.</summary>
    [LuaMember("videosLeft")]
    public static int VideosLeft() => Ads.videosLeft();

    /// <summary>Shows a video; one of the two functions is called when it ends.</summary>
    /// <param name="typ">What it pays for, one of the words in EventVideoType.</param>
    /// <param name="finishedCb">It was seen to its end.</param>
    /// <param name="failedCb">There was none, or the player closed it.</param>
    [LuaMember("showVideo")]
    public static void ShowVideo(string typ, LuaFunction finishedCb, LuaFunction? failedCb = null) =>
        Ads.showVideo(Enum.Parse<EventVideoType>(typ), ScriptApi.ToAction(finishedCb), ScriptApi.ToAction(failedCb));

    /// <summary>Lets a button of "ui/button-video" with a VideoButton show a video for something.</summary>
    [LuaMember("offer")]
    public static void Offer(ScriptNode button, string typ, LuaFunction finishedCb) =>
        button.Node.Get<VideoButton>()!.Chosen = () => ShowVideo(typ, finishedCb);
}
