namespace LanternTiles.Engine;

/// <summary>
/// Calls the player back while the window is minimised. Whoever plays needs no call: what is due then is dropped. With the
/// program closed nothing comes.
/// </summary>
public static class Reminders
{
    private readonly record struct Reminder(int Id, string Title, string Text, DateTime Due);

    private static readonly List<Reminder> planned = [];
    private static int lastId;

    /// <summary>Shows a reminder: title and text.</summary>
    public static event Action<string, string>? Called;

    /// <returns>A number by which it is taken off. None comes twice, also not in later runs of the program.</returns>
    public static int Plan(string title, string text, double seconds)
    {
        lastId = Math.Max(lastId + 1, (int)(Time.UtcNow - new DateTime(2020, 1, 1)).TotalSeconds);
        planned.Add(new(lastId, title, text, Time.UtcNow.AddSeconds(seconds)));
        return lastId;
    }

    public static void Cancel(int id) => planned.RemoveAll(reminder => reminder.Id == id);

    /// <summary>Drops what came due while the player was playing. Called when the window is minimised.</summary>
    internal static void DropDue() => planned.RemoveAll(IsDue);

    /// <summary>The host asks for it now and then while the window is minimised.</summary>
    internal static void CallDue()
    {
        foreach (var reminder in planned.FindAll(IsDue))
        {
            planned.Remove(reminder);
            Guard.Call(() => Called?.Invoke(reminder.Title, reminder.Text));
        }
    }

    private static bool IsDue(Reminder reminder) => reminder.Due <= Time.UtcNow;
}
