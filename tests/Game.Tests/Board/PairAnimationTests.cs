/*
 * Plays the animation in which two matched tiles part, meet and vanish, once called directly and
 * once started by taps, and checks places, times and rotation as the host advances the time.
 */
using System.Numerics;

namespace LanternTiles.Tests;

public class PairAnimationTests : PlayTest
{
    [Fact]
    public void A_pair_parts_meets_in_the_middle_and_is_gone()
    {
        Open(FourInARow);
        var (left, right) = (Board.mjList[0], Board.mjList[3]);
        var apart = right.Node.Position.X - left.Node.Position.X;
        var middle = (left.Node.WorldPosition + right.Node.WorldPosition) / 2;
        var (start, parted, ended) = (Time.Now, 0.0, 0.0);

        // The right tile is passed first, yet the left one must still end on the left. The first
        // callback comes when the tiles have parted, the second when they have met.
        Board.pairAnimation.playDispelActionExtNew(
            right, left, 30, 0, () => parted = Time.Now - start, GameScene2D.DisposeAnimType.NORMAL, 0, () => ended = Time.Now - start);
        Assert.Equal(1, Board.pairAnimation.actNum);
        Host.WaitFor(() => parted > 0, 1);
        Assert.True(right.Node.Position.X - left.Node.Position.X > apart + 200);

        Host.WaitFor(() => ended > 0, 1);
        Assert.InRange(parted, 0.1, 0.2);
        Assert.InRange(ended, 0.4, 0.56);
        Assert.True(Vector2.Distance(middle, (left.Node.WorldPosition + right.Node.WorldPosition) / 2) < 0.5f);
        Assert.True(left.Node.Position.X < right.Node.Position.X);
        Assert.Equal("30", Host.Find("points").Get<Text>()!.Value);
        Assert.Equal(0, Board.pairAnimation.actNum);

        // Hiding comes before destruction: the nodes are inactive 0.2 s after the meeting, and the
        // tiles no longer exist 2 s later.
        Host.Run(0.2f);
        Assert.False(left.Node.IsActive || right.Node.IsActive);
        Host.Run(2);
        Assert.False(left.Exists() || right.Exists());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_tile_that_wobbled_flies_like_the_other()
    {
        Open(FourInARow);
        TapTiles(0, 1, 3); // the second is blocked, and shakes with the first
        for (var frame = 0; frame < 20; frame++)
        {
            Host.Run(1 / 60f);
            // The rotations have to mirror each other in each frame, so nothing of the shake may
            // remain in tile 0 once it flies.
            Assert.Equal(-Tile(3).Node.Rotation, Tile(0).Node.Rotation, 0.01f);
        }
    }
}
