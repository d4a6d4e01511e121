/*
 * Checks that ice, armour and locks belong to the tile at their own cell, both after a tile has
 * moved and after the board is laid out anew. The board looks them up by cell while their nodes
 * hang below tiles, so both have to follow.
 */
namespace LanternTiles.Tests;

public class AttachmentTests : PlayTest
{
    [Fact]
    public void Seals_ride_the_tiles_at_their_places()
    {
        Open($"2 0 2 11, 4 0 2 11, 6 0 2 21, 8 0 2 21, 2 0 2 {Boards.IcingHalf}, 4 0 2 {Boards.ArmourOpen}, 20 0 2 {Boards.Lock1}");
        var (first, second) = (Board.mjList[0], Board.mjList[1]);
        var (ice, armour) = (Board.mjIcings[new(2, 0, 2)], Board.mjArmours[new(4, 0, 2)]);
        Assert.Equal((first.Node, second.Node), (ice.Node.Parent, armour.Node.Parent));
        // The lock is given at x 20, where no tile stands, so the board ends up with none.
        Assert.Empty(Board.mjLocks);

        // A tile takes its ice along.
        first.updateView(new Int3(2, 0, 6), isUpdateSpace: true);
        Board.OnMJMoved(new GameScene2D.MoveParam());
        Assert.Equal(ice, Assert.Single(Board.mjIcings).Value);
        Assert.Equal(new Int3(2, 0, 6), Board.mjIcings.Keys.Single());

        // Laid out anew: another tile stands at the place of the ice, none at that of the armour.
        Board.mjList[3].updateView(new Int3(2, 0, 6), isUpdateSpace: true);
        first.updateView(new Int3(8, 0, 2), isUpdateSpace: true);
        second.updateView(new Int3(10, 0, 2), isUpdateSpace: true);
        Board.updateRealBody(false);
        Board.updateAttachs();
        Assert.Equal(Board.mjList[3].Node, ice.Node.Parent);
        Assert.False(armour.Node.IsActive);
        Assert.Empty(Host.Errors);
    }
}
