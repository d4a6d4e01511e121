/*
 * Gathers error entries in a locked queue, whichever thread wrote them, and lets Update move them
 * into a second list that it alone touches. The shown text is rebuilt from that list only when
 * something new has arrived.
 */
namespace LanternTiles;

/// <summary>Shows the latest errors, the newest last.</summary>
public sealed class EditorLogger : Behaviour, IUpdate
{
    private const int maxSaveLogNum = 100, maxDisplayLogNum = 20;

    private readonly Text txtLog = null!;
    private readonly List<string> currentLogs = [];
    private readonly List<LogEntry> threadedLogs = []; // any thread may log

    protected override void Created() => Log.Written += Take;
    protected override void Destroyed() => Log.Written -= Take;

    public void Update()
    {
        lock (threadedLogs)
        {
            if (threadedLogs.Count == 0)
                return;
            currentLogs.AddRange(threadedLogs.Select(entry => entry.Message));
            threadedLogs.Clear();
        }
        // Trims only past 100 entries, then down to the newest 20: with 101, the first 81 go.
        if (currentLogs.Count > maxSaveLogNum)
            currentLogs.RemoveRange(0, currentLogs.Count - maxDisplayLogNum);
        txtLog.Value = string.Join('\n', currentLogs.TakeLast(maxDisplayLogNum));
    }

    private void Take(LogEntry entry)
    {
        if (entry.Level != LogLevel.Error)
            return;
        lock (threadedLogs)
            threadedLogs.Add(entry);
    }
}
