using Lua;

namespace LanternTiles;

/// <summary>The testers' console and what they have switched.</summary>
[LuaObject]
public sealed partial class ScriptSecretDoor
{
    [LuaMember("isMailTest")]
    public static bool IsMailTest => SecretDoor.isMailTest;

    [LuaMember("isActivityTest")]
    public static bool IsActivityTest => SecretDoor.isActivityTest;

    [LuaMember("isCustomBg")]
    public static bool IsCustomBg => SecretDoor.isCustomBg;

    /// <summary>Somebody has tried to log in on this device.</summary>
    [LuaMember("hasLogin")]
    public static bool HasLogin => SecretDoor.HasLogin;

    [LuaMember("isOpen")]
    public static bool IsOpen => Game.getInstance().IsSecretDoorOpen;

    [LuaMember("isTokenValid")]
    public static bool IsTokenValid() => SecretDoor.isTokenValid();

    [LuaMember("TryGetGMToken")]
    public static void TryGetGMToken(bool isForce) => SecretDoor.TryGetGMToken(isForce);

    [LuaMember("HandleRawCmd")]
    public static void HandleRawCmd(string text) => SecretDoor.HandleRawCmd(text);
}
