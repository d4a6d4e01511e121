using Lua;

namespace LanternTiles;

/// <summary>
/// The one event bus. Callbacks run at once, in the order of registration, before the dispatch returns; a failing
/// callback ends the dispatch and its error reaches the sender. Main thread only.
/// </summary>
public class EventManager
{
    private static EventManager? instance;

    private readonly Dictionary<string, List<EventHandler>> dicHandler = [];
    private bool hasLuaEventCenter;

    public static EventManager GetInstance() => instance ??= new EventManager();

    /// <summary>Registers a callback for an owner, who removes it with <see cref="RemoveEventListener(object)"/>.</summary>
    public void AddEventListener(string name, object target, EventHandler.EventCb cb)
    {
        if (!dicHandler.TryGetValue(name, out var handlers))
            dicHandler[name] = handlers = [];
        handlers.Add(new EventHandler(target, cb));
    }

    public void AddEventListener(Enum name, object target, EventHandler.EventCb cb) =>
        AddEventListener(name.ToString(), target, cb);

    /// <summary>The callback gets null when the event carries anything but a T.</summary>
    public void AddEventListener<T>(Enum name, object target, Action<T?> cb) where T : class =>
        AddEventListener(name.ToString(), target, data => cb(data as T));

    /// <summary>Calls with each event of that name that carries a T.</summary>
    public void On<T>(Enum name, object target, Action<T> call) where T : class => AddEventListener<T>(name, target, data =>
    {
        if (data is not null)
            call(data);
    });

    /// <summary>Removes all registrations of an owner.</summary>
    public void RemoveEventListener(object target)
    {
        foreach (var handlers in dicHandler.Values)
            handlers.RemoveAll(handler => ReferenceEquals(handler.target, target));
    }

    /// <summary>Removes everything registered under a name.</summary>
    public void RemoveEventListener(string name) => dicHandler.Remove(name);

    public void ClearEventListener() => dicHandler.Clear();

    public void DispachEvent(string? name, object? data = null)
    {
        if (name is null || !dicHandler.TryGetValue(name, out var handlers))
            return;
        // Walks the live list: what a callback registers under this name still runs in this dispatch.
        for (var i = 0; i < handlers.Count; i++)
            handlers[i].cb(data);
    }

    public void DispachEvent(Enum name, object? data = null) => DispachEvent(name.ToString(), data);

    /// <summary>Hands an event to the scripts' event centre. Until the scripts run, the event is dropped.</summary>
    public void DispachLuaEvent(string name, string? jsonStr = null)
    {
        if (hasLuaEventCenter)
            ScriptHost.CallMethod("EventCenter", "sendLua", name, jsonStr);
    }

    public void DispachLuaEvent(Enum name, string? jsonStr = null) => DispachLuaEvent(name.ToString(), jsonStr);

    /// <summary>Looks for the scripts' event centre; called once, right after the scripts have started.</summary>
    public void initLuaEnv() => hasLuaEventCenter = ScriptHost.Find("EventCenter").Type == LuaValueType.Table;
}

/// <summary>One registration on the bus.</summary>
public record EventHandler(object target, EventHandler.EventCb cb)
{
    public delegate void EventCb(object? data);
}
