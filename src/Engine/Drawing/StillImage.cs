using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Large pictures that lie over each other and stand still, as the one image of the window that they make.</summary>
internal sealed class StillImage : IDisposable
{
    /// <summary>What it shows and where: another one needs another image.</summary>
    public readonly record struct Sight(int State, Matrix3x2 Place, float Alpha, bool IsGrey, SKRect Visible);

    private const int FramesBefore = 6; // so many must have been the same before an image is made

    private Sight seen;
    private int frames;
    private float painted; // square pixels of all pictures together
    private SKRect room;

    public SKImage? Image { get; private set; }

    /// <summary>A picture isn't as sharp yet as it will be.</summary>
    public bool IsUnfinished { get; set; }

    public void See(Sight now)
    {
        if (now != seen)
            Dispose();
        seen = now;
    }

    /// <returns>They are worth an image now: from then on at least half a window less is painted in each frame.</returns>
    public bool BeginParts()
    {
        var saved = painted - room.Width * room.Height;
        var isWorthIt = !IsUnfinished && ++frames > FramesBefore && saved > seen.Visible.Width * seen.Visible.Height / 2;
        (painted, room, IsUnfinished) = (0, SKRect.Empty, false);
        return isWorthIt;
    }

    public void Cover(SKRect part)
    {
        part.Intersect(seen.Visible);
        painted += part.Width * part.Height;
        room = room.IsEmpty ? part : SKRect.Union(room, part);
    }

    /// <param name="surface">As large as the window, whose pixels it leaves to the image.</param>
    public void Take(SKSurface surface) => Image = surface.Snapshot();

    public void Draw(SKCanvas window)
    {
        var place = SKRect.Create(MathF.Floor(room.Left), MathF.Floor(room.Top), MathF.Ceiling(room.Width) + 1, MathF.Ceiling(room.Height) + 1);
        place.Intersect(seen.Visible);
        window.ResetMatrix();
        window.DrawImage(Image, place, place, SKSamplingOptions.Default);
    }

    public void Dispose()
    {
        Image?.Dispose();
        Image = null;
        frames = 0;
    }
}
