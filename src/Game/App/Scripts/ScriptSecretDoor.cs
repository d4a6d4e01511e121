/*
 * Opens the static switches and commands of SecretDoor to Lua scripts. No copy is kept: a setter
 * writes straight into the static member that C# code reads too, so a change holds for the whole
 * game and not just for the calling script. For example, StartScene reads isForceUpdateTest when
 * it builds the address of the list of old versions, and any number but 0 selects the test list.
 * Whether the console is open comes from Game instead.
 */
using Lua;

namespace LanternTiles;

/// <summary>The testers' console and what they have switched.</summary>
[LuaObject]
public sealed partial class ScriptSecretDoor
{
    // --- The switches

    [LuaMember("isForceUpdateTest")]
    public static int IsForceUpdateTest { get => SecretDoor.isForceUpdateTest; set => SecretDoor.isForceUpdateTest = value; }

    [LuaMember("isCustomBg")]
    public static bool IsCustomBg { get => SecretDoor.isCustomBg; set => SecretDoor.isCustomBg = value; }

    [LuaMember("isHotupdateTest")]
    public static bool IsHotupdateTest { get => SecretDoor.isHotupdateTest; set => SecretDoor.isHotupdateTest = value; }

    [LuaMember("isMailTest")]
    public static bool IsMailTest { get => SecretDoor.isMailTest; set => SecretDoor.isMailTest = value; }

    [LuaMember("isActivityTest")]
    public static bool IsActivityTest { get => SecretDoor.isActivityTest; set => SecretDoor.isActivityTest = value; }

    [LuaMember("isTimeTest")]
    public static bool IsTimeTest { get => SecretDoor.isTimeTest; set => SecretDoor.isTimeTest = value; }

    /// <summary>
    /// Lua numbers are doubles, while SecretDoor keeps a long: the cast drops the fraction towards
    /// zero, so 90.7 is stored as 90 and −90.7 as −90.
    /// </summary>
    [LuaMember("timeTestDelta")]
    public static double TimeTestDelta { get => SecretDoor.timeTestDelta; set => SecretDoor.timeTestDelta = (long)value; }

    [LuaMember("isIPConfigTest")]
    public static bool IsIPConfigTest { get => SecretDoor.isIPConfigTest; set => SecretDoor.isIPConfigTest = value; }

    [LuaMember("isPlanB")]
    public static bool IsPlanB { get => SecretDoor.isPlanB; set => SecretDoor.isPlanB = value; }

    [LuaMember("testPlan")]
    public static string TestPlan { get => SecretDoor.testPlan; set => SecretDoor.testPlan = value; }

    /// <summary>
    /// Stored as a float, so a script may not read back exactly what it wrote: 0.5 stays 0.5, but
    /// 0.1 returns as about 0.1000000015. Don't compare for equality.
    /// </summary>
    [LuaMember("animTimeScale")]
    public static double AnimTimeScale { get => SecretDoor.animTimeScale; set => SecretDoor.animTimeScale = (float)value; }

    [LuaMember("prebuildIndex")]
    public static int PrebuildIndex { get => SecretDoor.prebuildIndex; set => SecretDoor.prebuildIndex = value; }

    /// <summary>The digest of the word that somebody has entered on this device; empty when nobody has.</summary>
    [LuaMember("gmToken")]
    public static string GmToken => SecretDoor.gmToken;

    /// <summary>Reads the stored switches again.</summary>
    [LuaMember("initStatic")]
    public static void InitStatic() => SecretDoor.initStatic();

    // --- The console

    [LuaMember("isOpen")]
    public static bool IsOpen => Game.getInstance().IsSecretDoorOpen;

    [LuaMember("isTokenValid")]
    public static bool IsTokenValid() => SecretDoor.isTokenValid();

    [LuaMember("TryGetGMToken")]
    public static void TryGetGMToken(bool isForce) => SecretDoor.TryGetGMToken(isForce);

    [LuaMember("HandleRawCmd")]
    public static void HandleRawCmd(string text) => SecretDoor.HandleRawCmd(text);

    [LuaMember("getMD5")]
    public static string GetMD5(string text) => SecretDoor.getMD5(text);
}
