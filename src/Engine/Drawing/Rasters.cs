using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// Keeps pictures as they were drawn for the screen. What is missing is drawn at once; what would only be sharper, or
/// quicker to copy, is made by a worker while the frames go on with what there is.
/// </summary>
internal static class Rasters
{
    private const int MostScreens = 4; // kept, in bytes of so many full screens
    private const int EnoughForSheet = 12;
    private const int ManyPixels = 250_000;
    private const int FewPixels = 40_000;
    private const int FewPictures = 3;

    private static readonly List<Raster> held = [];
    private static readonly ConcurrentQueue<Raster> ready = new();
    private static readonly List<Sheet> unused = [];
    private static readonly List<(Picture Picture, Vector2 Scale)> missing = [];
    private static Task<List<(Raster Old, Raster New)>>? gathering;
    private static long bytes;
    private static int loose;
    private static int drawnNow;
    private static bool isSecondTry;

    /// <summary>The number of the drawn frame.</summary>
    public static int Frame { get; private set; }

    /// <summary>Window pixels for one design pixel.</summary>
    public static float WindowScale { get; private set; } = 1;

    /// <summary>The graphics card that draws; null when the processor does.</summary>
    public static GRContext? Card { get; private set; }

    /// <summary>Square pixels of the window beside the screen: the pictures there are always needed.</summary>
    public static float Beside { get; set; }

    private static float MostBytes => (MostScreens * Screen.Size.X * Screen.Size.Y * WindowScale * WindowScale + Beside) * 4;

    public static void BeginFrame(float windowScale, GRContext? card)
    {
        Frame++;
        (loose, drawnNow, isSecondTry) = (0, 0, false);
        WindowScale = windowScale;
        Card = card;
        TakeReady();
    }

    /// <summary>Draws what the frame lacked, on all processors at once. True: there was something, and the frame is to be drawn again.</summary>
    public static bool DrawMissing()
    {
        if (missing.Count == 0)
            return false;
        foreach (var raster in DrawAll([.. missing]))
        {
            if (raster is not null)
                Hold(raster);
        }
        missing.Clear();
        return isSecondTry = true;
    }

    private static Raster?[] DrawAll((Picture Picture, Vector2 Scale)[] pictures)
    {
        var drawn = new Raster?[pictures.Length];
        Parallel.For(0, drawn.Length, i => drawn[i] = pictures[i].Picture.Draw(pictures[i].Scale));
        return drawn;
    }

    public static void EndFrame()
    {
        if (Card is not null && loose >= EnoughForSheet && gathering is null)
        {
            var rasters = held.Where(raster => raster.IsLoose && raster.UsedIn == Frame).ToArray();
            gathering = Worker.Start(() => Sheet.Gather(rasters));
        }
        if (bytes > MostBytes)
            DropOldest();
        if (gathering is null)
            FreeUnused();
    }

    /// <summary>The best there is of a picture for a scale; null when it was disposed.</summary>
    /// <param name="isSteady">The scale stays for now, so that it is worth a raster of its own.</param>
    public static Raster? Find(Picture picture, Vector2 scale, bool isSteady)
    {
        Raster? best = null;
        foreach (var raster in picture.Rasters)
        {
            if (raster.IsAt(scale))
                return Use(raster);
            if (best is null || IsCloser(raster.Scale.X, best.Scale.X, scale.X))
                best = raster;
        }
        if (best is null || (best.Scale.X < scale.X / 2 || best.Scale.Y < scale.Y / 2) && !picture.IsAwaited)
            return DrawFirst(picture, isSteady ? scale : picture.Limit(Vector2.Max(scale, new Vector2(WindowScale))));
        if (isSteady)
            DrawLater(picture, scale);
        return Use(best);
    }

    /// <summary>Exactly this scale, whatever time it takes.</summary>
    public static Raster? FindExactly(Picture picture, Vector2 scale) =>
        picture.Rasters.Find(raster => raster.IsAt(scale)) is { } found ? Use(found) : DrawNow(picture, scale);

    /// <summary>Can it be shown without holding up the frame? If not, a worker draws it now.</summary>
    public static bool IsReady(Picture picture)
    {
        if (picture.Rasters is [var raster, ..])
            return Use(raster) == raster; // so it stays while others are awaited
        DrawLater(picture, picture.Limit(new Vector2(WindowScale)));
        return false;
    }

    /// <summary>Hands over what a worker has drawn.</summary>
    public static Raster? Add(Raster? raster)
    {
        if (raster is not null)
            ready.Enqueue(raster);
        Redraw.Request();
        return raster;
    }

    public static void Forget(Picture picture)
    {
        while (picture.Rasters is [.., var last])
            Drop(last);
    }

    private static bool IsCloser(float scale, float best, float wanted) => best < wanted ? scale > best : scale >= wanted && scale < best;

    private static Raster Use(Raster raster)
    {
        if (raster.UsedIn == Frame)
            return raster;
        raster.UsedIn = Frame;
        if (raster.IsLoose)
            loose++;
        else if (Card is not null)
            raster.Sheet.MoveTo(Card);
        return raster;
    }

    /// <summary>
    /// A small picture, such as a number that counts, is drawn at once. What takes longer, and the many of a new dialog,
    /// are left to <see cref="DrawMissing"/>. The largest begin blurred, for the moment until a worker has drawn them.
    /// </summary>
    private static Raster? DrawFirst(Picture picture, Vector2 scale)
    {
        var pixels = picture.Size.X * picture.Size.Y * scale.X * scale.Y;
        if (pixels > ManyPixels)
        {
            DrawLater(picture, scale);
            scale /= 4;
        }
        if (isSecondTry || pixels < FewPixels && drawnNow++ < FewPictures)
            return DrawNow(picture, scale);
        if (!missing.Exists(item => item.Picture == picture && item.Scale == scale))
            missing.Add((picture, scale));
        return null;
    }

    private static Raster? DrawNow(Picture picture, Vector2 scale)
    {
        if (picture.Draw(scale) is not { } raster)
            return null;
        Hold(raster);
        return Use(raster);
    }

    private static void DrawLater(Picture picture, Vector2 scale)
    {
        if (picture.IsAwaited)
            return;
        picture.IsAwaited = true;
        Worker.Start(() => Add(picture.Draw(scale)));
    }

    private static void Hold(Raster raster)
    {
        if (raster.Picture.IsDisposed || raster.Picture.Rasters.Exists(other => other.IsAt(raster.Scale)))
            return;
        raster.IsHeld = true;
        raster.UsedIn = Frame - 1;
        raster.Picture.Rasters.Add(raster);
        held.Add(raster);
        if (raster.Sheet.Users++ == 0)
            bytes += raster.Sheet.Bytes;
    }

    private static void Drop(Raster raster)
    {
        raster.IsHeld = false;
        raster.Picture.Rasters.Remove(raster);
        held.Remove(raster);
        if (--raster.Sheet.Users > 0)
            return;
        bytes -= raster.Sheet.Bytes;
        unused.Add(raster.Sheet);
    }

    /// <summary>Takes what workers have made. Pixels need some milliseconds to the graphics card: one large picture a frame.</summary>
    private static void TakeReady()
    {
        while (ready.TryDequeue(out var raster))
        {
            raster.Picture.IsAwaited = false;
            Hold(raster);
            if (!raster.IsHeld)
                raster.Sheet.Image.Dispose(); // the picture has ended, or was drawn at once meanwhile
            if (!raster.IsHeld || Card is null || raster.IsLoose)
                continue;
            raster.Sheet.MoveTo(Card);
            Redraw.Request(); // to take the next one
            return;
        }
        if (gathering is { IsCompleted: true })
            TakeSheet(gathering.Result);
    }

    private static void TakeSheet(List<(Raster Old, Raster New)> moved)
    {
        for (var sheet = moved[^1].New.Sheet; moved is [.., var (old, raster)] && raster.Sheet == sheet; moved.RemoveAt(moved.Count - 1))
        {
            if (!old.IsHeld)
                continue; // its picture has ended meanwhile
            Drop(old);
            Hold(raster);
        }
        if (moved.Count == 0)
            gathering = null;
        Redraw.Request();
    }

    private static void DropOldest()
    {
        held.Sort((a, b) => a.UsedIn.CompareTo(b.UsedIn));
        while (bytes > MostBytes && held[0].UsedIn < Frame)
            Drop(held[0]);
    }

    /// <summary>Frees the sheets that no picture lies on any more. To be called only while no worker copies from them.</summary>
    private static void FreeUnused()
    {
        foreach (var sheet in unused)
            sheet.Image.Dispose();
        unused.Clear();
    }
}
