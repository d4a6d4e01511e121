/*
 * Plays boards with a ghost or an armourer, creatures that choose targets after a turn, strike
 * three turns later and are caught when nothing holds them in. A test opens a board text, spends
 * turns by matching pairs and reads the creature's state, its targets and the board's tables.
 * PlayTurns takes numbered pairs from the start of the board, while TakeOthers looks for a pair
 * that leaves the targets alone, since a match on a target breaks the aim.
 */
namespace LanternTiles.Tests;

public class AimingUnitTests : PlayTest
{
    private const int Ghost = 5121, Armourer = 5377;

    /// <summary>Six pairs to spend turns on, and a row in which the creature is held between two tiles.</summary>
    private const string Turns = "2 0 10 21, 2 0 14 21, 6 0 10 22, 6 0 14 22, 10 0 10 23, 10 0 14 23, 14 0 10 24, 14 0 14 24, 18 0 10 25, 18 0 14 25, 22 0 10 26, 22 0 14 26";

    /// <summary>
    /// Pair i is tiles 2i and 2i + 1, so a board must begin with its pairs; with Turns, i runs from
    /// 0 to 5.
    /// </summary>
    private void PlayTurns(int first, int count)
    {
        for (var i = first; i < first + count; i++)
            TapTiles(2 * i, 2 * i + 1);
    }

    [Fact]
    public void A_ghost_swaps_two_faces_three_turns_after_it_has_aimed()
    {
        Open($"{Turns}, 2 0 2 11, 6 0 2 12, 4 0 2 {Ghost}");
        var ghost = Board.mjGhosts.Values.Single();
        PlayTurns(0, 1);
        Assert.Equal((AimingUnit2D.State.Charge, 2), (ghost.state, ghost.targets.Count));
        Assert.All(ghost.targets, pos => Assert.True(Board.isAimed(pos)));
        // ToArray keeps the faces from before the swap, because the layout's tiles change below.
        var faces = ghost.targets.Select(pos => Board.layout.Tiles[pos].value).ToArray();

        TakeOthers(ghost, 3);
        Assert.Equal(faces.Reverse(), ghost.targets.Select(pos => Board.layout.Tiles[pos].value));
        // The units on the board and the tiles of the layout must have changed alike.
        Assert.All(Board.mjList, mj => Assert.Equal(Board.layout.Tiles[mj.Pos].value, mj.id));
        Assert.Empty(Board.aimedTiles);
        Host.Run(1);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_match_on_a_target_breaks_the_aim_for_two_turns()
    {
        Open($"{Turns}, 2 0 2 11, 6 0 2 12, 4 0 2 {Ghost}");
        var ghost = Board.mjGhosts.Values.Single();
        PlayTurns(0, 1);
        var score = Board.score.getScore();
        // The 11 and 12 beside the ghost have no partner, so the target to match is one of the
        // pairs, whose faces start at 21.
        var target = ghost.targets.Select(pos => Board.mjList.Find(mj => mj.Pos == pos)!).First(mj => mj.id is > 20);
        var partner = Board.mjList.Find(mj => mj != target && mj.id == target.id)!;
        Host.Tap(target.Node);
        Host.Tap(partner.Node);
        Assert.Equal(AimingUnit2D.State.Dizzy, ghost.state);
        Assert.True(Board.score.getScore() >= score + 200);
        Assert.Empty(Board.aimedTiles);
        // The match itself left the ghost Dizzy; one further turn keeps it so, and the second lets
        // it aim again.
        TakeOthers(ghost, 1);
        Assert.Equal(AimingUnit2D.State.Dizzy, ghost.state);
        TakeOthers(ghost, 1);
        Assert.Equal(AimingUnit2D.State.Charge, ghost.state);
    }

    [Fact]
    public void A_win_is_stored_with_the_points_of_an_aim_that_the_last_blow_breaks()
    {
        Open($"2 0 10 21, 2 0 14 21, 2 0 2 11, 6 0 2 11, 4 0 2 {Armourer}");
        PlayTurns(0, 1);
        Assert.NotEmpty(Board.aimedTiles);
        // The last two tiles go in one blow, at least one of them aimed at, so the win and the
        // broken aim coincide.
        Board.hammer.handleHammer(1, skipStep: true, skipAnim: true, [Tile(2), Tile(3)]);
        Assert.True(Board.isGameWin);
        // Read before the game runs on: points added after the win was stored would make it differ
        // from the final 80.
        var stored = Game.getInstance().player.getMissionScore(0, 4);
        Host.Run(1);
        Assert.Equal((10 + 20 + 50, stored), (Board.score.getScore(), Board.score.getScore()));
    }

    [Fact]
    public void An_armourer_seals_a_tile_that_is_closed_from_the_next_turn_on()
    {
        Open($"{Turns}, 2 0 2 11, 6 0 2 12, 4 0 2 {Armourer}");
        var armourer = Board.mjArmourers.Values.Single();
        PlayTurns(0, 1);
        var target = Assert.Single(armourer.targets);
        TakeOthers(armourer, 3);
        Assert.Equal([target], Board.mjArmours.Keys);
        // The armour arrives open. The next turn closes it, after which the tile is fixed.
        Assert.True(Board.mjArmours[target].IsOpen);
        TakeOthers(armourer, 1);
        Assert.False(Board.mjArmours[target].IsOpen);
        Assert.True(Board.mjList.Single(mj => mj.Pos == target).isFixed());
        Host.Run(1);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(Ghost)]
    [InlineData(Armourer)]
    public void They_are_caught_when_nothing_holds_them_in(int id)
    {
        // Tiles 12 and 13 are the two 11s. Taking them opens the left side of the creature before
        // it has aimed.
        Open($"{Turns}, 2 0 2 11, 20 0 2 11, 6 0 2 12, 4 0 2 {id}");
        TapTiles(12, 13);
        // The creature counts in one of two fields depending on its kind, so the sum serves both
        // rows.
        Assert.Equal(1, Board.takenUnits.catchGhostNum + Board.takenUnits.catchArmourerNum);
        Assert.Empty(Board.layoutInfo.BigUnits);
        PlayTurns(0, 1);
        Assert.Empty(Board.aimedTiles);
        Host.Run(4);
        Assert.Empty(Host.Errors);
    }

    /// <summary>A tile that takes the place of a target must not be struck.</summary>
    [Fact]
    public void Nobody_is_struck_when_a_target_has_gone()
    {
        Open($"{Turns}, 2 0 2 11, 6 0 2 12, 4 0 2 {Ghost}");
        var ghost = Board.mjGhosts.Values.Single();
        PlayTurns(0, 1);
        // The new face means that the first target is gone, though its position is still filled.
        // The faces are noted after this, so the change itself does not count.
        Board.SetMJID(Board.mjList.Single(mj => mj.Pos == ghost.targets[0]), (int)GameConfig.ITEM_TABLET.WAND, false);
        var faces = Board.mjList.ToDictionary(mj => mj, mj => mj.id);
        TakeOthers(ghost, 3);
        Assert.All(Board.mjList, mj => Assert.Equal(faces[mj], mj.id));
        Assert.Equal((AimingUnit2D.State.Idle, "sleep"), (ghost.state, ghost.goAnim.Playing()?.Movement));
        Assert.Empty(Host.Errors);
    }

    /// <summary>Matches pairs that nobody aims at.</summary>
    private void TakeOthers(AimingUnit2D unit, int count)
    {
        for (; count > 0; count--)
        {
            // Searched anew for each turn, since a match frees some tiles and removes others.
            // First throws when no suitable pair is left.
            var free = Board.mjList.FindAll(mj => !mj.isFixed() && !unit.targets.Contains(mj.Pos));
            var pair = free.SelectMany(a => free.Where(b => a != b && MahjongUnit2D.isCouple(a, b)).Select(b => (a, b))).First();
            Host.Tap(pair.a.Node);
            Host.Tap(pair.b.Node);
        }
    }
}
