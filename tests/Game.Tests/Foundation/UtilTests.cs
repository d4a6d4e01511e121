/*
 * Checks the conversion between local time and Unix time across a change of the clocks, and the
 * comparison of versions. The base class supplies a host whose zone and clock a test can set, so
 * the result doesn't depend on the machine. Time stamps must use the offset of their own date, not
 * today's.
 */
namespace LanternTiles.Tests;

public class UtilTests : GameTest
{
    /// <summary>One hour ahead of UTC, two from April to October.</summary>
    private static readonly TimeZoneInfo zone = TimeZoneInfo.CreateCustomTimeZone("+1", TimeSpan.FromHours(1), "", "", "",
        [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 2, 0, 0), 4, 1),
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 1))]);

    [Fact]
    public void A_day_keeps_its_date_when_the_clocks_have_changed()
    {
        Host.Zone = zone;
        Host.UtcNow = new DateTime(2026, 4, 1, 10, 0, 0, DateTimeKind.Utc); // noon of the first summer day
        var lateYesterday = new DateTime(2026, 3, 31, 23, 30, 0);
        var stamp = Util.getTimeStamp(lateYesterday);
        // 23:30 in March is 22:30 UTC. With the offset of April it would be 21:30, and reading the
        // right stamp with that offset would give 0:30 of the next day.
        Assert.Equal(new DateTimeOffset(lateYesterday, TimeSpan.FromHours(1)).ToUnixTimeSeconds(), stamp);
        Assert.Equal(lateYesterday, Util.unixTimeToDateTime(stamp));
        Assert.False(Util.isSameDay(stamp, Util.getTimeStamp(true)));
        Assert.Equal(12, Time.LocalNow.Hour);
    }

    /// <summary>
    /// Missing parts count as zero, so 1.3 equals 1.3.0, and 10 is more than 9 although it sorts
    /// before it as text.
    /// </summary>
    [Theory]
    [InlineData("1.3", "1.3.0", true)]
    [InlineData("1.3.0.0", "1.3", true)]
    [InlineData("2", "1.9", true)]
    [InlineData("1.10.0", "1.9.9", true)]
    [InlineData("1.3", "1.3.1", false)]
    [InlineData("", "1.0", false)]
    public void Versions_are_compared_by_their_numbers(string version, string other, bool isAsNew) =>
        Assert.Equal(isAsNew, Util.CompareVersion(version, other));
}
