using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptFirebaseManager
{
    [LuaMember("getConfigValue")]
    public static string GetConfigValue(string key, string defaultValue) => FirebaseManager.getConfigValue(key, defaultValue);
}
