namespace LanternTiles;

/// <summary>Shows the latest errors, and what the editor tells of its work, the newest last.</summary>
public sealed class EditorLogger : Behaviour, IUpdate
{
    private const int maxSaveLogNum = 100, maxDisplayLogNum = 20;

    private static event Action<string>? Told;

    private readonly Text txtLog = null!;
    private readonly List<string> currentLogs = [];
    private readonly List<string> threadedLogs = []; // any thread may log

    /// <summary>Answers the designer: a line of the log that is shown though it is no error.</summary>
    public static void Tell(string message)
    {
        Util.Log(message);
        Told?.Invoke(message);
    }

    protected override void Created()
    {
        Log.Written += Take;
        Told += Add;
    }

    protected override void Destroyed()
    {
        Log.Written -= Take;
        Told -= Add;
    }

    public void Update()
    {
        lock (threadedLogs)
        {
            if (threadedLogs.Count == 0)
                return;
            currentLogs.AddRange(threadedLogs);
            threadedLogs.Clear();
        }
        if (currentLogs.Count > maxSaveLogNum)
            currentLogs.RemoveRange(0, currentLogs.Count - maxDisplayLogNum);
        txtLog.Value = string.Join('\n', currentLogs.TakeLast(maxDisplayLogNum));
    }

    private void Take(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            Add(entry.Message);
    }

    private void Add(string message)
    {
        lock (threadedLogs)
            threadedLogs.Add(message);
    }
}
