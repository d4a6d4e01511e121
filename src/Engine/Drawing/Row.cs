/*
 * Sets children along a running x, each aligned within the height of the tallest, and returns the
 * room they take.
 */
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Places the children side by side, from left to right.</summary>
public sealed class Row : Arranger
{
    protected override Vector2 Place(Node[] shown, Vector2[] places)
    {
        var height = shown.Select(child => child.Size.Y).DefaultIfEmpty().Max();
        var x = 0f;
        for (var i = 0; i < shown.Length; i++)
        {
            places[i] = new Vector2(x, VerticalAlign.Place(height, shown[i].Size.Y));
            x += shown[i].Size.X + Spacing.X;
        }
        // Takes off the spacing after the last child: widths 10 and 20 with spacing 5 leave x at
        // 40, so 35. With none shown, Max stops a negative width.
        return new Vector2(Math.Max(0, x - Spacing.X), height);
    }
}
