/*
 * Drives a cascade directly with Follow, TryTakeNext and Cancel, to show that one jar may open and
 * then leave, that a repeated leave is dropped, and that a cancelled one can be queued anew.
 */
using static LanternTiles.EOnceResultType;

namespace LanternTiles.Tests;

public class CascadeTests
{
    [Fact]
    public void A_jar_that_opens_can_leave_in_the_same_cascade_but_only_once()
    {
        var cascade = new DisposeMjResultNew(new OnceResult(RealBodyDispose, [], null));
        List<SpriteHomeUnit2D> jar = [new()];
        cascade.Follow(cascade.Result, BottleOpen, jar, 0, 0.3f, (_, _) => { });
        Assert.True(cascade.TryTakeNext(out var opening));
        cascade.Follow(opening, RealBodyDispose, jar, 0.5f, 0.5f, (_, _) => { });
        cascade.Follow(opening, RealBodyDispose, jar, 0.5f, 0.5f, (_, _) => { });
        // The two equal calls made one child. Its 1.3 is 0 + 0.3 for the opening plus 0.5 + 0.5
        // for leaving.
        Assert.Equal(1.3f, Assert.Single(opening.Children).totalDelay, 0.001f);

        // There was no room for it yet: a later step tries again.
        Assert.True(cascade.TryTakeNext(out var leaving));
        cascade.Cancel(leaving);
        cascade.Follow(cascade.Result, RealBodyDispose, jar, 0, 0.5f, (_, _) => { });
        Assert.True(cascade.TryTakeNext(out _));
        Assert.False(cascade.TryTakeNext(out _));
    }
}
