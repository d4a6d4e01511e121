using Lua;

namespace LanternTiles;

/// <summary>Whether notes are written down.</summary>
[LuaObject]
public sealed partial class ScriptLogger
{
    /// <summary>0 when only errors are.</summary>
    [LuaMember("isLogOutput")]
    public static int IsLogOutput => Util.isLogOutput;
}
