using System.Globalization;

namespace LanternTiles.Engine;

/// <summary>
/// Text by key that outlives the program. All is kept in memory; the loop calls <see cref="Flush"/> at the end of each
/// frame, which hands what changed to the disk as one whole, so that a kill at any moment leaves no half frame behind.
/// </summary>
public static class Store
{
    private static readonly Lock gate = new();
    private static readonly Dictionary<string, string> values = [];
    private static readonly Dictionary<string, string?> changes = []; // of this frame; null: deleted
    private static readonly Dictionary<string, string?> due = []; // of whole frames, not yet on the disk
    private static Task writing = Task.CompletedTask;
    private static bool hasFailed;

    internal static StoreFile? File { get; private set; }

    /// <summary>There is a file that can't be read or understood. This run doesn't touch it.</summary>
    public static bool IsLeftAlone { get; private set; }

    /// <summary>False while changes don't reach the disk. They are tried again with each later one.</summary>
    public static bool CanSave => !IsLeftAlone && !hasFailed;

    /// <summary>Opens the store in this folder, which is made when missing. Without a folder it lives in memory only.</summary>
    public static StoreOpening Open(string? folder)
    {
        Close();
        if (folder is null)
            return StoreOpening.Fine;
        var found = new StoreFolder(folder);
        var result = found.Open();
        lock (gate)
        {
            File = found.File;
            IsLeftAlone = found.IsUnread;
            hasFailed = result == StoreOpening.CantSave;
            foreach (var (key, text) in found.Entries)
                values[key] = text;
        }
        if (result != StoreOpening.CantSave)
            writing = Task.Run(found.KeepCopy);
        return result;
    }

    /// <summary>Leaves the disk as it was before this frame until the store is opened again. For content that can't be understood.</summary>
    public static void StopSaving()
    {
        writing.Wait();
        lock (gate)
        {
            changes.Clear();
            IsLeftAlone = true;
            File?.Dispose();
            File = null;
        }
    }

    /// <summary>Writes what is left and forgets everything.</summary>
    public static void Close()
    {
        Flush(wait: true);
        lock (gate)
        {
            File?.Dispose();
            File = null;
            IsLeftAlone = hasFailed = false;
            values.Clear();
            due.Clear();
        }
    }

    public static bool Has(string key)
    {
        lock (gate)
            return values.ContainsKey(key);
    }

    /// <summary>The text of a key, also when it is empty; the other text when there is none.</summary>
    public static string Get(string key, string absent = "")
    {
        lock (gate)
            return values.GetValueOrDefault(key, absent);
    }

    public static int GetInt(string key, int absent = 0) =>
        int.TryParse(Get(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : absent;

    public static void Set(string key, int number) => Set(key, number.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, string text)
    {
        lock (gate)
        {
            if (values.TryGetValue(key, out var old) && old == text)
                return;
            values[key] = text;
            changes[key] = text;
        }
    }

    public static void Delete(string key)
    {
        lock (gate)
        {
            if (values.Remove(key))
                changes[key] = null;
        }
    }

    /// <summary>Writes all changes in the background, or until they are on the disk. False when that failed: they stay due.</summary>
    public static bool Flush(bool wait = false)
    {
        lock (gate)
        {
            if (changes.Count > 0 || wait && due.Count > 0)
                writing = writing.ContinueWith(_ => Write(), TaskScheduler.Default);
            foreach (var (key, text) in changes)
                due[key] = text;
            changes.Clear();
        }
        if (!wait)
            return true;
        writing.Wait();
        lock (gate)
            return due.Count == 0 && CanSave;
    }

    /// <summary>Runs on a worker, one at a time.</summary>
    private static void Write()
    {
        KeyValuePair<string, string?>[] batch;
        lock (gate)
        {
            batch = [.. due];
            due.Clear();
        }
        if (File is null || batch.Length == 0)
            return;
        try
        {
            File.Write(batch);
            hasFailed = false;
        }
        catch (Exception error)
        {
            Log.Exception(error, "Saving");
            hasFailed = true;
            lock (gate)
                foreach (var (key, text) in batch)
                    due.TryAdd(key, text); // tried again with the next change
        }
    }
}
