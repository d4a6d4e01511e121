using SkiaSharp;

namespace LanternTiles.Engine;

// What stands still is painted once.
public sealed partial class Painter
{
    private StillImage? still; // whose parts are drawn now
    private SKSurface? beside; // onto which they are drawn instead of the window

    /// <summary>Draws what the parts of a visual have made when they were drawn last. False: they have to be drawn.</summary>
    /// <param name="state">Another number when they look different; null while they move.</param>
    internal bool DrawStill(StillImage image, int? state)
    {
        if (isStill)
            return false;
        if (state is null || !isResting)
        {
            image.Dispose();
            return false;
        }
        image.See(new(state.Value, place, alpha, isGrey, visible));
        if (image.Image is null)
            return false;
        image.Draw(canvas);
        return true;
    }

    internal void BeginParts(StillImage image)
    {
        if (isStill)
            return;
        still = image;
        if (!image.BeginParts())
            return;
        var form = new SKImageInfo((int)visible.Right, (int)visible.Bottom);
        beside = Rasters.Card is { } card ? SKSurface.Create(card, budgeted: true, form) : SKSurface.Create(form);
        beside?.Canvas.Clear();
        canvas = beside?.Canvas ?? window;
    }

    internal void EndParts()
    {
        if (still is { } image && beside is not null)
        {
            image.Take(beside);
            image.Draw(window);
            if (image.IsUnfinished)
                image.Dispose(); // a picture was dropped meanwhile; another try when it is there again
        }
        LeaveParts();
    }

    /// <summary>Draws into the window again. To be called also after an error between the parts.</summary>
    private void LeaveParts()
    {
        canvas = window;
        beside?.Dispose();
        beside = null;
        still = null;
    }
}
