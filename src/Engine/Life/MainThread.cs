namespace LanternTiles.Engine;

/// <summary>Actions that workers hand to the main thread. They run in a later frame, an error in one ends only that one.</summary>
public static class MainThread
{
    private readonly record struct Queued(int Frame, double At, Action Call)
    {
        public bool IsDue => Frame < Time.Frame && At <= Time.UnscaledNow;
    }

    private static readonly Lock gate = new();
    private static readonly List<Queued> queued = [];

    /// <summary>Safe on any thread.</summary>
    public static void Post(Action call, float afterSeconds = 0)
    {
        lock (gate)
            queued.Add(new Queued(Time.Frame, Time.UnscaledNow + afterSeconds, call));
    }

    internal static void RunQueued()
    {
        List<Queued> due;
        lock (gate)
        {
            if (queued.Count == 0)
                return;
            due = queued.FindAll(static item => item.IsDue);
            queued.RemoveAll(static item => item.IsDue);
        }
        foreach (var item in due)
            Guard.Call(item.Call);
    }

    internal static void Reset()
    {
        lock (gate)
            queued.Clear();
    }
}
