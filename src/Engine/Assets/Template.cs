namespace LanternTiles.Engine;

/// <summary>
/// A view, a scene or a piece of one, written in XML; content/README.md tells how. It is read once and then makes any
/// number of copies. Each stands whole, with its fields and references set, before its first behaviour is created.
/// </summary>
public sealed class Template
{
    private readonly NodePlan root;
    private readonly List<Action> assets;

    internal Template(string file, string xml) => root = TemplateReader.Read(file, xml, out assets);

    public string Name => root.Name;

    /// <summary>Makes a new copy below a parent, in front of what stands there.</summary>
    public Node Make(Node? parent = null) => new TemplateCopy(root).Make(parent);

    /// <summary>Makes a new copy and gives the behaviour of its root that the caller works with.</summary>
    public T Make<T>(Node? parent = null) where T : class =>
        Make(parent).Get<T>() ?? throw new InvalidOperationException($"{Name} has no {typeof(T).Name}");

    /// <summary>Loads all assets that the copies will need. Safe on a worker.</summary>
    public void LoadAssets() => assets.ForEach(load => load());

    /// <summary>What makes a scene, from the template of that name.</summary>
    internal static Action<Node> Scene(string name)
    {
        var scene = Assets.Load<Template>($"Scenes/{name}") ?? throw new FileNotFoundException($"There is no scene {name}");
        scene.LoadAssets();
        return root => scene.Make(root);
    }
}
