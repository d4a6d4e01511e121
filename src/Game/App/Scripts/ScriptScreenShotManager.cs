/*
 * Lets Lua scripts drive the game's ScreenShotManager, which holds the state; this class only
 * converts arguments and results between Lua and C#.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptScreenShotManager
{
    private static ScreenShotManager Camera => Game.getInstance().screenshotManager;

    /// <summary>
    /// The two numbers become one point. The result is nil when the manager returns no frame, so a
    /// script must check it before using the node.
    /// </summary>
    [LuaMember("showScreenshot")]
    public static ScriptNode? ShowScreenshot(float x, float y) => Camera.showScreenshot(new(x, y)) is { } frame ? ScriptNode.Of(frame) : null;

    [LuaMember("hideScreenshot")]
    public static void HideScreenshot() => Camera.hideScreenshot();

    [LuaMember("destroyScreenshot")]
    public static void DestroyScreenshot() => Camera.destroyScreenshot();

    [LuaMember("setScreenShotDragLocked")]
    public static void SetScreenShotDragLocked(bool isLocked) => Camera.setScreenShotDragLocked(isLocked);

    [LuaMember("takeScreenshot")]
    public static void TakeScreenshot() => Camera.takeScreenshot();

    [LuaMember("crack")]
    public static void Crack(LuaFunction? cb = null) => Camera.crack(ScriptApi.ToAction(cb));
}
