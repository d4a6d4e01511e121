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

    public bool FitsNode
    {
        get;
        set
        {
            Change(ref field, value);
            Node?.ArrangeAround();
        }
    }

    public void Arrange()
    {
        Node[] shown = [.. Node.Children.Where(static child => child.IsActive && !child.Fills)];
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
            child.PlaceAt(upperLeft + new Vector2(place.X + child.Size.X * child.Pivot.X, -place.Y - child.Size.Y * (1 - child.Pivot.Y)));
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
