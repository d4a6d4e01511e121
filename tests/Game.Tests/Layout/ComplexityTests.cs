/*
 * Pins down two measures of how deeply a tile is buried, both read at the tile `Middle`.
 * `CalComplexity` counts the tiles that must go first, while `CalComplexityByWeight` also counts
 * the tile itself and gives special units more weight. Each test builds a small board around
 * `Middle` and compares exact numbers.
 */
using static LanternTiles.Tests.Boards;

namespace LanternTiles.Tests;

public class ComplexityTests
{
    private static readonly Int3 Middle = new(10, 0, 10);

    [Theory]
    [InlineData("", 0)]
    [InlineData("t", 1)]
    [InlineData("tt", 2)]
    [InlineData("lr", 1)]
    [InlineData("llr", 1)]
    [InlineData("llrrt", 3)]
    public void A_tile_waits_for_what_lies_on_it_and_for_its_easier_side(string around, int waitsFor)
    {
        List<Tile> tiles = [new Tile(Middle, Plain)];
        foreach (var side in around)
        {
            // Counts the tiles already on that side, so repeated letters move outwards or upwards.
            // "llr" gives x = 8, 6 and 12, and the side with one tile decides.
            int far = tiles.Count(tile => side == 'l' ? tile.pos.x < 10 : side == 'r' ? tile.pos.x > 10 : tile.pos.y > 0) + 1;
            tiles.Add(side == 't' ? At(10, far, 10) : At(10 + (side == 'l' ? -2 : 2) * far, 0, 10));
        }
        var layout = Of([.. tiles]);

        Assert.Equal(waitsFor, MahjongLayout.CalComplexity(layout.Tiles)[Middle]);
        Assert.Equal(1 + waitsFor, MahjongLayout.CalComplexityByWeight(layout)[Middle]);
    }

    [Fact]
    public void A_tile_also_waits_for_what_the_tiles_on_it_wait_for()
    {
        // The upper tile is held at both sides, its neighbours lie on other tiles.
        var layout = Of(new Tile(Middle, Plain), At(10, 1, 10), At(8, 1, 10), At(12, 1, 10), At(12, 2, 10));
        // One for the tile on top, plus one for its left neighbour. Its right neighbour carries
        // another tile, so that way would cost two.
        Assert.Equal(2, MahjongLayout.CalComplexity(layout.Tiles)[Middle]);
    }

    [Theory]
    [InlineData(Rock, 0, 100)]
    [InlineData(JarSmall, 0, 100)]
    [InlineData(Plain, IcingHalf, 100)]
    [InlineData(Plain, 0, 2)]
    public void Heavy_units_count_a_hundred(int id, int overlay, int complexity)
    {
        Tile[] overlays = overlay == 0 ? [] : [new Tile(Middle, overlay)];
        var layout = Of([new Tile(Middle, id), At(10, 1, 10), .. overlays]);
        // The plain row gives 1 for the tile and 1 for the one above it. A heavy unit gives
        // exactly 100, with nothing added for the tile above.
        Assert.Equal(complexity, MahjongLayout.CalComplexityByWeight(layout)[Middle]);
    }

    [Fact]
    public void The_weights_stop_at_a_hundred()
    {
        var row = Enumerable.Range(1, 150).SelectMany(i => new[] { At(10 - 2 * i, 0, 10), At(10 + 2 * i, 0, 10) });
        var layout = Of([new Tile(Middle, Plain), .. row]);
        Assert.Equal(150, MahjongLayout.CalComplexity(layout.Tiles)[Middle]);
        // The tile's own 1 comes on top of the capped 100, hence 101.
        Assert.Equal(101, MahjongLayout.CalComplexityByWeight(layout)[Middle]);
    }

    [Fact]
    public void Big_units_are_felt_with_their_real_size()
    {
        var layout = Of(new Tile(Middle, Plain), At(12, 1, 11, ElementBig));
        // An ordinary tile at x = 12 would only touch `Middle`, so the plain count sees nothing
        // above it. The weighted one sees the big unit reach over it and adds 100.
        Assert.Equal(0, MahjongLayout.CalComplexity(layout.Tiles)[Middle]);
        Assert.Equal(101, MahjongLayout.CalComplexityByWeight(layout)[Middle]);
    }
}
