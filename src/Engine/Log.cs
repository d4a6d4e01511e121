namespace LanternTiles.Engine;

public enum LogLevel
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

public readonly record struct LogEntry(LogLevel Level, string Message);

/// <summary>The one place where everything that is logged passes. Safe on any thread.</summary>
public static class Log
{
    /// <summary>Receives every entry. The desktop program prints them, tests read them.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message) => Write(LogLevel.Log, message);
    public static void Warning(string message) => Write(LogLevel.Warning, message);
    public static void Error(string message) => Write(LogLevel.Error, message);

    public static void Exception(Exception error, string? during = null) =>
        Write(LogLevel.Exception, during is null ? error.ToString() : $"{during}: {error}");

    public static void Write(LogLevel level, string message) => Written?.Invoke(new LogEntry(level, message));
}
