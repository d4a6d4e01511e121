using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptAdManager
{
    private static AdManager Ads => Game.getInstance().adManager;

    /// <summary>A video can be offered now.</summary>
    [LuaMember("isCanShowVideo")]
    public static bool IsCanShowVideo() => Ads.isCanShowVideo();

    /// <summary>Shows a video.</summary>
    /// <param name="what">What it pays for, one of the words in EventVideoType.</param>
    /// <param name="finished">Called when the player has seen it to its end.</param>
    /// <param name="failed">Called when there was none, or the player closed it before.</param>
    [LuaMember("showVideo")]
    public static void ShowVideo(string what, LuaFunction finished, LuaFunction? failed = null) =>
        Ads.showVideo(Enum.Parse<EventVideoType>(what), ScriptHost.ToAction(finished), ScriptApi.ToAction(failed));
}
