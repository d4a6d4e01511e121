using System.Globalization;
using Microsoft.Data.Sqlite;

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
    private static SqliteConnection? file;

    /// <summary>Opens the store in this folder, which is made when missing. Without a folder it lives in memory only.</summary>
    public static void Open(string? folder)
    {
        Close();
        if (folder == null)
            return;
        Directory.CreateDirectory(folder);
        var path = Path.Combine(folder, "store.db");
        try
        {
            Read(path);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is 11 or 26) // damaged, or no database at all
        {
            Log.Exception(error, $"{path} can't be read and is kept as {path}.damaged");
            file?.Dispose();
            values.Clear();
            foreach (var part in new[] { "", "-wal", "-shm" })
                if (File.Exists(path + part))
                    File.Move(path + part, path + ".damaged" + part, overwrite: true);
            Read(path);
        }
    }

    /// <summary>Writes what is left and forgets everything.</summary>
    public static void Close()
    {
        Flush(wait: true);
        lock (gate)
        {
            file?.Dispose();
            file = null;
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
            return due.Count == 0;
    }

    private static void Read(string path)
    {
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        file.Open();
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL"); // a flushed value survives a power cut too
        Run("CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");

        using var all = file.CreateCommand();
        all.CommandText = "SELECT key, value FROM entries";
        using var rows = all.ExecuteReader();
        while (rows.Read())
            values[rows.GetString(0)] = rows.GetString(1);
    }

    private static void Run(string sql)
    {
        using var command = file!.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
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
        if (file == null || batch.Length == 0)
            return;
        try
        {
            WriteBatch(file, batch);
        }
        catch (SqliteException error)
        {
            Log.Exception(error, "Saving");
            lock (gate)
                foreach (var (key, text) in batch)
                    due.TryAdd(key, text); // tried again with the next change
        }
    }

    private static void WriteBatch(SqliteConnection file, KeyValuePair<string, string?>[] batch)
    {
        using var transaction = file.BeginTransaction();
        using var set = file.CreateCommand();
        set.CommandText = "INSERT INTO entries VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = $value";
        var setKey = set.Parameters.Add("$key", SqliteType.Text);
        var setValue = set.Parameters.Add("$value", SqliteType.Text);
        using var delete = file.CreateCommand();
        delete.CommandText = "DELETE FROM entries WHERE key = $key";
        var deleteKey = delete.Parameters.Add("$key", SqliteType.Text);

        foreach (var (key, text) in batch)
        {
            if (text == null)
            {
                deleteKey.Value = key;
                delete.ExecuteNonQuery();
                continue;
            }
            setKey.Value = key;
            setValue.Value = text;
            set.ExecuteNonQuery();
        }
        transaction.Commit();
    }
}
