using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace LanternTiles.Engine;

/// <summary>An asset to draw: SVG art, or the pixels of a PNG, JPEG or WebP file.</summary>
public sealed class Picture : IDisposable
{
    private readonly SKPicture? art;
    private readonly SKImage? pixels;

    internal Picture(SKPicture art, Vector2 size)
    {
        this.art = art;
        Size = size;
    }

    public Picture(SKImage pixels)
    {
        this.pixels = pixels;
        Size = new Vector2(pixels.Width, pixels.Height);
    }

    /// <summary>Its native size in design pixels.</summary>
    public Vector2 Size { get; }

    /// <summary>From the content of a picture file.</summary>
    public static Picture From(byte[] file)
    {
        if (SKImage.FromEncodedData(file) is { } pixels)
            return new Picture(pixels);
        var svg = new SKSvg();
        var art = svg.Load(new MemoryStream(file)) ?? throw new InvalidDataException("This is no picture");
        return new Picture(art, new Vector2(art.CullRect.Width, art.CullRect.Height));
    }

    /// <summary>Draws it sharply at this scale as soon as it is shown. Can be called on a worker.</summary>
    public void Prepare(float scale)
    {
        // TODO: draws the art beforehand
    }

    internal void Draw(SKCanvas canvas, SKPaint paint)
    {
        if (art is not null)
            canvas.DrawPicture(art, paint);
        else
            canvas.DrawImage(pixels, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    public void Dispose()
    {
        art?.Dispose();
        pixels?.Dispose();
    }
}
