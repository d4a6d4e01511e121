using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// An asset to draw: SVG art, or the pixels of a PNG, JPEG or WebP file. Art is drawn once for each size that it has on
/// screen, so it is always sharp.
/// </summary>
public sealed class Picture : IDisposable
{
    private const int LargestSide = 4096; // in pixels; no card takes less
    private const int ManyPixels = 500_000;
    private const float SmallestMeasured = 0.2f; // smaller, thin lines may have vanished

    private readonly float finest = float.PositiveInfinity;
    private SKPicture? art;
    private SKRect drawn; // the part of the art where there may be something
    private Extent? extent;

    /// <param name="art">Counts from the upper left corner of the picture; it may reach beyond the size.</param>
    internal Picture(SKPicture art, Vector2 size)
    {
        Size = size;
        this.art = Measure(art, 0, 0, out drawn);
    }

    /// <summary>A bitmap to go on working with is copied first.</summary>
    public Picture(SKBitmap pixels) : this(SKImage.FromBitmap(pixels))
    {
    }

    public Picture(SKImage pixels)
    {
        Size = new Vector2(pixels.Width, pixels.Height);
        finest = 1;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(pixels.Width, pixels.Height));
        canvas.DrawImage(pixels.ToRasterImage(ensurePixelData: true), 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        art = Measure(recorder.EndRecording(), 0, 0, out drawn);
    }

    private Picture(SKPicture art)
    {
        var canvas = art.CullRect;
        Size = new Vector2(canvas.Width, canvas.Height);
        this.art = Measure(art, -canvas.Left, -canvas.Top, out drawn);
    }

    /// <summary>Its native size in design pixels.</summary>
    public Vector2 Size { get; }

    /// <summary>As it was drawn for the screen so far.</summary>
    internal List<Raster> Rasters { get; } = [];

    internal bool IsDisposed => art is null;

    /// <summary>A worker draws it anew.</summary>
    internal volatile bool IsAwaited;

    /// <summary>From the content of a picture file.</summary>
    public static Picture From(byte[] file)
    {
        if (file.AsSpan().StartsWith("skiapict"u8))
            return new Picture(SKPicture.Deserialize(file));
        if (SKImage.FromEncodedData(file) is { } pixels)
            return new Picture(pixels);
        return new Picture(SvgArt.Read(new MemoryStream(file)));
    }

    /// <summary>Pictures of one size laid over each other, as one that is drawn in one go.</summary>
    public static Picture Stack(IReadOnlyList<Picture> layers)
    {
        var size = layers[0].Size;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(size.X, size.Y));
        foreach (var layer in layers)
        {
            if (layer.art is { } lines)
                canvas.DrawPicture(lines);
        }
        return new Picture(recorder.EndRecording(), size);
    }

    /// <summary>Its pixels at native size, to read, change, scale and save.</summary>
    public SKBitmap ToBitmap()
    {
        var bitmap = new SKBitmap((int)MathF.Ceiling(Size.X), (int)MathF.Ceiling(Size.Y));
        using var canvas = new SKCanvas(bitmap);
        if (art is { } lines)
            canvas.DrawPicture(lines);
        return bitmap;
    }

    /// <summary>Draws the art at a scale, without the empty room around it. Runs on any thread.</summary>
    internal Raster? Draw(Vector2 scale)
    {
        if (art is not { } lines)
            return null;
        var room = FindRoom(scale);
        using var surface = SKSurface.Create(new SKImageInfo(room.Width, room.Height));
        surface.Canvas.Translate(-room.Left, -room.Top);
        surface.Canvas.Scale(scale.X, scale.Y);
        surface.Canvas.DrawPicture(lines);
        var used = FindUsed(surface.PeekPixels());
        var corner = room.Location + (SKSizeI)used.Location;
        if (MathF.Min(scale.X, scale.Y) >= SmallestMeasured)
            extent ??= new(new SKRect((corner.X - 1) / scale.X, (corner.Y - 1) / scale.Y, (corner.X + used.Width + 1) / scale.X, (corner.Y + used.Height + 1) / scale.Y));
        // Copied from the rest, if there is any: the processor draws a whole image much faster than a part of one.
        return new Raster(this, scale, corner, new Sheet(surface.Snapshot(used)), SKRectI.Create(used.Size));
    }

    private SKRectI FindRoom(Vector2 scale)
    {
        if (extent is null && Size.X * Size.Y * scale.X * scale.Y > ManyPixels)
            Draw(scale / 4)?.Sheet.Image.Dispose(); // to measure it
        var whole = extent?.Place ?? SKRect.Union(drawn, SKRect.Create(Size.X, Size.Y));
        var room = SKRectI.Ceiling(new SKRect(whole.Left * scale.X, whole.Top * scale.Y, whole.Right * scale.X, whole.Bottom * scale.Y), true);
        room.Inflate(1, 1); // a clear edge stays smooth when it is turned
        return room;
    }

    /// <summary>What is not empty, with a clear edge. The recorder can't tell: it counts the place of blurred art twice.</summary>
    private static SKRectI FindUsed(SKPixmap pixels)
    {
        var all = pixels.GetPixelSpan<uint>();
        var (width, first) = (pixels.Width, all.IndexOfAnyExcept(0u));
        if (first < 0)
            return SKRectI.Create(1, 1);
        var (top, bottom) = (first / width, all.LastIndexOfAnyExcept(0u) / width);
        var (left, right) = (width, 0);
        for (var y = top; y <= bottom; y++)
        {
            var row = all.Slice(y * width, width);
            if (row[..left].IndexOfAnyExcept(0u) is >= 0 and var start)
                left = start;
            if (row[right..].LastIndexOfAnyExcept(0u) is >= 0 and var end)
                right += end;
        }
        return new SKRectI(Math.Max(left - 1, 0), Math.Max(top - 1, 0), Math.Min(right + 2, width), Math.Min(bottom + 2, pixels.Height));
    }

    /// <summary>The scale at which to draw it for a size on screen.</summary>
    internal Vector2 Limit(Vector2 scale)
    {
        var largest = new Vector2(LargestSide - 2) / Vector2.Max(Vector2.One, new Vector2(drawn.Width, drawn.Height));
        return Vector2.Max(Vector2.Min(Vector2.Min(scale, new Vector2(finest)), largest), new Vector2(0.01f));
    }

    /// <summary>Frees what was drawn. Art that a worker still draws from lives until it is done.</summary>
    public void Dispose()
    {
        art = null;
        Engine.Rasters.Forget(this);
    }

    private static SKPicture Measure(SKPicture art, float x, float y, out SKRect drawn)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(art.CullRect with { Location = new SKPoint(art.CullRect.Left + x, art.CullRect.Top + y) }, useRTree: true);
        canvas.Translate(x, y);
        art.Playback(canvas);
        var measured = recorder.EndRecording();
        drawn = measured.CullRect;
        return measured;
    }

    /// <summary>Where there is something, as its first raster has shown: later ones need no more room.</summary>
    private sealed record Extent(SKRect Place);
}
