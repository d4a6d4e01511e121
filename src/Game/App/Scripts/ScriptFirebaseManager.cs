using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptFirebaseManager
{
    [LuaMember("getConfigValue")]
    public static string GetConfigValue(string key, string defaultValue) => FirebaseManager.getConfigValue(key, defaultValue);

    /// <summary>Tells analytics what a video has paid for: coins, and other items as "201,1|202,2".</summary>
    [LuaMember("LogAdsDoneEvent")]
    public static void LogAdsDoneEvent(string typ, string coin, string item) => FirebaseManager.LogAdsDoneEvent(Enum.Parse<EventVideoType>(typ), coin, item);
}
