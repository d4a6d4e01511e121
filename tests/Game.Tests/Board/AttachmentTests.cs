namespace LanternTiles.Tests;

[Collection("Whole game")]
public class AttachmentTests : GameTest
{
    [Fact]
    public void Seals_ride_the_tiles_at_their_places()
    {
        QuickStart.Run(1);
        QuickStart.Open(new EditorData
        {
            fix = true, modes = [0], star = [10, 20, 30],
            units = [Unit(2, 11), Unit(4, 11), Unit(6, 21), Unit(8, 21), Unit(2, Boards.IcingHalf), Unit(4, Boards.ArmourOpen), Unit(20, Boards.Lock1)],
        });
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true, mjList.Count: 4 });
        var board = Game.getInstance().mahjong.scene2D!;
        var (first, second) = (board.mjList[0], board.mjList[1]);
        var (ice, armour) = (board.mjIcings[new(2, 0, 2)], board.mjArmours[new(4, 0, 2)]);
        Assert.Equal((first.Node, second.Node), (ice.Node.Parent, armour.Node.Parent));
        Assert.Empty(board.mjLocks);

        // A tile takes its ice along.
        first.updateView(new Int3(2, 0, 6), isUpdateSpace: true);
        board.OnMJMoved(new GameScene2D.MoveParam());
        Assert.Equal(ice, Assert.Single(board.mjIcings).Value);
        Assert.Equal(new Int3(2, 0, 6), board.mjIcings.Keys.Single());

        // Laid out anew: another tile stands at the place of the ice, none at that of the armour.
        board.mjList[3].updateView(new Int3(2, 0, 6), isUpdateSpace: true);
        first.updateView(new Int3(8, 0, 2), isUpdateSpace: true);
        second.updateView(new Int3(10, 0, 2), isUpdateSpace: true);
        board.updateRealBody(false);
        board.updateAttachs();
        Assert.Equal(board.mjList[3].Node, ice.Node.Parent);
        Assert.False(armour.Node.IsActive);
        Assert.Empty(Host.Errors);
    }

    private static EditorMJUnit Unit(int x, int id) => new() { x = x, z = 2, v = id };
}
