using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Places the visible children of its node, again whenever one is shown, hidden or resized.</summary>
public abstract class Arranger : Behaviour, IArranger
{
    /// <summary>Between two children.</summary>
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the children stand in a node that is larger than they are.</summary>
    public Align Align { get; set => Change(ref field, value); } = Align.Middle;
    public Align VerticalAlign { get; set => Change(ref field, value); } = Align.Middle;

    /// <summary>The node takes the size of what stands in it.</summary>
    public bool FitsNode { get; set => Change(ref field, value); }

    public void Arrange()
    {
        var shown = Node.Children.Where(child => child.IsActive && !child.Fills).ToArray();
        var places = new Vector2[shown.Length]; // upper left corners, y down
        var room = Place(shown, places);
        if (FitsNode)
            Node.Size = room;
        var corner = new Vector2(Align.Place(Node.Size.X, room.X), VerticalAlign.Place(Node.Size.Y, room.Y));
        var upperLeft = new Vector2(Node.Rect.Min.X, Node.Rect.Max.Y);
        for (var i = 0; i < shown.Length; i++)
        {
            var place = corner + places[i];
            var child = shown[i];
            child.Position = upperLeft + new Vector2(place.X + child.Size.X * child.Pivot.X, -place.Y - child.Size.Y * (1 - child.Pivot.Y));
        }
    }

    /// <summary>Gives each child its upper left corner, y down from (0,0), and returns the room they take.</summary>
    protected abstract Vector2 Place(Node[] shown, Vector2[] places);

    protected override void Created() => Node.ArrangeBy(this);
    protected override void Destroyed() => Node.ArrangeBy(null);

    protected void Change<T>(ref T field, T value)
    {
        field = value;
        Node?.Arrange();
    }
}

/// <summary>From left to right.</summary>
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
        return new Vector2(Math.Max(0, x - Spacing.X), height);
    }
}

/// <summary>From top to bottom.</summary>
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
        return new Vector2(width, Math.Max(0, y - Spacing.Y));
    }
}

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
