using System.Numerics;

namespace LanternTiles.Engine;

// How a row or column places the children: once, when somebody next asks where one stands. So a thousand new rows are
// placed together, not each time that one is added.
public sealed partial class Node
{
    private IArranger? arranger;
    private bool isArranged = true;

    /// <summary>Places the children anew, when a row or column does that here.</summary>
    public void Arrange()
    {
        if (arranger is null || !isArranged)
            return;
        isArranged = false;
        Redraw.Request(this, isArranging: true);
        foreach (var child in Children)
            child.ForgetWorld();
        if (arranger.FitsNode)
            ArrangeAround();
    }

    internal void ArrangeBy(IArranger? by)
    {
        if (!IsDestroyed)
            Settle();
        arranger = by;
        isArranged = true;
        Arrange();
    }

    /// <summary>For the arranger: puts a child where it belongs.</summary>
    internal void PlaceAt(Vector2 place) => Set(ref position, place);

    /// <summary>The size of this node is about to change: whatever depends on it has to be placed anew too.</summary>
    internal void ArrangeAround()
    {
        Parent?.Arrange();
        ArrangeFilling();
    }

    private void ArrangeFilling()
    {
        foreach (var child in Children)
        {
            if (!child.fills)
                continue;
            child.Arrange();
            child.ArrangeFilling();
        }
    }

    private void Settle()
    {
        if (!isArranged)
            SettleNow();
    }

    private void SettleNow()
    {
        isArranged = true;
        arranger?.Arrange();
    }
}

/// <summary>Places the children of its node, as a row or column does.</summary>
public interface IArranger
{
    /// <summary>The node takes the size of what stands in it.</summary>
    bool FitsNode { get; }

    void Arrange();
}
