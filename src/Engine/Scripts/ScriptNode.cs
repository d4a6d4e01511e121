using System.Numerics;
using System.Runtime.CompilerServices;
using Lua;

namespace LanternTiles.Engine;

/// <summary>A node as scripts see it: its place in the tree and on screen.</summary>
[LuaObject]
public sealed partial class ScriptNode : IMortal
{
    private static readonly ConditionalWeakTable<Node, ScriptNode> known = [];

    private readonly Node node;

    private ScriptNode(Node node) => this.node = node;

    /// <summary>For calls of the game that scripts make with a node.</summary>
    public Node Node => node;

    /// <summary>The same one for the same node, so that scripts can compare nodes.</summary>
    public static ScriptNode Of(Node node) => known.GetValue(node, static node => new ScriptNode(node));

    private static ScriptNode? OfMaybe(Node? node) => node.Exists() ? Of(node) : null;

    public bool IsDestroyed => node.IsDestroyed;

    [LuaMember("name")]
    public string Name => node.Name;

    [LuaMember("active")]
    public bool Active { get => node.IsActive; set => node.IsActive = value; }

    [LuaMember("parent")]
    public ScriptNode? Parent => OfMaybe(node.Parent);

    /// <summary>By name or path among the children: "panel/title".</summary>
    [LuaMember("find")]
    public ScriptNode? Find(string path) => OfMaybe(node.Find(path));

    /// <summary>By name anywhere below.</summary>
    [LuaMember("findBelow")]
    public ScriptNode? FindBelow(string name) => OfMaybe(node.FindBelow(name));

    [LuaMember("children")]
    public LuaTable Children()
    {
        var list = new LuaTable(node.Children.Length, 0);
        for (var i = 0; i < node.Children.Length; i++)
            list[i + 1] = Of(node.Children[i]);
        return list;
    }

    /// <summary>Makes a view from its template, in front of the children; nil when there is none of that name.</summary>
    [LuaMember("add")]
    public ScriptNode? Add(string template) => OfMaybe(Assets.Load<Template>(template)?.Make(node));

    /// <summary>Makes this node anew, as its template describes it, beside it or below another one.</summary>
    [LuaMember("copy")]
    public ScriptNode Copy(ScriptNode? parent = null) => Of(node.Copy(parent?.node ?? node.Parent));

    [LuaMember("setParent")]
    public void SetParent(ScriptNode parent, bool keepPlace = true) => node.SetParent(parent.node, keepPlace);

    [LuaMember("toFront")]
    public void ToFront() => node.ToFront();

    [LuaMember("toBack")]
    public void ToBack() => node.ToBack();

    [LuaMember("destroy")]
    public void Destroy(float afterSeconds = 0)
    {
        if (afterSeconds > 0)
            node.Destroy(afterSeconds);
        else
            node.Destroy();
    }

    [LuaMember("destroyChildren")]
    public void DestroyChildren() => node.DestroyChildren();

    // --- Place

    [LuaMember("x")]
    public float X { get => node.Position.X; set => node.Position = node.Position with { X = value }; }

    [LuaMember("y")]
    public float Y { get => node.Position.Y; set => node.Position = node.Position with { Y = value }; }

    [LuaMember("worldX")]
    public float WorldX { get => node.WorldPosition.X; set => node.WorldPosition = node.WorldPosition with { X = value }; }

    [LuaMember("worldY")]
    public float WorldY { get => node.WorldPosition.Y; set => node.WorldPosition = node.WorldPosition with { Y = value }; }

    [LuaMember("width")]
    public float Width { get => node.Size.X; set => node.Size = node.Size with { X = value }; }

    [LuaMember("height")]
    public float Height { get => node.Size.Y; set => node.Size = node.Size with { Y = value }; }

    [LuaMember("rotation")]
    public float Rotation { get => node.Rotation; set => node.Rotation = value; }

    [LuaMember("scale")]
    public float Scale { get => node.Scale.X; set => node.Scale = new Vector2(value); }

    /// <summary>Of everything from here down.</summary>
    [LuaMember("alpha")]
    public float Alpha { get => node.Alpha; set => node.Alpha = value; }
}
