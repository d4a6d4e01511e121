using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// An image with many rasters. What is drawn from one sheet goes to the graphics card in one go; with an image for each
/// tile the changes between them would take longer than the tiles.
/// </summary>
internal sealed class Sheet(SKImage image, bool isSingle = true)
{
    private const int Side = 1024;

    /// <summary>Clear pixels between rasters: a smooth edge looks one pixel beyond its own.</summary>
    private const int Gap = 1;

    private bool isOnCard;

    public SKImage Image { get; private set; } = image;
    public bool IsSingle => isSingle;
    public int Bytes => Image.Info.BytesSize;

    /// <summary>Rasters on it that are still held.</summary>
    public int Users { get; set; }

    /// <summary>Gives the pixels to the graphics card, instead of a copy.</summary>
    public void MoveTo(GRContext card)
    {
        if (isOnCard)
            return;
        isOnCard = true;
        if (Image.ToTextureImage(card, mipmapped: false, budgeted: false) is not { } moved)
            return;
        Image.Dispose();
        Image = moved;
    }

    /// <summary>Lays rasters side by side, on as many sheets as it takes. Gives each one with its new place.</summary>
    public static List<(Raster Old, Raster New)> Gather(IEnumerable<Raster> rasters)
    {
        List<(Raster, Raster)> moved = [];
        List<(Raster, SKPointI)> content = [];
        var (next, rowHeight) = (SKPointI.Empty, 0);
        foreach (var raster in rasters.OrderByDescending(raster => raster.Place.Height))
        {
            if (next.X + raster.Place.Width > Side)
                (next, rowHeight) = (new SKPointI(0, next.Y + rowHeight), 0);
            if (next.Y + raster.Place.Height > Side)
            {
                moved.AddRange(Fill(content, next.Y));
                content.Clear();
                next = SKPointI.Empty;
            }
            rowHeight = Math.Max(rowHeight, raster.Place.Height + Gap);
            content.Add((raster, next));
            next.X += raster.Place.Width + Gap;
        }
        moved.AddRange(Fill(content, Math.Min(next.Y + rowHeight, Side)));
        return moved;
    }

    private static IEnumerable<(Raster, Raster)> Fill(List<(Raster Raster, SKPointI At)> content, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, height));
        foreach (var (raster, at) in content)
            surface.Canvas.DrawImage(raster.Sheet.Image, raster.Place, SKRect.Create(at, raster.Place.Size), SKSamplingOptions.Default);
        var sheet = new Sheet(surface.Snapshot(), isSingle: false);
        return [.. content.Select(item => (item.Raster, item.Raster.MovedTo(sheet, item.At)))];
    }
}
