using Lua;

namespace LanternTiles;

/// <summary>Short messages.</summary>
[LuaObject]
public sealed partial class ScriptUtil
{
    /// <summary>For the developers; other notes are printed.</summary>
    [LuaMember("LogError")]
    public static void LogError(string text) => Log.Error(text);

    [LuaMember("showToast")]
    public static void ShowToast(string text) => Util.showToast(text);

    [LuaMember("showLightToast")]
    public static void ShowLightToast(string text, float stayTime, float outTime) => Util.showLightToast(text, stayTime, outTime);

    [LuaMember("showBubble")]
    public static void ShowBubble(string text, float x, float y) => Util.showBubble(text, new(x, y));
}
