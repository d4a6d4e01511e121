using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>A picture as it was drawn at one scale.</summary>
/// <param name="corner">Where it begins, in pixels from the upper left corner of the picture.</param>
/// <param name="place">Where it lies on its sheet.</param>
internal sealed class Raster(Picture picture, Vector2 scale, SKPointI corner, Sheet sheet, SKRectI place)
{
    private const int Small = 320;

    public Picture Picture => picture;
    public Vector2 Scale => scale;
    public SKPointI Corner => corner;
    public Sheet Sheet => sheet;
    public SKRectI Place => place;

    /// <summary>The drawn frame that needed it last.</summary>
    public int UsedIn { get; set; }
    public bool IsHeld { get; set; }

    /// <summary>Lies alone, but would fit on a sheet with others.</summary>
    public bool IsLoose => sheet.IsSingle && place.Width <= Small && place.Height <= Small;

    public bool IsAt(Vector2 wanted) => MathF.Abs(scale.X - wanted.X) < 0.0005f && MathF.Abs(scale.Y - wanted.Y) < 0.0005f;

    /// <summary>The same pixels on another sheet.</summary>
    public Raster MovedTo(Sheet other, SKPointI where) => new(picture, scale, corner, other, SKRectI.Create(where, place.Size));
}
