/*
 * Plays small boards with a goblin on them and checks where it goes when its tile is taken,
 * shuffled or moved. A board is text of "x y z id" entries, y being the layer, and Tile(n) counts
 * the tiles in that order from 0. The tests open such a board, act on it by taps or calls, let
 * Host run the frames, and then look at the goblin's place, its nodes or the settlement.
 */
namespace LanternTiles.Tests;

public class GoblinTests : PlayTest
{
    private const int Small = 2561, Middle = 2562, Big = 2563;
    /// <summary>
    /// Taking the two 11s removes the tile under the goblin. The 13s stay on the board, so a win
    /// can only come from the catch.
    /// </summary>
    private const string Pair = "2 1 2 11, 14 0 2 11, 14 0 8 13, 18 0 8 13";

    /// <summary>The goblin sits on the first tile.</summary>
    [Theory]
    [InlineData(Small, "4 1 2 12", null)]
    [InlineData(Middle, "4 1 2 12", 1)]
    [InlineData(Middle, "4 0 2 12", null)] // not down
    [InlineData(Middle, "6 1 2 12", null)] // too far
    [InlineData(Big, "3 0 2 12", 0)]
    [InlineData(Big, "4 1 2 12, 2 0 2 12", 1)] // rather aside than down
    [InlineData(Big, "4 0 2 12", null)] // not under him
    public void It_jumps_as_far_as_its_size_allows(int id, string others, int? layer)
    {
        // The first of the others is Tile(4), after the four of Pair. On its own layer a middle
        // goblin gets from x 2 to x 4, but not to x 6.
        Open($"{Pair}, {others}, 2 1 2 {id}", mode: (int)MissionMode.Goblin);
        var goblin = Assert.Single(Board.mjGoblinList);
        TapTiles(0, 1);
        Host.Run(3);
        Assert.Equal(layer, Board.mjGoblinList.SingleOrDefault()?.Pos.y);
        Assert.Equal(layer is null ? 1 : 0, Board.takenUnits.Settlement.catchGoblinsNum);
        Assert.Equal(layer is null, Board.isGameWin);
        if (layer is not null)
            Assert.Equal(Tile(4).Node, goblin.Node.Parent);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void It_stays_at_its_place_when_the_tiles_are_shuffled_and_moves_with_its_tile()
    {
        Open($"2 0 2 11, 6 0 2 12, 10 0 2 11, 14 0 2 12, 2 0 2 {Middle}");
        var goblin = Assert.Single(Board.mjGoblinList);
        Board.handleShuffle(false, null);
        Host.Run(3);
        // The goblin keeps its place, not its tile, so its carrier is looked up by position.
        Assert.Equal(Board.mjList.Single(mj => mj.Pos == new Int3(2, 0, 2)), goblin.goAttached);
        Assert.Null(goblin.goPrevAttached); // no streak will lead to him

        var move = new GameScene2D.MoveParam();
        move.Units.Add(new(goblin.goAttached!, goblin.Pos, new Int3(2, 0, 8)));
        Board.handleMoveMJ(move);
        Host.Run(1.5f);
        Assert.Equal(new Int3(2, 0, 8), goblin.Pos);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_caught_goblin_is_seen_until_he_bursts()
    {
        Open($"2 0 2 11, 8 0 2 11, 14 0 2 13, 18 0 2 13, 2 0 2 {Small}", mode: (int)MissionMode.Goblin);
        var goblin = Board.mjGoblinList.Single();
        TapTiles(0, 1);
        Host.WaitFor(() => !Tile(0).Node.IsActive);
        Assert.True(goblin.Node.IsActiveInTree && goblin.goCover.IsActive);
        Host.WaitFor(() => goblin.free);
        Assert.False(goblin.goCover.IsActive);
    }

    [Fact]
    public void A_streak_of_light_leads_from_the_old_tile_to_the_new_one()
    {
        Open($"2 1 2 11, 14 0 2 11, 14 0 8 13, 18 0 8 13, 4 1 2 12, 2 1 2 {Middle}", mode: (int)MissionMode.Goblin);
        // Read before the taps, while the tile still lies at its place.
        var start = Tile(0).Node.WorldPosition;
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("streak") is not null);
        Assert.Equal(start, Scenes.Root.FindBelow("streak")!.WorldPosition);
    }
}
