namespace LanternTiles;

/// <summary>The services that learn how the game is played.</summary>
public enum EventService
{
    /// <summary>Counts what happens on the road through the game.</summary>
    Analytics,

    /// <summary>Tells what players do and what they have.</summary>
    Product,

    /// <summary>Keeps each event as it was sent.</summary>
    Tracking,

    /// <summary>Knows which advertisement brought the player here.</summary>
    Attribution,
}

/// <summary>One piece of an event or of what is known of a player: a text, a whole number or a fraction.</summary>
public readonly record struct Parameter(string Name, object Value)
{
    public static Parameter Create(string name, string value) => new(name, value);
    public static Parameter Create(string name, long value) => new(name, value);
    public static Parameter Create(string name, double value) => new(name, value);
}

/// <summary>
/// Takes the events of all four services. The game never waits for it, and none of its errors reaches the sender of an event.
/// </summary>
public interface IEventSink
{
    void Log(EventService service, string name, Parameter[] parameters);

    /// <summary>What is known of the player from now on, until another value of the same name comes.</summary>
    void SetUser(EventService service, Parameter[] properties);

    /// <summary>Called when the program ends. Events that are still on their way have half a second.</summary>
    void Close();
}

/// <summary>The way to the four services. It is closed until the player has agreed, and what comes before is forgotten.</summary>
public static class EventServices
{
    /// <summary>The setting that names the file or the collector for all events.</summary>
    public const string SETTING = "Events";

    /// <summary>How long quitting waits for the last events at most.</summary>
    public static readonly TimeSpan LastWait = TimeSpan.FromSeconds(0.5);

    private static readonly HashSet<EventService> open = [];

    /// <summary>The one place that chooses where events go.</summary>
    internal static IEventSink Sink { get; set; } = new NoEvents();

    public static void Start()
    {
        if (ServiceSettings.Get(SETTING) is not { Length: > 0 } place)
            return;
        try
        {
            Sink = place.Contains("://") ? new EventCollector(AWS3Manager.Check(place)) : new EventFile(Path.Combine(UserFolder.Current, place));
        }
        catch (System.Exception error)
        {
            ServiceSettings.Fail(SETTING, error.Message);
        }
    }

    /// <returns>The service was opened by this call.</returns>
    public static bool SetOpen(EventService service, bool isOpen)
    {
        if (isOpen)
            return open.Add(service);
        open.Remove(service);
        return false;
    }

    /// <returns>The event was taken.</returns>
    public static bool Log(EventService service, string name, params Parameter[] parameters)
    {
        if (!open.Contains(service))
            return false;
        Guard.Call(() => Sink.Log(service, name, parameters));
        return true;
    }

    public static bool Log(EventService service, string name, IEnumerable<KeyValuePair<string, object>> properties) =>
        Log(service, name, ToParameters(properties));

    public static void SetUser(EventService service, params Parameter[] properties)
    {
        if (open.Contains(service))
            Guard.Call(() => Sink.SetUser(service, properties));
    }

    internal static Parameter[] ToParameters(IEnumerable<KeyValuePair<string, object>> properties) =>
        [.. properties.Select(property => new Parameter(property.Key, property.Value))];
}

/// <summary>As shipped: what happens here stays here.</summary>
public class NoEvents : IEventSink
{
    public void Log(EventService service, string name, Parameter[] parameters) { }
    public void SetUser(EventService service, Parameter[] properties) { }
    public void Close() { }
}
