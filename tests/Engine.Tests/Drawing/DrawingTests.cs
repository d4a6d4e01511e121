using System.Numerics;
using System.Text;
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

/// <summary>Draws small scenes into a bitmap and looks at single points.</summary>
[Collection("Engine")]
public class DrawingTests : EngineTest
{
    [Fact]
    public void Later_nodes_lie_over_earlier_ones_and_sorting_order_over_both()
    {
        Add("low", SKColors.Red, new Vector2(100, 100), 100);
        var high = Add("high", SKColors.Blue, new Vector2(100, 100), 60);
        var canvas = Add("canvas", SKColors.Lime, new Vector2(100, 100), 20);
        canvas.SortingOrder = 1;
        canvas.ToBack();

        using var seen = Draw();
        Assert.Equal(SKColors.Red, At(seen, 60, 100));
        Assert.Equal(SKColors.Blue, At(seen, 80, 100));
        Assert.Equal(SKColors.Lime, At(seen, 100, 100));
        Assert.Equal(high, Renderer.HitTest(new Vector2(80, 100)));
        Assert.Equal(canvas, Renderer.HitTest(new Vector2(100, 100)));
    }

    [Fact]
    public void An_svg_stands_upright_in_its_rectangle()
    {
        var art = Picture.From(Encoding.UTF8.GetBytes(
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 40 40" width="40" height="40"><rect x="-10" y="-10" width="40" height="10" fill="#f00"/></svg>"""));
        var node = new Node("picture", Scenes.Root) { Position = new Vector2(100, 100) };
        node.Add(new Image { Picture = art });

        using var seen = Draw();
        Assert.Equal(new Vector2(40), node.Size);
        Assert.Equal(SKColors.Red, At(seen, 82, 118));
        Assert.Equal(new SKColor(0x07, 0x1f, 0x27), At(seen, 82, 105));
    }

    private static Node Add(string name, SKColor colour, Vector2 place, float size)
    {
        var node = new Node(name, Scenes.Root) { Position = place, Size = new Vector2(size) };
        node.Add(new Image { Colour = colour });
        return node;
    }

    private static SKBitmap Draw()
    {
        var bitmap = new SKBitmap((int)Screen.Size.X, (int)Screen.Size.Y);
        using var canvas = new SKCanvas(bitmap);
        Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
        return bitmap;
    }

    /// <summary>At a design pixel, y up.</summary>
    private static SKColor At(SKBitmap seen, int x, int y) => seen.GetPixel(x, seen.Height - 1 - y);
}
