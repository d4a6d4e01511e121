using System.Collections.Immutable;

namespace LanternTiles.Engine;

/// <summary>
/// A place in the picture with what stands there: behaviours, and further nodes drawn over it in their order.
/// Lengths are design pixels, y up. A position counts from the parent's pivot to this node's pivot.
/// </summary>
public sealed partial class Node : IMortal
{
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

    /// <summary>In drawing order. Each change makes a new array, so that whatever happens meanwhile, a loop walks what stood here at its start.</summary>
    public ImmutableArray<Node> Children { get; private set; } = [];

    /// <summary>Changed in the same way.</summary>
    public ImmutableArray<Behaviour> Behaviours { get; private set; } = [];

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
        Behaviours = Behaviours.Add(behaviour);
        if (IsDestroyed)
            behaviour.End();
        behaviour.Refresh();
        Redraw.Request(this);
        return behaviour;
    }

    public T? Get<T>() where T : class
    {
        foreach (var behaviour in Behaviours)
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
        foreach (var behaviour in Behaviours)
        {
            if (behaviour is T found)
                yield return found;
        }
        foreach (var child in Children)
        {
            foreach (var found in child.AllBelow<T>(alsoHidden))
                yield return found;
        }
    }

    internal void Forget(Behaviour behaviour) => Behaviours = Behaviours.Remove(behaviour);

    private void Forget(Node child) => Children = Children.Remove(child);

    // --- Tree

    /// <summary>A child by name, or by path: "panel/title".</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var found = FindChild(slash < 0 ? path : path.AsSpan(0, slash));
        return slash < 0 ? found : found?.Find(path[(slash + 1)..]);
    }

    private Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in Children)
        {
            if (name.SequenceEqual(child.Name))
                return child;
        }
        return null;
    }

    /// <summary>The first node of that name anywhere below.</summary>
    public Node? FindBelow(string name)
    {
        foreach (var child in Children)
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
        Parent?.Settle(); // it leaves from where it stands by now
        var place = keepPlace ? WorldTransform : default;
        var before = Parent;
        before?.Forget(this);
        Parent = parent;
        parent?.Children = parent.Children.Add(this);
        PlaceChanged();
        if (keepPlace)
            SetWorldTransform(place);
        if (fills)
            SizeChanged();
        RefreshActivity();
        before?.Arrange();
        parent?.Arrange();
        Redraw.Request(this);
    }

    public bool IsBelow(Node other) => this == other || Parent is not null && Parent.IsBelow(other);

    /// <summary>Place among the siblings; higher is drawn later, over the others.</summary>
    public int Index
    {
        get => Parent?.Children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null || IsDestroyed || Index == value)
                return;
            var others = Parent.Children.Remove(this);
            Parent.Children = others.Insert(Math.Clamp(value, 0, others.Length), this);
            Parent.Arrange();
            Redraw.Request(this);
        }
    }

    public void ToFront() => Index = int.MaxValue;
    public void ToBack() => Index = 0;

    /// <summary>Puts the children in another draw order at once.</summary>
    public void SortChildren(Comparison<Node> order)
    {
        Children = [.. Children.Order(Comparer<Node>.Create(order))]; // keeps the order of equals
        Arrange();
        Redraw.Request(this);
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
            parent.Forget(this);
            parent.Arrange();
        }
        Redraw.Request(this);
    }

    /// <summary>Ends this node after a time, whatever becomes of the behaviour that asks for it.</summary>
    public void Destroy(float afterSeconds)
    {
        if (!IsDestroyed)
            Add(new LastWish()).After(afterSeconds, Destroy);
    }

    public void DestroyChildren()
    {
        foreach (var child in Children)
            child.Destroy();
    }

    private void EndAll()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        foreach (var behaviour in Behaviours)
            behaviour.End();
        foreach (var child in Children)
        {
            if (child.Parent == this) // else the end of a sibling has moved it out
                child.EndAll();
        }
        IsActiveInTree = false;
    }

    private void RefreshActivity()
    {
        var active = isActive && !isAsleep && !IsDestroyed && Parent is not { IsActiveInTree: false };
        if (active == IsActiveInTree)
            return;
        IsActiveInTree = active;
        Redraw.Request(this);
        foreach (var behaviour in Behaviours)
        {
            if (IsActiveInTree == active)
                behaviour.Refresh();
        }
        foreach (var child in Children)
        {
            if (IsActiveInTree == active && child.Parent == this)
                child.RefreshActivity();
        }
    }

    private sealed class LastWish : Behaviour;
}
