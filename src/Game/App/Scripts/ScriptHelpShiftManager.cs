/*
 * Passes calls from Lua on to the game's HelpShiftManager, looked up afresh at each call.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptHelpShiftManager
{
    private static HelpShiftManager Desk => Game.getInstance().helpShift;

    [LuaMember("showFAQs")]
    public static void ShowFAQs() => Desk.showFAQs();

    [LuaMember("writeMail")]
    public static void WriteMail() => Desk.writeMail();
}
