/*
 * Tests the rules by which a layout is played without a scene: which move is chosen, which
 * removals are accepted, when the goals count as met and how a whole board is cleared. Boards are
 * built with At and Of, and FirstMove refreshes the free tiles before it asks for a move. The win
 * tests ask CheckWin about a layout before and after changes, and the last test lets the
 * simulation run until the board is empty.
 */
using static LanternTiles.Tests.Boards;

namespace LanternTiles.Tests;

public class PlayOutTests
{
    private static readonly Tile[] Pair = [At(0, 0, 0, 12), At(4, 0, 0, 12)];

    /// <summary>
    /// Null means that there is no move, as with two unlike tiles.
    /// </summary>
    private static List<Tile>? FirstMove(MahjongLayout layout)
    {
        layout.updateFreeTiles();
        return layout.GetCanDisposeTiles();
    }

    [Fact]
    public void Single_units_go_before_pairs_and_those_without_a_step_first()
    {
        Tile rock = At(8, 0, 0, Rock), hammer = At(12, 0, 0, Boards.Hammer);
        // The rock stands last in the list and still goes first, so the order is by kind and not
        // by place in the list.
        Assert.Equal([rock], FirstMove(Of([.. Pair, hammer, rock])));
        Assert.Equal([hammer], FirstMove(Of([.. Pair, hammer])));
        Assert.Null(FirstMove(Of(At(0, 0, 0, 11), At(4, 0, 0, 12))));
    }

    [Fact]
    public void Tiles_in_armour_go_while_it_is_open()
    {
        var armoured = At(8, 0, 0, 13);
        for (var i = 0; i < 20; i++)
        {
            // The armour shares the position of the tile it encloses. The choice is repeated on
            // new layouts, so that one which varied would show.
            var move = FirstMove(Of([.. Pair, armoured, At(12, 0, 0, 13), At(8, 0, 0, ArmourOpen)]));
            Assert.Equal(armoured, move![0]);
        }
    }

    [Fact]
    public void Only_free_tiles_that_match_are_removed_and_rocks_cost_no_step()
    {
        Tile covered = At(8, 0, 0, 12), lid = At(8, 1, 0, 13), rock = At(12, 0, 0, Rock);
        var layout = Of([.. Pair, covered, lid, rock]);

        // Refused in turn: a matching tile that lies under the lid, a free tile with another face
        // (12 and 13), and a tile without a partner.
        Assert.False(layout.MakeFreeTiles([Pair[0], covered]));
        Assert.False(layout.MakeFreeTiles([Pair[0], lid]));
        Assert.False(layout.MakeFreeTiles([Pair[0]]));
        Assert.True(layout.MakeFreeTiles([rock]));
        Assert.Equal(0, layout.ProgressStep);
        Assert.True(layout.MakeFreeTiles(Pair));
        Assert.Equal(1, layout.ProgressStep);
        // The pair has gone by now, so asking again fails and takes nothing else.
        Assert.False(layout.MakeFreeTiles(Pair));
        Assert.Equal([covered, lid], layout.Tiles.Values);
    }

    /// <summary>
    /// A plain tile, a collection unit and a goblin are still there, which fails the Normal,
    /// Collect and Goblin goals. With two modes both goals must hold; with none there is nothing to
    /// meet.
    /// </summary>
    [Theory]
    [InlineData(new[] { MissionMode.Normal }, false)]
    [InlineData(new[] { MissionMode.Goblin }, false)]
    [InlineData(new[] { MissionMode.Rune }, true)]
    [InlineData(new[] { MissionMode.Sprite }, true)]
    [InlineData(new[] { MissionMode.Element }, true)]
    [InlineData(new[] { MissionMode.Rune, MissionMode.Collect }, false)]
    [InlineData(new MissionMode[0], true)]
    public void A_level_is_won_when_all_its_goals_are_met(MissionMode[] modes, bool isWon)
    {
        var data = new EditorData
        {
            modes = [.. modes.Select(mode => (int)mode)],
            units = [new EditorMJUnit(new Int3(0, 0, 0), (int)GameConfig.GOBLIN.GoblinSmall)],
        };
        var layout = Of(data, At(0, 0, 0), At(2, 0, 0, (int)GameConfig.COLLECTION.CollectionSmall));
        Assert.Equal(isWon, MahjongLayout.CheckWin(layout, [At(0, 0, 4, (int)GameConfig.SPRITE.SpriteSmall)]));
    }

    [Theory]
    [InlineData(GameConfig.GOBLIN.GoblinSmall, true)]
    [InlineData(GameConfig.GOBLIN.GoblinMid, false)] // jumps to the next tile
    public void A_level_of_goblins_is_won_when_they_have_nowhere_to_go(GameConfig.GOBLIN goblin, bool isWon)
    {
        var data = new EditorData { modes = [(int)MissionMode.Goblin], units = [new EditorMJUnit(Pair[0].pos, (int)goblin)] };
        var layout = Of(data, [.. Pair, At(0, 0, 2, 13), At(8, 0, 0, 14)]);
        var start = layout.GetCurrentShuffleResult();
        Assert.False(MahjongLayout.CheckWin(layout, []));
        // This pair includes the tile at the goblin's position. The small goblin is then done
        // with, while the other moves on and keeps the level open.
        Assert.True(layout.MakeFreeTiles(Pair));
        Assert.Equal(isWon, MahjongLayout.CheckWin(layout, []));
        // Going back to the saved state restores the goblin as well as the tiles, so the level is
        // open again.
        layout.ApplyShuffleResult(start);
        Assert.False(MahjongLayout.CheckWin(layout, []));
    }

    /// <summary>
    /// The positions lie one layer above the sprite at (4, 0, 0). An offset of (1, 1) blocks a
    /// small sprite and (2, 2) a big one; the position straight above the small one, (4, 1, 0),
    /// does not.
    /// </summary>
    [Theory]
    [InlineData(GameConfig.SPRITE.SpriteSmall, 5, 1, true)]
    [InlineData(GameConfig.SPRITE.SpriteSmall, 6, 1, false)]
    [InlineData(GameConfig.SPRITE.SpriteSmall, 4, 0, false)]
    [InlineData(GameConfig.SPRITE.SpriteBig, 6, 2, true)]
    [InlineData(GameConfig.SPRITE.SpriteBig, 6, 1, false)]
    public void What_stands_in_the_way_of_a_sprite(GameConfig.SPRITE sprite, int x, int z, bool isInTheWay) =>
        Assert.Equal(isInTheWay, MahjongLayout.isSpriteDep(At(4, 0, 0, (int)sprite), new Int3(x, 1, z)));

    [Fact]
    public void The_play_out_records_every_removal()
    {
        var data = new EditorData { modes = [(int)MissionMode.Normal] };
        var layout = Of(data, [.. Pair, At(0, 1, 0, 13), At(8, 0, 0, 13), At(12, 0, 0, Rock)]);
        List<List<Tile>> record = [];

        Assert.True(MahjongLayout.simulationDisposeTilesProcess(layout, [], record));
        // The rock goes alone, then the 13s, since one of them lies on the pair of 12s, then that
        // pair.
        Assert.Equal([1, 2, 2], record.Select(move => move.Count));
        Assert.Empty(layout.Tiles);
    }
}
