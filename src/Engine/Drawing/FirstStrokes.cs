using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// A graphics driver compiles a program for each way of drawing when it is first used; without a graphics card that takes
/// up to a fifth of a second. Here each way is used once under the first pictures, before the game needs it.
/// </summary>
internal sealed class FirstStrokes
{
    private readonly Painter painter = new();
    private readonly Queue<Visual> strokes = new();

    public FirstStrokes()
    {
        using var pixels = new SKBitmap(64, 64);
        pixels.Erase(SKColors.White);
        var picture = new Picture(pixels);
        Add(new Image { Picture = picture, Alpha = 0.5f });
        Add(new Image { Picture = picture, Colour = SKColors.Red });
        Add(new Image { Picture = picture, IsGrey = true });
        Add(new Image { Picture = picture }).Rotation = 10;
        Add(new Image { Picture = picture, Fill = Fill.FromLeft, FillAmount = 0.3f });
        Add(new Image { Picture = picture, Fill = Fill.Bar, FillAmount = 0.3f });
        Add(new Image { Picture = picture, Fill = Fill.Radial, FillAmount = 0.3f });
        Add(new Image { Colour = SKColors.Red });
        Add(new HoleImage()).SetParent(new Node { Size = new Vector2(20) });
    }

    /// <summary>Uses one of the ways in each frame. The player doesn't see it: the frame itself is drawn over it.</summary>
    public void Draw(SKSurface surface)
    {
        if (!strokes.TryDequeue(out var visual))
            return;
        painter.Begin(surface.Canvas, Matrix3x2.CreateTranslation(100, 100), isStill: true);
        painter.Draw(visual, groupAlpha: 1);
        surface.Flush();
    }

    private Node Add(Visual visual)
    {
        strokes.Enqueue(visual);
        return new Node { Size = new Vector2(64) }.Add(visual).Node;
    }
}
