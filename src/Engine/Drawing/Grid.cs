using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Cells of one size, row by row from the upper left.</summary>
public sealed class Grid : Arranger
{
    /// <summary>The size of a cell; (0,0) takes that of the first child.</summary>
    public Vector2 Cell { get; set => Change(ref field, value); }

    /// <summary>0: as many as the node is wide.</summary>
    public int Columns { get; set => Change(ref field, value); }

    protected override Vector2 Place(Node[] shown, Vector2[] places)
    {
        if (shown.Length == 0)
            return Vector2.Zero;
        var cell = Cell == Vector2.Zero ? shown[0].Size : Cell;
        var step = cell + Spacing;
        var columns = Columns > 0 ? Columns : Math.Max(1, (int)((Node.Size.X + Spacing.X + 0.01f) / step.X));
        for (var i = 0; i < shown.Length; i++)
            places[i] = step * new Vector2(i % columns, i / columns) + (cell - shown[i].Size) / 2;
        var rows = (shown.Length + columns - 1) / columns;
        return step * new Vector2(Math.Min(columns, shown.Length), rows) - Spacing;
    }
}
