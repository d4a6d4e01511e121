/*
 * Checks in which order BackeyManager asks its handlers when back is pressed, and when it stops.
 * Register notes each handler's name in asked as it is called, so the list shows the path of one
 * handle call.
 */
namespace LanternTiles.Tests;

public class BackeyTests
{
    private readonly BackeyManager keys = new();
    private readonly List<string> asked = [];

    /// <summary>
    /// True from cb takes the press, false passes it on.
    /// </summary>
    private void Register(string name, int priority, Func<bool> cb) =>
        keys.registBackeyHandlerEvent(name, () => { asked.Add(name); return cb(); }, priority);

    [Fact]
    public void Asks_the_highest_priority_and_the_latest_first_until_one_takes_the_press()
    {
        Register("board", BackeyPriority.MAIN_VIEW, () => true);
        Register("over", BackeyPriority.SECOND_SUB_VIEW, () => false);
        Register("first", BackeyPriority.SUB_VIEW, () => true);
        Register("second", BackeyPriority.SUB_VIEW, () => false);

        // The late, higher over passes, then second comes before the older first, which takes the
        // press; board is never reached.
        keys.handle();

        Assert.Equal(["over", "second", "first"], asked);
    }

    [Fact]
    public void A_view_closed_during_the_press_is_not_asked()
    {
        Register("board", BackeyPriority.MAIN_VIEW, () => true);
        Register("below", BackeyPriority.SUB_VIEW, () => true);
        Register("below", BackeyPriority.SUB_VIEW, () => true);
        // Both handlers named below must go, though handle is already under way.
        Register("top", BackeyPriority.SUB_VIEW, () => { keys.unRegistBackeyHandlerEvent("below"); return false; });

        keys.handle();

        Assert.Equal(["top", "board"], asked);
    }
}
