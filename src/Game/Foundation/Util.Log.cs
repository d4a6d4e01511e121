/*
 * Messages written with LogF are formatted and handed to Log, which passes errors on in any case
 * and other levels only while isLogOutput is not zero.
 */
namespace LanternTiles;

public static partial class Util
{
    /// <summary>Non-zero lets more than errors into the log.</summary>
    public static int isLogOutput;

    public static void Log(string msg, LogLevel level = LogLevel.Log)
    {
        if (level == LogLevel.Error || isLogOutput != 0)
            Engine.Log.Write(level, msg);
    }

    public static void LogF(string format, params object?[] args) => LogF(LogLevel.Log, format, args);

    /// <summary>
    /// Formats before the level is checked, so a malformed format string throws even while the log
    /// is off.
    /// </summary>
    public static void LogF(LogLevel level, string format, params object?[] args) =>
        Log(string.Format(System.Globalization.CultureInfo.InvariantCulture, format, args), level);
}
