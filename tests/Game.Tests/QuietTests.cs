/*
 * Checks that an idle scene costs nothing per frame, with 300 nodes that each have an image, empty
 * updates and a timer far from due.
 */
namespace LanternTiles.Tests;

public class QuietTests : GameTest
{
    private sealed class Idle : Behaviour, IUpdate, ILateUpdate
    {
        public void Update() { }
        public void LateUpdate() { }
    }

    [Fact]
    public void A_frame_in_which_nothing_happens_draws_nothing_and_takes_no_memory()
    {
        for (var i = 0; i < 300; i++)
        {
            var node = new Node("", Scenes.Root);
            node.Add<Image>();
            node.Add<Idle>().After(1000, () => { });
        }
        // Lets first-time work, such as drawing the new nodes, happen before measuring.
        Host.Run(1);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Run(1);
        // Even one small object per node in a single frame would exceed this.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
        Assert.False(Host.HasChanged);
    }
}
