/*
 * Leads scripts back to the title screen, with no callback.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptStartModule
{
    [LuaMember("show")]
    public static void Show(bool isAnim) => StartModule.Instance.show(isAnim, null);
}
