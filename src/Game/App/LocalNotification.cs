using System.Text.Json.Nodes;
using static LanternTiles.FirebaseManager;

namespace LanternTiles;

public enum NOTIFICATION_ID
{
    LOCALPUSH_DAILY, LOCALPUSH_HEART_COST, LOCALPUSH_OPEN_ELF, LOCALPUSH_MANOR_COMPONENT_START, LOCALPUSH_DAY1_SIGNED,
    LOCALPUSH_DAY2_SIGNED, LOCALPUSH_DAY3_SIGNED, LOCALPUSH_DAY4_SIGNED, LOCALPUSH_DAY5_SIGNED, LOCALPUSH_DAY6_SIGNED,
}

/// <summary>Where the store keeps how often each type came today.</summary>
public enum NOTIFICATION_RECORD
{
    LP_RECORD_DAILY, LP_RECORD_HEART_COST, LP_RECORD_OPEN_ELF, LP_RECORD_MANOR_COMPONENT_START, LP_RECORD_DAY1_SIGNED,
    LP_RECORD_DAY2_SIGNED, LP_RECORD_DAY3_SIGNED, LP_RECORD_DAY4_SIGNED, LP_RECORD_DAY5_SIGNED, LP_RECORD_DAY6_SIGNED,
}

/// <summary>
/// Reminders that come while the window is minimised. There are those of the coming days, and one of each other type, which
/// comes so often a day at most as the remote value PushLimitConfig says. The store keeps the numbers of those that wait.
/// </summary>
public static class LocalNotification
{
    private const char SEPARATE = '|';

    private static readonly List<int> lstDailyID = [];
    private static bool hasAuthed;

    private static long Now => Game.now(true);

    /// <summary>What PushLimitConfig says about a type.</summary>
    private class PushLimit
    {
        public int limit = int.MaxValue;
        public string title = "", content = "";

        /// <summary>With a place for the player's name.</summary>
        public string login_content = "";
    }

    /// <summary>Before this nothing is planned. What an earlier run has planned ended with it.</summary>
    public static void init() => hasAuthed = true;

    /// <summary>A desktop asks nobody for leave.</summary>
    public static bool isAuthed() => true;

    // --- One of each type

    /// <summary>Plans the reminder of this type, in place of a waiting one, which was counted already.</summary>
    public static void sendCustomNotification(NOTIFICATION_ID type, int secs)
    {
        var limits = ReadLimits();
        if (!hasAuthed)
            Util.Log("sendCustomNotification return no authed");
        else if (isNotificationExpired((int)type) && isLimited((int)type))
            Util.Log($"sendCustomNotification limited type = {type}");
        else if (!limits.TryGetValue(type.ToString(), out var texts))
            Util.Log($"dict didnt contain key {type}");
        else if (texts.title == "" || texts.content == "" || texts.login_content == "")
            Util.Log($"config lacks of fields NOTIFICATION_ID = {type}");
        else
            Plan(type, secs, texts);
    }

    private static void Plan(NOTIFICATION_ID type, int secs, PushLimit texts)
    {
        Util.Log($"sendCustomNotification type = {type} secs = {secs}");
        var name = FaceBookManager.Instance.userName;
        var content = name == "" ? Translate(texts.content) : Translate(texts.login_content).Replace("{0}", name);
        if (isNotificationExpired((int)type))
            changeRecordCustomNotification((int)type, 1);
        else
            cancelCustomNotification((int)type);
        var id = Reminders.Plan(Translate(texts.title), content, secs);
        Store.Set(type.ToString(), $"{id}{SEPARATE}{Now + secs}");
    }

    public static void cancelCustomNotification(int type) => Reminders.Cancel((int)ReadPair((NOTIFICATION_ID)type).First);

    /// <summary>None of this type waits.</summary>
    public static bool isNotificationExpired(int type) => Now >= ReadPair((NOTIFICATION_ID)type).Second;

    /// <summary>In the language files each reminder of this version stands under its own text. One from the cloud comes as it is.</summary>
    private static string Translate(string text) => LanguageMgr.getInstance().GetText(text, text);

    // --- So many a day

    public static bool isLimited(int type) =>
        ReadLimits().TryGetValue($"{(NOTIFICATION_ID)type}", out var texts) && getTotayRecordTimes(type) >= texts.limit;

    public static int getTotayRecordTimes(int type)
    {
        var (time, times) = ReadPair((NOTIFICATION_RECORD)type);
        return time > 0 && Util.isSameDay(time, Now) ? (int)times : 0;
    }

    public static void changeRecordCustomNotification(int type, int times) =>
        Store.Set($"{(NOTIFICATION_RECORD)type}", $"{Now}{SEPARATE}{Math.Max(getTotayRecordTimes(type) + times, 0)}");

    /// <summary>A value that can't be read must not break the move that costs a heart: then the limits of this version hold.</summary>
    private static Dictionary<string, PushLimit> ReadLimits()
    {
        Dictionary<string, PushLimit> limits = [];
        Game.parseRemote(REMOTE_CONFIG_KEY.PushLimitConfig, defaultPushLimitConfig, text => limits =
            JsonNode.Parse(text)!.AsObject().ToDictionary(unit => unit.Key, unit => Json.Read<PushLimit>(unit.Value!.ToJsonString())));
        return limits;
    }

    /// <summary>The two numbers of a stored record, 0 when there is none.</summary>
    private static (long First, long Second) ReadPair(Enum key) =>
        Store.Get(key.ToString()).Split(SEPARATE) is [var one, var other] && long.TryParse(one, out var first) && long.TryParse(other, out var second)
            ? (first, second)
            : default;

    // --- Those of the coming days

    public static void sendDailyNotification(string title, string subTitle, string content, int secs)
    {
        if (!hasAuthed)
        {
            Util.Log("sendDailyNotification no authed");
            return;
        }
        lstDailyID.Add(Reminders.Plan(Translate(title), Translate(content), secs));
        Store.Set(nameof(NOTIFICATION_ID.LOCALPUSH_DAILY), string.Join(SEPARATE, lstDailyID));
    }

    public static void cancelDailyNotification()
    {
        foreach (var id in Util.parseInts(Store.Get(nameof(NOTIFICATION_ID.LOCALPUSH_DAILY)), SEPARATE))
            Reminders.Cancel(id);
    }
}
