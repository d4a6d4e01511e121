/*
 * Checks that tiles are darker the deeper their layer lies. Tiles 0 to 5 lie in pairs on three
 * layers; once the top pair is gone, each remaining layer takes the shade of the one that was
 * above it.
 */
namespace LanternTiles.Tests;

public class LayerShadeTests : PlayTest
{
    [Fact]
    public void Lower_layers_are_darker_until_those_above_have_gone()
    {
        Open("2 0 2 11, 8 0 2 11, 2 1 2 12, 8 1 2 12, 2 2 2 13, 8 2 2 13");
        int[] bright = [.. Enumerable.Range(0, 6).Select(Brightness)];
        Assert.Equal(bright, bright.Order());
        Assert.Equal(3, bright.Distinct().Count());
        TapTiles(4, 5);
        Host.Run(2);
        Assert.Equal((bright[2], bright[4]), (Brightness(0), Brightness(2)));
    }

    private int Brightness(int number)
    {
        var colour = Tile(number).mjImage.Colour;
        return colour.Red + colour.Green + colour.Blue;
    }
}
