namespace LanternTiles;

/// <summary>Logs which nodes are why a picture is drawn anew: first those that place their children, then those that look different.</summary>
public sealed class CanvasRebuildCheck : Behaviour, IUpdate
{
    private readonly HashSet<Node> m_LayoutRebuildQueue = [], m_GraphicRebuildQueue = [];

    protected override void Enabled() => Redraw.Asked += note;
    protected override void Disabled() => Redraw.Asked -= note;

    public void Update()
    {
        dump(nameof(m_LayoutRebuildQueue), m_LayoutRebuildQueue);
        dump(nameof(m_GraphicRebuildQueue), m_GraphicRebuildQueue);
    }

    private void note(Node node, bool isArranging) => (isArranging ? m_LayoutRebuildQueue : m_GraphicRebuildQueue).Add(node);

    private static void dump(string name, HashSet<Node> queue)
    {
        foreach (var node in queue.Where(node => node.Exists()))
            Util.LogF("{0}中{1}引起{2}网格重建", name, node.Name, findCanvas(node)?.Name);
        queue.Clear();
    }

    private static Node? findCanvas(Node? node) =>
        node is null or { Name: "Canvas" } or { SortingOrder: not null } ? node : findCanvas(node.Parent);
}
