namespace LanternTiles;

/// <summary>
/// A vertical list of any length on a scroll view. Only the cells in sight exist; one that leaves the view comes back at
/// its other end. The owner fills a cell when it gets an index.
/// </summary>
public class ReusableListView : Behaviour
{
    private const float Tolerance = 0.001f; // of a cell, for places that come from a division

    public Template Cell = null!;

    /// <summary>The free space above the first cell, below the last one, and between two.</summary>
    public float paddingTop, paddingBottom, spacing;

    private readonly Dictionary<int, Node> cells = [];
    private ObjectPool<Node> pool = null!;
    private ScrollView scrollView = null!;
    private float cellHeight;

    /// <summary>A cell gets an index, before it is shown.</summary>
    public event Action<Node, int>? onCellReused;

    /// <summary>A cell has left the view.</summary>
    public event Action<Node, int>? onCellUnused;

    public int DataLength { get; private set; }

    private float Step => cellHeight + spacing;
    private Node Content => scrollView.Content!;

    protected override void Created()
    {
        scrollView = Get<ScrollView>()!;
        scrollView.Moved += _ => updateView();
        pool = new(() => Cell.Make(Content), unuser: cell => cell.IsActive = false);
        var first = pool.Get()!;
        cellHeight = first.Size.Y;
        pool.Put(first);
    }

    /// <summary>Shows a list anew.</summary>
    /// <param name="idx">The cell to begin with.</param>
    public void InitData(int size, int idx)
    {
        foreach (var index in cells.Keys.ToArray())
            Recycle(index);
        DataLength = size;
        Content.Size = Content.Size with { Y = Math.Max(Step * size - spacing, 0) + paddingTop + paddingBottom };
        LocateAt(idx);
    }

    /// <summary>Scrolls so that a cell comes first, as far as the list goes.</summary>
    public void LocateAt(int index)
    {
        var hidden = Content.Size.Y - Node.Size.Y;
        var top = hidden > 0 ? Math.Min((Step * index + paddingTop) / hidden, 1) : 0;
        scrollView.NormalisedPosition = scrollView.NormalisedPosition with { Y = 1 - top };
        updateView();
    }

    private void updateView()
    {
        var above = Content.Position.Y + Content.Rect.Max.Y - Node.Rect.Max.Y;
        var start = (int)MathF.Floor((above - paddingTop) / Step + Tolerance);
        var end = start + (int)MathF.Ceiling(Node.Size.Y / Step) + 1; // the margins scroll out of sight
        foreach (var index in cells.Keys.Where(index => index < start || index >= end).ToArray())
            Recycle(index);
        for (var index = Math.Max(start, 0); index < Math.Min(end, DataLength); index++)
        {
            if (!cells.ContainsKey(index))
                Use(index);
        }
    }

    private void Use(int index)
    {
        var cell = cells[index] = pool.Get()!;
        var top = Content.Rect.Max.Y - paddingTop - Step * index;
        cell.Position = new(Content.Rect.Centre.X, top - cell.Size.Y * (1 - cell.Pivot.Y));
        onCellReused?.Invoke(cell, index);
        cell.IsActive = true;
    }

    private void Recycle(int index)
    {
        cells.Remove(index, out var cell);
        onCellUnused?.Invoke(cell!, index);
        pool.Put(cell!);
    }
}
