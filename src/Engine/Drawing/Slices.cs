using System.Numerics;
using System.Runtime.CompilerServices;

namespace LanternTiles.Engine;

/// <summary>
/// How a raster is cut along one side, and where the cuts come to lie: in one slice, or in three, of which only the middle
/// one is stretched.
/// </summary>
internal readonly struct Slices
{
    private readonly Cuts cuts;

    /// <param name="first">Where the raster begins in the picture.</param>
    /// <param name="whole">Length of the picture.</param>
    /// <param name="stretch">From where to where the picture is stretched; (0,0) for all of it.</param>
    /// <param name="start">Where the picture comes to lie, and <paramref name="room"/>, how long it is there.</param>
    /// <param name="grow">How much larger than the raster everything is drawn.</param>
    public Slices(int first, int length, float whole, Vector2 stretch, float start, float room, float grow)
    {
        var last = first + length;
        if (stretch == default)
        {
            Count = 1;
            cuts[0] = (first, start + first * grow);
            cuts[1] = (last, start + last * grow);
            return;
        }
        Count = 3;
        var (left, right) = (MathF.Round(stretch.X), MathF.Round(stretch.Y));
        var end = start + room;
        grow = Math.Min(grow, room / (left + whole - right)); // without room for both ends they shrink
        cuts[0] = (first, start + first * grow);
        cuts[1] = (left, start + left * grow);
        cuts[2] = (right, end - (whole - right) * grow);
        cuts[3] = (last, end - (whole - last) * grow);
    }

    public int Count { get; }

    /// <summary>A cut: its place in the raster's picture, and where it is drawn.</summary>
    public (float From, float To) this[int i] => cuts[i];

    [InlineArray(4)]
    private struct Cuts
    {
        private (float From, float To) first;
    }
}
