namespace LanternTiles.Engine;

/// <summary>What a node element asks for. Nodes are numbered in the order of the template; those below come next after it.</summary>
internal sealed record NodePlan(string Name, int Number, int End, FieldPlan[] Fields, BehaviourPlan[] Behaviours, NodePlan[] Children);

internal sealed record BehaviourPlan(Type Type, FieldPlan[] Fields);

/// <summary>A field and what it gets in each copy. The place in the file is told when that fails.</summary>
internal sealed record FieldPlan(Member Member, Func<TemplateCopy, object?> Value, string Place);

/// <summary>One copy of a node element with everything below it.</summary>
/// <param name="around">The copy that the copied node was part of: references to what lies outside lead there.</param>
internal sealed class TemplateCopy(NodePlan plan, TemplateCopy? around = null)
{
    private readonly Node[] nodes = new Node[plan.End - plan.Number];

    public Node Make(Node? parent)
    {
        var root = Node.Asleep(plan.Name);
        root.SetParent(parent, keepPlace: false);
        AddParts(plan, root);
        SetFields(plan);
        root.Wake();
        return root;
    }

    public Node? Find(int number) =>
        number >= plan.Number && number < plan.End ? nodes[number - plan.Number] : around?.Find(number);

    private void AddParts(NodePlan part, Node node)
    {
        nodes[part.Number - plan.Number] = node;
        node.MadeFrom(part, this);
        foreach (var behaviour in part.Behaviours)
            node.Add((Behaviour)Activator.CreateInstance(behaviour.Type)!);
        foreach (var child in part.Children)
            AddParts(child, new Node(child.Name, node));
    }

    private void SetFields(NodePlan part)
    {
        var node = Find(part.Number)!;
        Set(node, part.Fields);
        for (var i = 0; i < part.Behaviours.Length; i++)
            Set(node.Behaviours[i], part.Behaviours[i].Fields);
        foreach (var child in part.Children)
            SetFields(child);
    }

    public void Set(object target, FieldPlan[] fields)
    {
        foreach (var (member, value, place) in fields)
        {
            try
            {
                member.Set(target, value(this));
            }
            catch (Exception error)
            {
                Log.Exception(error.InnerException ?? error, place);
            }
        }
    }
}
