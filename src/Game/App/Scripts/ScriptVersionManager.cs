using Lua;

namespace LanternTiles;

/// <summary>The versions of the content, and what the server said at the start: texts, empty when none has come.</summary>
[LuaObject]
public sealed partial class ScriptVersionManager
{
    [LuaMember("resVersion")]
    public static string ResVersion => VersionManager.resVersion;

    [LuaMember("resTileSetURLRoot")]
    public static string ResTileSetURLRoot => VersionManager.resTileSetURLRoot;

    /// <summary>The tile sets that can be fetched.</summary>
    [LuaMember("strDynamicTileSetVersion")]
    public static string StrDynamicTileSetVersion => VersionManager.strDynamicTileSetVersion;

    [LuaMember("strDynamicVersion")]
    public static string StrDynamicVersion => VersionManager.strDynamicVersion;

    [LuaMember("strDynamicActivityVersion")]
    public static string StrDynamicActivityVersion => VersionManager.strDynamicActivityVersion;

    /// <summary>The running activities.</summary>
    [LuaMember("activityStr")]
    public static string ActivityStr => VersionManager.activityStr;
}
