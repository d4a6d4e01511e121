using System.Globalization;

namespace LanternTiles;

// What testers switch on a device. It lasts until they switch it back.
public sealed partial class SecretDoor
{
    public enum SecretKey
    {
        SECRET_IS_HOTUPDATE_TEST, SECRET_IS_MAIL_TEST, SECRET_IS_ACTIVITY_TEST, SECRET_IS_TIME_TEST, SECRET_TIME_TEST_DELTA,
        SECRET_ANIM_TIME_SCALE, SECRET_IS_PLAN_B, SECRET_TEST_PLAN, SECRET_LOGIN_TOKEN, SECRET_IS_IP_TEST, SECRET_IS_CUSTOM_BG,
        SECRET_IS_FORCEUPDATE_TEST,
    }

    /// <summary>The list of versions that are too old is that for testers; 0 is off.</summary>
    public static int isForceUpdateTest;

    /// <summary>Content, letters and activities come from where testers get them.</summary>
    public static bool isHotupdateTest, isMailTest, isActivityTest;

    /// <summary>The game clock runs this many seconds before the device's.</summary>
    public static bool isTimeTest;
    public static long timeTestDelta;

    /// <summary>Addresses are those for testers.</summary>
    public static bool isIPConfigTest;
    public static bool isCustomBg;

    /// <summary>Takes <see cref="testPlan"/> in place of the remote plan of the content.</summary>
    public static bool isPlanB;
    public static string testPlan = "B";

    /// <summary>How fast the board is emptied after a win, while the console is open; 1 or more.</summary>
    public static float animTimeScale = 1;

    /// <summary>The prebuilt deal that every level takes, until the game ends; none when negative.</summary>
    public static int prebuildIndex = -1;

    /// <summary>Reads what was switched in earlier runs. A value that can't be read is that of a switch never touched.</summary>
    public static void initStatic()
    {
        int.TryParse(Load(SecretKey.SECRET_IS_FORCEUPDATE_TEST), out isForceUpdateTest);
        bool.TryParse(Load(SecretKey.SECRET_IS_HOTUPDATE_TEST), out isHotupdateTest);
        bool.TryParse(Load(SecretKey.SECRET_IS_MAIL_TEST), out isMailTest);
        bool.TryParse(Load(SecretKey.SECRET_IS_ACTIVITY_TEST), out isActivityTest);
        gmToken = Load(SecretKey.SECRET_LOGIN_TOKEN);
        if (gmToken != "" && !(gmToken.Length == 32 && gmToken.All(char.IsAsciiHexDigitLower)))
            Save(SecretKey.SECRET_LOGIN_TOKEN, gmToken = getMD5(gmToken)); // an earlier version kept the word itself
        bool.TryParse(Load(SecretKey.SECRET_IS_TIME_TEST), out isTimeTest);
        if (!long.TryParse(Load(SecretKey.SECRET_TIME_TEST_DELTA), out timeTestDelta) || !IsDate(timeTestDelta))
            timeTestDelta = 0;
        bool.TryParse(Load(SecretKey.SECRET_IS_IP_TEST), out isIPConfigTest);
        bool.TryParse(Load(SecretKey.SECRET_IS_PLAN_B), out isPlanB);
        testPlan = Store.Get($"{SecretKey.SECRET_TEST_PLAN}", testPlan);
        animTimeScale = Math.Max(1, ReadFloat(Load(SecretKey.SECRET_ANIM_TIME_SCALE)));
        isCustomBg = Store.GetInt($"{SecretKey.SECRET_IS_CUSTOM_BG}") != 0;
    }

    private static string Load(SecretKey key) => Store.Get($"{key}");

    private static void Save(SecretKey key, object value) => Store.Set($"{key}", Convert.ToString(value, CultureInfo.InvariantCulture)!);

    // --- The commands

    private static void Switch(ref bool isOn, bool value, SecretKey key)
    {
        isOn = value;
        Save(key, value);
    }

    /// <summary>"TimeTest true 1.5D" is a day and a half ahead, "TimeTest true -3600" an hour behind.</summary>
    private static bool handleTimeTest(string[] words)
    {
        var shift = ReadShift(words.ElementAtOrDefault(2) ?? "0");
        if (!IsDate(shift))
        {
            Util.LogF("{0} seconds lead out of the years 1970 to 2038", shift);
            return false;
        }
        isTimeTest = words.Length < 2 || ReadBool(words[1]);
        timeTestDelta = shift;
        Util.LogF("isTimeTest: {0}, {1}", isTimeTest, timeTestDelta);
        Save(SecretKey.SECRET_IS_TIME_TEST, isTimeTest);
        Save(SecretKey.SECRET_TIME_TEST_DELTA, timeTestDelta);
        return true;
    }

    /// <summary>The game's clock can run so far before the device's. Its dates have 32 bits: beyond them it wouldn't start any more.</summary>
    private static bool IsDate(long shift) => Util.getTimeStamp(true) + shift is >= 0 and <= int.MaxValue;

    private static long ReadShift(string text)
    {
        if (text.EndsWith("Days", StringComparison.OrdinalIgnoreCase) || text.EndsWith('D') || text.EndsWith('d'))
            return (long)(ReadFloat(text[..text.LastIndexOf("D", StringComparison.OrdinalIgnoreCase)]) * Util.SECONDS_PER_DAY);
        if (!long.TryParse(text, CultureInfo.InvariantCulture, out var seconds))
            Util.LogF("parse int failed at: {0}", text);
        return seconds;
    }

    private static bool ReadBool(string text)
    {
        if (!bool.TryParse(text, out var isOn))
            Util.LogF("parse bool failed at: {0}", text);
        return isOn;
    }

    private static float ReadFloat(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static bool SetPlan(bool isOn, string? plan)
    {
        Switch(ref isPlanB, isOn, SecretKey.SECRET_IS_PLAN_B);
        Save(SecretKey.SECRET_TEST_PLAN, testPlan = plan ?? "B");
        return true;
    }

    private static bool handleIPTest(string[] words)
    {
        var isOn = !bool.TryParse(words.ElementAtOrDefault(1), out var wanted) || wanted;
        if (isOn == isIPConfigTest)
            return true;
        Switch(ref isIPConfigTest, isOn, SecretKey.SECRET_IS_IP_TEST);
        Util.LogF("isIPConfigTest: {0}", isOn);
        return true;
    }

    private static bool handleCustomBG(string[] words)
    {
        if (!TryReadInt(words, 1, out var number))
            return false;
        isCustomBg = number != 0;
        Util.LogF("ret = {0}", number);
        Store.Set($"{SecretKey.SECRET_IS_CUSTOM_BG}", number);
        return true;
    }

    private static bool handleForceUpdateTest(string[] words)
    {
        if (!TryReadInt(words, 1, out var number))
            return false;
        Save(SecretKey.SECRET_IS_FORCEUPDATE_TEST, isForceUpdateTest = number);
        return true;
    }

    private static void handleAnimTimeScale(string[] words) =>
        Save(SecretKey.SECRET_ANIM_TIME_SCALE, animTimeScale = Math.Max(1, ReadFloat(words.ElementAtOrDefault(1) ?? "1")));
}
