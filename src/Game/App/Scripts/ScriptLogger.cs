using Lua;

namespace LanternTiles;

/// <summary>How much goes into the log.</summary>
[LuaObject]
public sealed partial class ScriptLogger
{
    /// <summary>0 when only errors go into the log.</summary>
    [LuaMember("isLogOutput")]
    public static int IsLogOutput => Util.isLogOutput;
}
