using Lua;
using static LanternTiles.EventConfig.GAME;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptEventManager
{
    /// <summary>Tells the game an event without a record.</summary>
    [LuaMember("DispachEvent")]
    public static void DispachEvent(string name) => EventManager.GetInstance().DispachEvent(name);

    /// <summary>Tells analytics what happens at the lucky wheel: TURNPLATE_SHOW, TURNPLATE_RECIEVE or TURNPLATE_ABANDON.</summary>
    /// <param name="typ">1 for the better wheel, 0 for the other.</param>
    [LuaMember("tellWheel")]
    public static void TellWheel(string name, int typ) => EventManager.GetInstance().DispachEvent(name, name switch
    {
        nameof(TURNPLATE_SHOW) => new EVTTurnPlateShow { typ = typ },
        nameof(TURNPLATE_RECIEVE) => new EVTTurnPlateRecieve { typ = typ },
        _ => new EVTTurnPlateAbandon { typ = typ },
    });
}
