/*
 * A clock that stands still until Advance moves SinceStart and the date on by the same seconds;
 * setting UtcNow leaves SinceStart alone.
 */
namespace LanternTiles.Engine;

/// <summary>Time that passes only with the frames.</summary>
internal sealed class HeadlessClock : IClock
{
    public double SinceStart { get; private set; }
    public DateTime UtcNow { get; set; } = new(2026, 6, 1, 10, 0, 0, DateTimeKind.Utc);
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public void Advance(float seconds)
    {
        SinceStart += seconds;
        UtcNow = UtcNow.AddSeconds(seconds);
    }
}
