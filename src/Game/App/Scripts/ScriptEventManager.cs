using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptEventManager
{
    /// <summary>Tells the game an event without a record.</summary>
    [LuaMember("DispachEvent")]
    public static void DispachEvent(string name) => EventManager.GetInstance().DispachEvent(name);
}
