/*
 * Checks how often pictures are drawn: the rate FramePace picks for a display, the evenness of its
 * waits in a simulated run, and when CalmView reports calm. The first two work on plain numbers
 * without the engine's loop.
 */
namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class FramePaceTests : EngineTest
{
    /// <summary>
    /// The display's rate is divided by the largest whole number that keeps it at about 60 or more:
    /// 240 / 4 = 60 and 144 / 2 = 72, while 100 stays, as 50 is too few. A rate of 0 gives 60.
    /// </summary>
    [Theory]
    [InlineData(60, 60)]
    [InlineData(59.94, 59.94)]
    [InlineData(0, 60)]
    [InlineData(90, 90)]
    [InlineData(100, 100)]
    [InlineData(119.88, 59.94)]
    [InlineData(144, 72)]
    [InlineData(240, 60)]
    public void Each_display_gets_as_many_even_pictures_as_can_be_seen(double rate, double expected) =>
        Assert.Equal(expected, 1 / FramePace.SecondsPerFrame(rate, 60), 0.002 * expected);

    [Theory]
    [InlineData(60, true, 60)]
    [InlineData(60.003, true, 60)] // no display keeps quite to what it says
    [InlineData(59.997, true, 60)]
    [InlineData(120, true, 60)]
    [InlineData(60, false, 60)] // OpenGL without a graphics card doesn't wait
    public void No_picture_comes_late(double rate, bool waits, int expected)
    {
        // Simulates 20 seconds with a fixed seed. The pace is told the rounded rate, while
        // pictures appear at the real one.
        var (pace, chance, now, late, shown, lastShown) = (new FramePace(), new Random(1), 0d, 0, 0, 0d);
        var told = Math.Round(rate);
        while (now < 20)
        {
            var begun = now;
            now += 0.004 + 0.003 * chance.NextDouble(); // work and drawing
            if (waits)
                now = Math.Ceiling(now * rate) / rate;
            if (now - lastShown > 1.3 / expected)
                late++;
            lastShown = now;
            shown++;
            now = Math.Max(now, pace.Next(begun, told, isDrawn: true)) + 0.0003 * chance.NextDouble(); // it wakes a little late
        }
        Assert.InRange(late, 0, 1);
        Assert.Equal(expected * 20, shown, 6d);
    }

    /// <summary>
    /// Calm comes after more than 4 and at most 6 seconds without input. Input ends it at once, as
    /// does hiding the node.
    /// </summary>
    [Fact]
    public void A_calm_view_needs_half_the_pictures_until_the_player_does_something()
    {
        var map = new Node("map", Scenes.Root);
        map.Add<CalmView>();
        Frames(16);
        Assert.False(CalmView.IsCalm);
        Frames(8);
        Assert.True(CalmView.IsCalm);
        Input.MoveTo(new(3, 3));
        Assert.False(CalmView.IsCalm);
        Frames(24);
        Assert.True(CalmView.IsCalm);
        map.IsActive = false;
        Assert.False(CalmView.IsCalm);
    }
}
