/*
 * Gives drawing tests their helpers: Add and Svg build a scene, Seen captures it as a bitmap, and
 * At and Room read points and areas from it. Bitmaps count rows from the top while the scene
 * counts y from the bottom, so At and Room turn y around. The caller disposes the bitmap that Seen
 * returns.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

/// <summary>Draws small scenes into a bitmap and looks at single points, in design pixels, y up.</summary>
public abstract class DrawingTest : EngineTest
{
    protected static readonly SKColor Nothing = new(0x07, 0x1f, 0x27);

    protected static Node Add(Vector2 place, Vector2 size, Visual visual, Node? parent = null)
    {
        var node = new Node("test", parent ?? Scenes.Root) { Position = place, Size = size };
        node.Add(visual);
        return node;
    }

    protected static Node Add(Vector2 place, float size, SKColor colour, Node? parent = null) =>
        Add(place, new Vector2(size), new Image { Colour = colour }, parent);

    /// <summary>
    /// The size is "width height" with one space, such as "40 20"; it becomes the view box as it is
    /// and is split for the two attributes.
    /// </summary>
    protected static Picture Svg(string size, string content) => Picture.From(Encoding.UTF8.GetBytes(
        $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {size}" width="{size.Split(' ')[0]}" height="{size.Split(' ')[1]}">{content}</svg>"""));

    protected static SKBitmap Seen()
    {
        using var picture = Renderer.Capture();
        return SKBitmap.FromImage(picture);
    }

    /// <summary>
    /// In a bitmap 1280 high, y 100 is row 1180. A y of 0 would be one row past the end.
    /// </summary>
    protected static SKColor At(SKBitmap seen, float x, float y) => seen.GetPixel((int)x, (int)(seen.Height - y));

    /// <summary>The rectangle of all that has this colour.</summary>
    protected static Rect Room(SKBitmap seen, SKColor colour)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var y = 0; y < seen.Height; y++)
        {
            for (var x = 0; x < seen.Width; x++)
            {
                if (seen.GetPixel(x, y) != colour)
                    continue;
                // A pixel covers a whole unit, so low takes its near corner and high its far one.
                // If no pixel matches, low stays above high and the size is negative.
                low = Vector2.Min(low, new Vector2(x, seen.Height - y - 1));
                high = Vector2.Max(high, new Vector2(x + 1, seen.Height - y));
            }
        }
        return new Rect(low, high - low);
    }

    /// <summary>A bundle with the fonts of the game.</summary>
    protected static Bundle OpenFonts()
    {
        var file = Path.GetTempFileName();
        using (var zip = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        {
            foreach (var font in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Fonts")))
                zip.CreateEntryFromFile(font, Path.GetFileName(font));
        }
        return LanternTiles.Engine.Assets.Open(file)!;
    }
}
