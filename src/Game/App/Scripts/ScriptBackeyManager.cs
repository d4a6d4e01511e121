/*
 * Lets Lua functions answer the back key; a result other than the boolean true, such as nil,
 * counts as not handled.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptBackeyManager
{
    /// <summary>The function returns true when it has handled the press.</summary>
    [LuaMember("registBackeyHandlerEvent")]
    public static void Register(ScriptNode target, LuaFunction cb, int priority) => BackeyManager.getInstance()!
        .registBackeyHandlerEvent(target, () => ScriptHost.Call(cb).TryRead<bool>(out var isHandled) && isHandled, priority);

    /// <summary>
    /// Goes by the target alone, so a script needn't keep the function.
    /// </summary>
    [LuaMember("unRegistBackeyHandlerEvent")]
    public static void Unregister(ScriptNode target) => BackeyManager.getInstance()!.unRegistBackeyHandlerEvent(target);
}
