using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptLWConsent
{
    /// <summary>Opens the dialog about privacy, where the player can change his mind about advertising.</summary>
    [LuaMember("ShowOptOutAdsSetting")]
    public static void ShowOptOutAdsSetting() => LWConsent.ShowOptOutAdsSetting(Game.dealGDPR);
}
