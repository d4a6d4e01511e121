/*
 * Goes back and forth between a level and the map and compares the managed memory before and after
 * 190 rounds.
 */
namespace LanternTiles.Tests;

public class MapMemoryTests : GameTest
{
    [Fact]
    public void Two_hundred_levels_through_the_map_leave_nothing_behind()
    {
        StartMap();
        Host.FrameTime = 0.1f;
        // Ten rounds first, so that what is loaded once and kept does not count as a leak.
        GoThroughMap(levels: 10);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        GoThroughMap(levels: 190);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 100_000);
    }

    private void GoThroughMap(int levels)
    {
        for (var i = 0; i < levels; i++)
        {
            QuickStart.OpenLevel(2);
            Host.WaitForScene("Game");
            Host.Run(0.5f);
            EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.WIN_SHOW_MAP_SCENE, "{}");
            Host.WaitForScene("Map");
            Host.Run(0.5f);
        }
    }
}
