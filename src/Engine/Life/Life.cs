namespace LanternTiles.Engine;

/// <summary>Calls the behaviours in their order of creation: first what is new, then the updates.</summary>
internal static class Life
{
    private static readonly List<Behaviour?> waiting = [];
    private static readonly HashSet<Behaviour> known = [];
    private static readonly WalkList<IUpdate> updates = new();
    private static readonly WalkList<ILateUpdate> lateUpdates = new();

    /// <summary>A behaviour runs for the first time, or again.</summary>
    public static void Join(Behaviour behaviour)
    {
        if (known.Add(behaviour))
            waiting.Add(behaviour);
    }

    public static void Leave(Behaviour behaviour)
    {
        if (!known.Remove(behaviour))
            return;
        if (waiting.IndexOf(behaviour) is >= 0 and var place)
            waiting[place] = null;
        if (behaviour is IUpdate update)
            updates.Remove(update);
        if (behaviour is ILateUpdate late)
            lateUpdates.Remove(late);
    }

    /// <summary>Starts all new behaviours, also those that are made by it.</summary>
    public static void StartNew()
    {
        for (var i = 0; i < waiting.Count; i++)
        {
            if (waiting[i] is not { } behaviour)
                continue;
            waiting[i] = null;
            if (!behaviour.IsRunning)
            {
                known.Remove(behaviour); // hidden again before its start: it joins anew when it is shown
                continue;
            }
            if (behaviour is IUpdate update)
                updates.Add(update);
            if (behaviour is ILateUpdate late)
                lateUpdates.Add(late);
            behaviour.CallStarted();
        }
        waiting.Clear();
    }

    public static void Update() => updates.Walk(static update =>
    {
        if (((Behaviour)update).IsRunning)
            update.Update();
    });

    public static void LateUpdate() => lateUpdates.Walk(static late =>
    {
        if (((Behaviour)late).IsRunning)
            late.LateUpdate();
    });

    public static void Reset()
    {
        waiting.Clear();
        known.Clear();
        updates.Clear();
        lateUpdates.Clear();
    }
}
