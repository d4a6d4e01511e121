namespace LanternTiles.Engine;

// What a node was made from.
public sealed partial class Node
{
    private NodePlan? plan;
    private TemplateCopy? copy;

    /// <summary>
    /// Makes this node anew, as its template describes it, whatever has become of it since. References inside it point into the copy.
    /// </summary>
    public Node Copy(Node? parent = null) =>
        plan is null ? throw new InvalidOperationException($"{this} comes from no template") : new TemplateCopy(plan, copy).Make(parent);

    internal void MadeFrom(NodePlan plan, TemplateCopy copy) => (this.plan, this.copy) = (plan, copy);
}
