namespace LanternTiles;

/// <summary>The front of the cloud back end: remote configuration, analytics, messages.</summary>
public partial class FirebaseManager
{
    private static readonly FirebaseManager instance = new();

    public static FirebaseManager GetInstance() => instance; // TODO: a surviving behaviour that fetches the remote values

    /// <summary>Sends an analytics event.</summary>
    public static void LogEvent(string name) { } // TODO

    public static void LogLoadingEvent(string content) => EventManager.GetInstance().DispachEvent(
        EventConfig.GAME.LOG_EVENT, new EVTLogEvent { prefix = "Loading_", eventName = content });
}
