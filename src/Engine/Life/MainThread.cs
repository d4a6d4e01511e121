namespace LanternTiles.Engine;

/// <summary>Actions that workers hand to the main thread. They run in a later frame, an error in one ends only that one.</summary>
public static class MainThread
{
    private static readonly Lock gate = new();
    private static readonly List<(double At, Action Call)> queued = [];

    /// <summary>Safe on any thread.</summary>
    public static void Post(Action call, float afterSeconds = 0)
    {
        lock (gate)
            queued.Add((Time.UnscaledNow + afterSeconds, call));
    }

    internal static void RunQueued()
    {
        List<Action> due;
        lock (gate)
        {
            if (queued.Count == 0)
                return;
            due = [.. queued.Where(item => item.At <= Time.UnscaledNow).Select(item => item.Call)];
            queued.RemoveAll(item => item.At <= Time.UnscaledNow);
        }
        foreach (var call in due)
            Guard.Call(call);
    }

    internal static void Reset()
    {
        lock (gate)
            queued.Clear();
    }
}
