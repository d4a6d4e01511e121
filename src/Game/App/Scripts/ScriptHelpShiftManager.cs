using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptHelpShiftManager
{
    [LuaMember("showFAQs")]
    public static void ShowFAQs() => HelpShiftManager.showFAQs();

    [LuaMember("writeMail")]
    public static void WriteMail() => HelpShiftManager.writeMail();
}
