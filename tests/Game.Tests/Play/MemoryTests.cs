/*
 * Plays small levels in a row and compares the managed heap before and after, to catch finished
 * levels that something still holds.
 */
namespace LanternTiles.Tests;

public class MemoryTests : PlayTest
{
    [Fact]
    public void Fifty_levels_leave_nothing_behind()
    {
        Host.FrameTime = 0.1f;
        // Ten levels first, so that what is loaded once is not counted as growth.
        Play(levels: 10);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        Play(levels: 50);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 100_000);
    }

    private void Play(int levels)
    {
        for (var i = 0; i < levels; i++)
        {
            Open(FourInARow);
            TapTiles(0, 3);
            TapTiles(1, 2);
            Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        }
    }
}
