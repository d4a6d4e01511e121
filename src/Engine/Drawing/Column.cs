/*
 * Stacks the children from y = 0 downwards, each aligned within the widest; Arranger then moves
 * the whole stack into the node.
 */
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Places the children one below the other.</summary>
public sealed class Column : Arranger
{
    protected override Vector2 Place(Node[] shown, Vector2[] places)
    {
        var width = shown.Select(child => child.Size.X).DefaultIfEmpty().Max();
        var y = 0f;
        for (var i = 0; i < shown.Length; i++)
        {
            places[i] = new Vector2(Align.Place(width, shown[i].Size.X), y);
            y += shown[i].Size.Y + Spacing.Y;
        }
        // Heights 10 and 20 with spacing 5 leave y at 40, so 35 is returned.
        return new Vector2(width, Math.Max(0, y - Spacing.Y));
    }
}
