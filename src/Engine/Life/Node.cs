namespace LanternTiles.Engine;

/// <summary>
/// A place in the picture with what stands there: behaviours, and further nodes drawn over it in their order.
/// Lengths are design pixels, y up. A position counts from the parent's pivot to this node's pivot.
/// </summary>
public sealed partial class Node : IMortal
{
    private readonly List<Behaviour> behaviours = [];
    private readonly List<Node> children = [];
    private bool isActive = true;
    private bool isAsleep;

    /// <summary>A node without a parent counts as active.</summary>
    public Node(string name = "", Node? parent = null)
    {
        Name = name;
        IsActiveInTree = true;
        if (parent is not null)
            SetParent(parent, keepPlace: false);
    }

    public string Name { get; set; }
    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => children;
    public IReadOnlyList<Behaviour> Behaviours => behaviours;
    public bool IsDestroyed { get; private set; }

    /// <summary>This node's own flag; it shows only when all above it are active too.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value)
                return;
            isActive = value;
            RefreshActivity();
            Parent?.Arrange();
        }
    }

    public bool IsActiveInTree { get; private set; }

    /// <summary>Everything below runs on unscaled time.</summary>
    public bool IsUnscaled { get; set; }

    public bool IsUnscaledInTree => IsUnscaled || Parent is { IsUnscaledInTree: true };

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    /// <summary>A node that is built whole before its behaviours are created; <see cref="Wake"/> does that.</summary>
    internal static Node Asleep(string name) => new(name) { isAsleep = true, IsActiveInTree = false };

    internal void Wake()
    {
        isAsleep = false;
        RefreshActivity();
    }

    // --- Behaviours

    public T Add<T>() where T : Behaviour, new() => Add(new T());

    /// <summary>Adds a behaviour whose fields are set already.</summary>
    public T Add<T>(T behaviour) where T : Behaviour
    {
        behaviour.Node = this;
        behaviours.Add(behaviour);
        if (IsDestroyed)
            behaviour.End();
        behaviour.Refresh();
        Redraw.Request();
        return behaviour;
    }

    public T? Get<T>() where T : class
    {
        foreach (var behaviour in behaviours)
        {
            if (behaviour is T found)
                return found;
        }
        return null;
    }

    /// <summary>The first one on this node or below, in draw order.</summary>
    public T? GetBelow<T>(bool alsoHidden = true) where T : class => AllBelow<T>(alsoHidden).FirstOrDefault();

    /// <summary>The nearest one on this node or above.</summary>
    public T? GetAbove<T>() where T : class => Get<T>() ?? Parent?.GetAbove<T>();

    public IEnumerable<T> AllBelow<T>(bool alsoHidden = true) where T : class
    {
        if (!alsoHidden && !IsActiveInTree)
            yield break;
        foreach (var found in behaviours.OfType<T>().ToArray())
            yield return found;
        foreach (var child in children.ToArray())
        {
            foreach (var found in child.AllBelow<T>(alsoHidden))
                yield return found;
        }
    }

    internal void Forget(Behaviour behaviour) => behaviours.Remove(behaviour);

    // --- Tree

    /// <summary>A child by name, or by path: "panel/title".</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        var found = children.Find(child => child.Name == name);
        return slash < 0 ? found : found?.Find(path[(slash + 1)..]);
    }

    /// <summary>The first node of that name anywhere below.</summary>
    public Node? FindBelow(string name)
    {
        foreach (var child in children)
        {
            if ((child.Name == name ? child : child.FindBelow(name)) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Moves to another parent, in front of its children: at the same place on screen, or with the same local values.</summary>
    public void SetParent(Node? parent, bool keepPlace = true)
    {
        if (parent == Parent || IsDestroyed)
            return;
        if (parent is { IsDestroyed: true } || parent is not null && parent.IsBelow(this))
            throw new InvalidOperationException($"{this} cannot move below {parent}");
        var place = keepPlace ? WorldTransform : default;
        var before = Parent;
        before?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        PlaceChanged();
        if (keepPlace)
            SetWorldTransform(place);
        if (fills)
            SizeChanged();
        RefreshActivity();
        before?.Arrange();
        parent?.Arrange();
        Redraw.Request();
    }

    public bool IsBelow(Node other) => this == other || Parent is not null && Parent.IsBelow(other);

    /// <summary>Place among the siblings; higher is drawn later, over the others.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null || Index == value)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.Arrange();
            Redraw.Request();
        }
    }

    public void ToFront() => Index = int.MaxValue;
    public void ToBack() => Index = 0;

    /// <summary>Puts the children in another draw order at once.</summary>
    public void SortChildren(Comparison<Node> order)
    {
        var sorted = children.Order(Comparer<Node>.Create(order)).ToArray(); // keeps the order of equals
        children.Clear();
        children.AddRange(sorted);
        Arrange();
        Redraw.Request();
    }

    // --- End

    /// <summary>Ends this node with everything below it, at once.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        EndAll();
        if (Parent is { IsDestroyed: false } parent)
        {
            parent.children.Remove(this);
            parent.Arrange();
        }
        Redraw.Request();
    }

    /// <summary>Ends this node after a time, whatever becomes of the behaviour that asks for it.</summary>
    public void Destroy(float afterSeconds)
    {
        if (!IsDestroyed)
            Add(new LastWish()).After(afterSeconds, Destroy);
    }

    public void DestroyChildren()
    {
        foreach (var child in children.ToArray())
            child.Destroy();
    }

    private void EndAll()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        foreach (var behaviour in behaviours.ToArray())
            behaviour.End();
        foreach (var child in children.ToArray())
            child.EndAll();
        IsActiveInTree = false;
    }

    private void RefreshActivity()
    {
        var active = isActive && !isAsleep && !IsDestroyed && Parent is not { IsActiveInTree: false };
        if (active == IsActiveInTree)
            return;
        IsActiveInTree = active;
        Redraw.Request();
        foreach (var behaviour in behaviours.ToArray())
        {
            if (IsActiveInTree == active)
                behaviour.Refresh();
        }
        foreach (var child in children.ToArray())
        {
            if (IsActiveInTree == active && child.Parent == this)
                child.RefreshActivity();
        }
    }

    private sealed class LastWish : Behaviour;
}
