namespace LanternTiles.Engine;

/// <summary>
/// A list that may change while it is walked: what is removed is skipped at once, what is added comes with the next walk.
/// </summary>
internal sealed class WalkList<T> where T : class
{
    private readonly List<T?> items = [];
    private int walks;
    private bool hasGaps;

    public void Add(T item) => items.Add(item);

    public void Remove(T item)
    {
        var index = items.IndexOf(item);
        if (index < 0)
            return;
        if (walks == 0)
        {
            items.RemoveAt(index);
            return;
        }
        items[index] = null;
        hasGaps = true;
    }

    /// <summary>An error ends only the call for that item.</summary>
    public void Walk(Action<T> call)
    {
        walks++;
        var end = items.Count;
        for (var i = 0; i < end && i < items.Count; i++)
        {
            if (items[i] is { } item)
                Guard.Call(call, item, item);
        }
        if (--walks == 0 && hasGaps)
        {
            items.RemoveAll(item => item is null);
            hasGaps = false;
        }
    }

    public void Clear() => items.Clear();
}
