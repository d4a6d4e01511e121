namespace LanternTiles;

/// <summary>Keeps objects that were handed back, to hand them out again.</summary>
public class ObjectPool<T>
{
    public const int DefaultCapacity = 4;
    public const int DefaultIdle = 100;

    private readonly List<T> objects;
    private readonly Func<T>? creator;
    private readonly Action<T>? destroyer;
    private readonly Action<T>? reuser;
    private readonly Action<T>? unuser;

    /// <param name="creator">Makes a new object.</param>
    /// <param name="destroyer">Disposes of an object that the pool drops.</param>
    /// <param name="reuser">Prepares an object as it is handed out.</param>
    /// <param name="unuser">Cleans an object as it comes back.</param>
    public ObjectPool(Func<T>? creator = null, Action<T>? destroyer = null, Action<T>? reuser = null, Action<T>? unuser = null)
        : this(DefaultCapacity, creator, destroyer, reuser, unuser)
    {
    }

    public ObjectPool(
        int capacity, Func<T>? creator = null, Action<T>? destroyer = null, Action<T>? reuser = null, Action<T>? unuser = null)
    {
        objects = new List<T>(capacity);
        this.creator = creator;
        this.destroyer = destroyer;
        this.reuser = reuser;
        this.unuser = unuser;
    }

    /// <summary>A returned object is dropped when more than this many are idle already.</summary>
    public int MaxIdle { get; set; } = DefaultIdle;

    /// <summary>How many objects are idle.</summary>
    public int Count => objects.Count;

    /// <summary>How many objects are handed out.</summary>
    public int UsingCount { get; private set; }

    /// <summary>An idle object or a new one; nothing when there is neither an idle one nor a creator.</summary>
    public T? Get()
    {
        UsingCount++;
        T? item;
        if (objects.Count > 0)
        {
            item = objects[^1];
            objects.RemoveAt(objects.Count - 1);
        }
        else
        {
            item = Create();
        }

        if (item is not null)
            reuser?.Invoke(item);
        return item;
    }

    public void Put(T item)
    {
        UsingCount--;
        unuser?.Invoke(item);
        if (objects.Count > MaxIdle)
            destroyer?.Invoke(item);
        else
            objects.Add(item);
    }

    /// <summary>Makes objects until <paramref name="count"/> are idle.</summary>
    public void Reserve(int count)
    {
        objects.EnsureCapacity(count);
        while (objects.Count < count)
            objects.Add(Create()!);
    }

    public void Clear()
    {
        if (destroyer is not null)
            objects.ForEach(destroyer);
        objects.Clear();
    }

    private T? Create() => creator is null ? default : creator();
}
