using System.Numerics;

namespace LanternTiles.Engine;

// Where a node stands, how large it is, and how it passes light and touches on to what is below it.
public sealed partial class Node
{
    private Vector2 position;
    private float rotation;
    private Vector2 scale = Vector2.One;
    private Vector2 size;
    private Vector2 pivot = new(0.5f);
    private bool fills;
    private float alpha = 1;
    private Matrix3x2 world;
    private bool isWorldKnown;

    /// <summary>From the parent's pivot to this node's pivot.</summary>
    public Vector2 Position
    {
        get
        {
            Parent?.Settle();
            return fills && Parent is not null ? (pivot - Parent.pivot) * Parent.Size : position;
        }
        set
        {
            Parent?.Settle();
            Set(ref position, value);
        }
    }

    /// <summary>Degrees, counter-clockwise, as given: 360 is a full turn.</summary>
    public float Rotation
    {
        get => rotation;
        set => Set(ref rotation, value);
    }

    public Vector2 Scale
    {
        get => scale;
        set => Set(ref scale, value);
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            return fills && Parent is not null ? Parent.Size : size;
        }
        set
        {
            if (Set(ref size, value))
                SizeChanged();
        }
    }

    /// <summary>The point of the rectangle that is placed, turned and scaled about: (0,0) lower left, (1,1) upper right.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            if (Set(ref pivot, value))
                Parent?.Arrange();
        }
    }

    /// <summary>Takes the parent's rectangle.</summary>
    public bool Fills
    {
        get => fills;
        set
        {
            if (Set(ref fills, value))
                SizeChanged();
        }
    }

    /// <summary>Multiplies into every picture and text from here down.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            Redraw.Request(this);
        }
    }

    /// <summary>False: nothing from here down can be hit.</summary>
    public bool TakesHits { get; set; } = true;

    /// <summary>False: controls from here down are hit but don't react.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>The alpha, hits and use of the nodes above don't count here.</summary>
    public bool IgnoresGroupsAbove { get; set; }

    /// <summary>Makes this node a canvas of its own, drawn and hit by this order instead of its place in the tree.</summary>
    public int? SortingOrder
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Redraw.Request(this);
        }
    }

    /// <summary>Where a shake has it now, and where it belongs: another one may begin before the first ends, or after that was killed.</summary>
    internal (Vector2? Home, Vector2 Now) Shaken { get; set; }

    /// <summary>The rectangle, seen from this node's pivot.</summary>
    public Rect Rect => new(-pivot * Size, Size);

    public Matrix3x2 LocalTransform =>
        Matrix3x2.CreateScale(scale)
        * Matrix3x2.CreateRotation(rotation * MathF.PI / 180)
        * Matrix3x2.CreateTranslation(Position);

    /// <summary>From local points to the screen's design pixels, which count from its lower left corner.</summary>
    public Matrix3x2 WorldTransform
    {
        get
        {
            if (isWorldKnown)
                return world;
            world = Parent is null ? LocalTransform : LocalTransform * Parent.WorldTransform;
            isWorldKnown = true;
            return world;
        }
    }

    public Vector2 WorldPosition
    {
        get => WorldTransform.Translation;
        set => Position = Parent?.ToLocal(value) ?? value;
    }

    /// <summary>Size on screen of one unit of this node.</summary>
    public Vector2 WorldScale => Parent is null ? scale : scale * Parent.WorldScale;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldTransform);

    public Vector2 ToLocal(Vector2 world) => TryToLocal(world, out var local) ? local : Vector2.Zero;

    /// <summary>False for a node without any size on screen: no point of the screen lies in it.</summary>
    public bool TryToLocal(Vector2 world, out Vector2 local)
    {
        var isSeen = Matrix3x2.Invert(WorldTransform, out var inverse);
        local = isSeen ? Vector2.Transform(world, inverse) : default;
        return isSeen;
    }

    /// <summary>Is the point of the screen inside this node's rectangle?</summary>
    public bool Contains(Vector2 world) => TryToLocal(world, out var local) && Rect.Contains(local);

    /// <summary>Alpha with that of all groups above.</summary>
    public float AlphaInTree => Parent is null || IgnoresGroupsAbove ? alpha : alpha * Parent.AlphaInTree;

    public bool TakesHitsInTree => TakesHits && (IgnoresGroupsAbove || Parent is not { TakesHitsInTree: false });
    public bool IsInteractableInTree => IsInteractable && (IgnoresGroupsAbove || Parent is not { IsInteractableInTree: false });

    private void SetWorldTransform(Matrix3x2 target)
    {
        var local = Parent is not null && Matrix3x2.Invert(Parent.WorldTransform, out var inverse) ? target * inverse : target;
        position = local.Translation;
        var x = new Vector2(local.M11, local.M12);
        var turn = scale.X < 0 ? MathF.Atan2(-x.Y, -x.X) : MathF.Atan2(x.Y, x.X);
        // The nearest number of full turns to what it was, since tweens turn by the numbers.
        var degrees = turn * 180 / MathF.PI;
        rotation = degrees + 360 * MathF.Round((rotation - degrees) / 360);
        var height = local.GetDeterminant() / (x.Length() is > 0 and var length ? length : 1);
        scale = scale.X < 0 ? new Vector2(-x.Length(), -height) : new Vector2(x.Length(), height);
        PlaceChanged();
    }

    private bool Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return false;
        field = value;
        PlaceChanged();
        return true;
    }

    private void PlaceChanged()
    {
        Redraw.Request(this);
        ForgetWorld();
    }

    private void ForgetWorld()
    {
        if (!isWorldKnown)
            return; // then nothing below knows it either
        isWorldKnown = false;
        foreach (var child in Children)
            child.ForgetWorld();
    }

    private void SizeChanged()
    {
        Parent?.Arrange();
        Arrange();
        foreach (var child in Children)
        {
            if (child.fills)
            {
                child.PlaceChanged();
                child.SizeChanged();
            }
        }
    }
}
