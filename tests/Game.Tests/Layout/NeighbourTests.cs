/*
 * Checks an index of which units on a layered board touch one another: the links in six
 * directions, overlap and distance. The tests build it from a list of tiles or change it tile by
 * tile, and hold both ways to the same result. Index turns the tiles into the ordered dictionary,
 * keyed by position, from which it is built. In these tests a Plain tile covers two by two cells
 * from its position on, x runs right, z runs up and y is the layer.
 */
using static LanternTiles.Tests.Boards;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles.Tests;

public class NeighbourTests
{
    /// <summary>
    /// Positions have to differ, as a second tile at the same key makes the dictionary throw.
    /// </summary>
    private static DepSetInfo Index(params Tile[] tiles) =>
        new(new OrderedDictionary<Int3, Tile>(tiles.Select(tile => KeyValuePair.Create(tile.pos, tile))));

    [Theory]
    [InlineData(Plain, 2, 0, 0, DIR.RIGHT)]
    [InlineData(Plain, -2, 0, 1, DIR.LEFT)]
    [InlineData(Plain, 3, 0, 0, null)]
    [InlineData(Plain, 1, 0, 2, DIR.UP)]
    [InlineData(Plain, 0, 0, -2, DIR.DOWN)]
    [InlineData(Plain, 2, 0, 2, null)] // corners only
    [InlineData(Plain, 1, 0, 1, null)] // overlap on one layer
    [InlineData(Plain, 1, 1, 1, DIR.TOP)]
    [InlineData(Plain, 1, -1, -1, DIR.BOTTOM)]
    [InlineData(Plain, 2, 1, 0, null)] // edges only
    [InlineData(Plain, 0, 2, 0, null)] // two layers up
    [InlineData(ElementBig, 3, 0, 2, DIR.RIGHT)]
    [InlineData(ElementBig, 3, 0, 3, null)]
    [InlineData(JarBig, -4, 0, 1, DIR.LEFT)]
    [InlineData(JarBig, 3, 1, 2, DIR.TOP)]
    public void Touching_units_are_linked_both_ways(int id, int x, int layer, int z, DIR? expected)
    {
        // Standing at (10, 3, 10) keeps the rows with negative offsets above zero: -4 gives x = 6.
        Tile source = new(10, 3, 10, Plain), target = new(10 + x, 3 + layer, 10 + z, id);
        var swept = Index(source, target);
        var added = Index(source);
        added.Add(null, target);

        foreach (var index in new[] { swept, added })
        {
            foreach (var dir in Enum.GetValues<DIR>())
            {
                Assert.Equal(dir == expected, index[source.pos].GetDeps(dir).Contains(target.pos));
                // The same link is read from the other side: a target to the RIGHT must name the
                // source in the reverse direction.
                Assert.Equal(dir == expected,
                    index[target.pos].GetDeps(MahjongLayoutTools.GetReverseDir(dir)).Contains(source.pos));
            }
        }
    }

    [Fact]
    public void An_index_that_followed_changes_equals_a_new_one()
    {
        var random = new Random(5);
        int[] ids = [Plain, ElementBig, JarBig];
        var tiles = new OrderedDictionary<Int3, Tile>();
        while (tiles.Count < 120)
        {
            var pos = new Int3(random.Next(20), random.Next(4), random.Next(20));
            tiles.TryAdd(pos, new Tile(pos, ids[random.Next(3)]));
        }

        var followed = new DepSetInfo(tiles);
        // ToList takes a copy first, because the loop changes the dictionary it picks from. Of 120
        // tiles 40 go, and of these the Plain ones come back.
        foreach (var tile in tiles.Values.Where((_, i) => i % 3 == 0).ToList())
        {
            tiles.Remove(tile.pos);
            Assert.True(followed.Remove(tile.pos));
            if (tile.value == Plain)
            {
                tiles.Add(tile.pos, tile);
                followed.Add(null, tile);
            }
        }

        var fresh = new DepSetInfo(tiles);
        Assert.Equal(fresh.Count, followed.Count);
        foreach (var pos in tiles.Keys)
        {
            // Sets are compared because the order in which neighbours were linked may differ
            // between the two.
            foreach (var dir in Enum.GetValues<DIR>())
                Assert.Equal(fresh[pos].GetDeps(dir).ToHashSet(), followed[pos].GetDeps(dir).ToHashSet());
        }
    }

    [Fact]
    public void Changes_tell_whose_neighbours_changed()
    {
        Tile left = new(0, 0, 0, Plain), middle = new(2, 0, 0, Plain), right = new(4, 0, 0, Plain);
        var index = Index(left, middle, right);
        List<Int3> effects = [];

        index.RemoveAll(effects, left.pos, right.pos, new Int3(9, 9, 9));
        // The middle tile is told twice, once for each neighbour it lost; the empty position (9,
        // 9, 9) adds nothing.
        Assert.Equal([middle.pos, middle.pos], effects);

        effects.Clear();
        index.AddRange(effects, left, left);
        // The second left is already there and reports nothing.
        Assert.Equal([left.pos, middle.pos], effects);
    }

    /// <summary>
    /// The gap is the sum of the gaps along x and z: from (-1, 0, 4) it is 2 cells along x and 2
    /// along z, so 4. On another layer it is int.MaxValue.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, false, 1)]
    [InlineData(2, 0, 1, true, 0)]
    [InlineData(1, 0, 4, false, 2)]
    [InlineData(-1, 0, 4, false, 4)]
    [InlineData(3, 1, 0, false, int.MaxValue)]
    public void A_unit_to_place_keeps_its_distance(int x, int layer, int z, bool conflict, int gap)
    {
        Tile standing = new(3, 0, 0, Plain), moving = new(x, layer, z, Plain);
        var index = Index(standing);

        Assert.Equal(conflict, index.IsTileConflict(moving));
        Assert.Equal(gap, index.CalcTileMinDis(moving));
        // With its position left out, the standing tile counts neither as a conflict nor for the
        // distance.
        Assert.False(index.IsTileConflict(moving, standing.pos));
        Assert.Equal(int.MaxValue, index.CalcTileMinDis(moving, standing.pos));
    }

    [Fact]
    public void Asking_for_another_unit_at_a_position_changes_nothing()
    {
        Tile tile = new(4, 0, 0, Plain);
        var index = Index(tile);

        // Both questions bring a larger unit at a position the index knows. Had its size been
        // kept, a JarBig at x = 4 would reach to x = 8, and the tile at 6 would not touch its
        // right side.
        index.IsTileConflict(tile with { value = JarBig });
        index.CalcTileMinDis(tile with { value = JarBig });
        index.Add(null, new Tile(6, 0, 0, Plain));

        Assert.Equal([new Int3(6, 0, 0)], index[tile.pos].GetDeps(DIR.RIGHT));
    }
}
