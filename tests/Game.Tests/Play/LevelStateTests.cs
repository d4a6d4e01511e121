/*
 * Checks when the clocks of a level stand still. LevelState calls the given action, which copies
 * AreClocksStopped into isStopped, so the tests see only what it reports.
 */
namespace LanternTiles.Tests;

public class LevelStateTests
{
    private readonly LevelState state;
    private bool isStopped;

    public LevelStateTests()
    {
        state = new(() => isStopped = state!.AreClocksStopped);
        state.Start();
    }

    [Fact]
    public void Clocks_stand_until_everybody_lets_them_run()
    {
        state.StopClocks("hammer");
        state.StopClocks("torch");
        state.RunClocks("hammer");
        // A repeated release must not count for the torch: a plain counter would be at 2 - 2 = 0
        // here and let the clocks run.
        state.RunClocks("hammer");
        Assert.True(isStopped);

        state.RunClocks("torch");
        Assert.False(isStopped);
    }

    [Fact]
    public void A_lost_level_has_no_clocks_until_it_goes_on()
    {
        state.StopClocks("hammer");
        state.Decide(isWin: false);
        state.RunClocks("hammer");
        Assert.True(isStopped);

        state.Resume();
        Assert.False(isStopped);
        state.Leave();
        Assert.True(isStopped);
    }

    [Fact]
    public void What_stopped_the_clocks_of_one_map_doesnt_stop_those_of_the_next()
    {
        state.StopClocks("hammer");
        state.Decide(isWin: true);
        // The hammer never lets go here; the next start must drop its hold.
        state.Reenter();
        Assert.True(isStopped); // while it enters

        state.Start();
        Assert.False(isStopped);
    }
}
