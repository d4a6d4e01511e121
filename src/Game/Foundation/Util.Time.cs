using System.Globalization;
using static LanternTiles.Language.LanguageID;

namespace LanternTiles;

// Time stamps are whole seconds since 1970-01-01 UTC. Days are those of the player's time zone.
public static partial class Util
{
    public const int SECONDS_PER_MIN = 60, SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 86400;

    public static string getDateToDay(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public static DateTime unixTimeToDateTime(long secs) => ToLocal(timestampToDateUTC(secs));

    public static DateTime timestampToDateUTC(long secs) => DateTime.UnixEpoch.AddSeconds(secs);

    /// <summary>The time stamp of a local date.</summary>
    public static long getTimeStamp(DateTime date) =>
        (long)(date - DateTime.UnixEpoch - Time.Clock.Zone.GetUtcOffset(DateTime.SpecifyKind(date, DateTimeKind.Unspecified))).TotalSeconds;

    /// <summary>The time stamp of now, in seconds or in milliseconds.</summary>
    public static long getTimeStamp(bool isSeconds)
    {
        var now = Time.UtcNow - DateTime.UnixEpoch;
        return (long)Math.Round(isSeconds ? now.TotalSeconds : now.TotalMilliseconds);
    }

    /// <summary>Ten digits are seconds, any other length milliseconds.</summary>
    public static DateTime timestampToDate(string text)
    {
        var number = double.Parse(text, CultureInfo.InvariantCulture);
        return ToLocal(DateTime.UnixEpoch.AddSeconds(text.Length == 10 ? number : number / 1000));
    }

    public static bool isSameDay(long ts1, long ts2) =>
        timestampToDate(ts1.ToString()).Date == timestampToDate(ts2.ToString()).Date;

    public static bool isSameDayUTC(long ts1, long ts2) =>
        timestampToDateUTC(ts1).Date == timestampToDateUTC(ts2).Date;

    /// <summary>The midnights between two time stamps.</summary>
    public static int getDayDiff(long start, long end) =>
        (timestampToDate(end.ToString()).Date - timestampToDate(start.ToString()).Date).Days;

    /// <summary>Whole days from one date to another, written like 2023-05-01.</summary>
    public static int getDiffDay(string day1, string day2) =>
        (DateTime.Parse(day2, CultureInfo.InvariantCulture) - DateTime.Parse(day1, CultureInfo.InvariantCulture)).Days;

    /// <summary>Minutes and seconds: 62:05.</summary>
    public static string FormatTimer(int secs) => $"{secs / SECONDS_PER_MIN:D2}:{secs % SECONDS_PER_MIN:D2}";

    /// <summary>The largest unit alone from an hour up: 2 days, 1 hour, 59:59.</summary>
    public static string FormatShortTimer(int secs) => secs switch
    {
        >= SECONDS_PER_DAY => Count(secs / SECONDS_PER_DAY, TextOf(time_day), TextOf(time_days)),
        >= SECONDS_PER_HOUR => Count(secs / SECONDS_PER_HOUR, TextOf(time_hour), TextOf(time_hours)),
        _ => FormatTimer(secs),
    };

    /// <summary>The largest unit alone: 1day, 3hrs, 45min, 30sec.</summary>
    public static string FormatInfiniteProp(int secs) => secs switch
    {
        >= SECONDS_PER_DAY => Count(secs / SECONDS_PER_DAY, "day", "days"),
        >= SECONDS_PER_HOUR => Count(secs / SECONDS_PER_HOUR, "hr", "hrs"),
        >= SECONDS_PER_MIN => $"{secs / SECONDS_PER_MIN}min",
        _ => $"{secs}sec",
    };

    /// <summary>Day and time, for the player to read: Jun 1, 10:05.</summary>
    /// <param name="date">As the profile stores it; anything else gives an empty text.</param>
    public static string writeDate(string date) =>
        DateTime.TryParseExact(date, "s", CultureInfo.InvariantCulture, default, out var time)
            ? time.ToString(TextOf(time_date), CultureInfo.InvariantCulture)
            : "";

    private static DateTime ToLocal(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(utc, Time.Clock.Zone);

    private static string Count(int count, string one, string many) => count + (count == 1 ? one : many);
    private static string TextOf(Language.LanguageID key) => LanguageMgr.getInstance().GetText(key);
}
