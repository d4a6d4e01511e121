/*
 * Checks how play time is counted and reported to analytics, and how it becomes a conversion
 * value. The constructor starts the recorder, sets the clock to ten minutes before midnight UTC
 * and starts the services. The tests then run frames, minimise, restore and move the clock, and
 * compare what was recorded or stored.
 */
namespace LanternTiles.Tests;

public class PlayTimeTests : GameTest
{
    private readonly RecordedEvents events;

    public PlayTimeTests()
    {
        events = RecordedEvents.Start();
        Host.FrameTime = 1;
        Host.UtcNow = new(2026, 6, 1, 23, 50, 0, DateTimeKind.Utc);
        Store.Set(LWConsent.TOS_Agreed, 1);
        LoftwingPerformance.initInstallTime();
        GameStart.makeServices();
        Host.Run(2);
        // Drops what the start-up sent, so that a test sees its own events alone.
        events.Clear();
    }

    private string[] Sessions => [.. events[EventService.Analytics].Where(line => line.StartsWith("session")).Select(line => line.Split(", v3")[0])];

    [Fact]
    public void A_session_counts_only_what_the_player_saw_and_each_day_anew()
    {
        Host.Run(99); // after the first frame, from which on it counts
        Host.Minimise();
        Host.Restore();
        Host.Run(50);
        Host.Minimise();
        // This hour passes midnight while minimised: v1 goes on from 150 to 170, but v2 begins
        // again and reaches 20.
        Host.UtcNow = Host.UtcNow.AddHours(1);
        Host.Restore();
        Host.Run(20);
        Host.Minimise();
        Assert.Equal(["session v1=100, v2=100", "session v1=150, v2=150", "session v1=170, v2=20"], Sessions);
    }

    /// <summary>
    /// The value follows the minutes up to 11, then lags: 67 minutes give 30, and 1400 and 1439
    /// both give 62.
    /// </summary>
    [Theory]
    [InlineData(59, 0)]
    [InlineData(60, 1)]
    [InlineData(10 * 60, 10)]
    [InlineData(11 * 60, 11)]
    [InlineData(13 * 60, 12)]
    [InlineData(14 * 60, 13)]
    [InlineData(67 * 60, 30)]
    [InlineData(1400 * 60, 62)]
    [InlineData(1439 * 60, 62)]
    public void Play_time_counts_ever_more_slowly(float seconds, int value) => Assert.Equal(value, Skan.GetPlayConversionValue(seconds));

    [Fact]
    public void Each_step_of_the_first_day_is_told_once_also_after_a_pause()
    {
        // With 150 seconds stored, the two runs end at 170 and 185, and the pause lies between
        // them.
        Store.Set("24SessionTime", "150");
        Skan.Begin();
        Host.Run(20);
        Host.Minimise();
        Host.Restore();
        Host.Run(15);
        Assert.Equal(["AEO_SKAN_1 v1=1", "AEO_SKAN_2 v1=1", "AEO_SKAN_3 v1=1"], events[EventService.Analytics].Where(line => line.StartsWith("AEO")));
        Host.UtcNow = Host.UtcNow.AddDays(1);
        Host.Run(300);
        Assert.Equal("4", Store.Get("ConversionValue"));
    }
}
