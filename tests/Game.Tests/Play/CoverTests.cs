/*
 * Lays out eight tiles around the first and checks the neighbours noted for it by direction, in
 * both senses for left and top.
 */
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles.Tests;

public class CoverTests : PlayTest
{
    [Fact]
    public void Tiles_know_what_touches_them()
    {
        // Neighbours 1 to 4 lie on layer 0, tile 5 on layer 1; the last two are 4 columns away and
        // touch nothing.
        Open("10 0 10 11, 8 0 11 11, 12 0 9 12, 9 0 8 12, 11 0 12 13, 10 1 11 13, 6 0 10 14, 14 0 10 14");
        var middle = Tile(0);
        Assert.Equal("1", NumbersOf(middle.inclusions[DIR.LEFT]));
        Assert.Equal("2", NumbersOf(middle.inclusions[DIR.RIGHT]));
        Assert.Equal("3", NumbersOf(middle.inclusions[DIR.UP]));
        Assert.Equal("4", NumbersOf(middle.inclusions[DIR.DOWN]));
        Assert.Equal("5", NumbersOf(middle.inclusions[DIR.TOP]));
        Assert.Contains(middle, Tile(1).inclusions[DIR.RIGHT]);
        Assert.Contains(middle, Tile(5).inclusions[DIR.BOTTOM]);
    }
}
