using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace LanternTiles.Engine;

/// <summary>
/// Entries in a database of their own. Each write seals all of them with a hash, as a damaged file often still gives
/// some that look sound.
/// </summary>
internal sealed class StoreFile : IDisposable
{
    private const string SealKey = "";

    private readonly SqliteConnection connection;
    private bool isNew;

    /// <summary>Opens a file; a missing one is made with the first write. Throws when it is damaged or can't be read.</summary>
    public StoreFile(string path)
    {
        isNew = !File.Exists(path);
        if (!isNew && new FileInfo(path).Length == 0)
            throw new InvalidDataException($"{path} is empty");
        connection = new SqliteConnection($"{new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 2 }}");
        try
        {
            connection.Open();
            Run("PRAGMA journal_mode = DELETE"); // with any other a disk that can't be written can't be read either
            Run("PRAGMA synchronous = EXTRA"); // a flushed value survives a power cut too
            if (!isNew)
                Read();
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>What is on the disk.</summary>
    public SortedDictionary<string, string> Entries { get; private set; } = new(StringComparer.Ordinal);

    /// <summary>The disk refuses, or another program does: the file itself is sound. All other errors mean damage.</summary>
    public static bool IsRefusal(Exception error) => error switch
    {
        SqliteException { SqliteExtendedErrorCode: 522 } => false, // the file was cut short
        SqliteException sqlite => sqlite.SqliteErrorCode is 5 or 8 or 10 or 13 or 14,
        _ => error is IOException or UnauthorizedAccessException,
    };

    /// <summary>All changes or none; null deletes. Also without changes it tells whether the disk takes a write.</summary>
    public void Write(IEnumerable<KeyValuePair<string, string?>> changes)
    {
        using var transaction = connection.BeginTransaction();
        if (isNew)
            Run("CREATE TABLE entries (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
        using var set = Prepare("INSERT INTO entries VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = $value", "$key", "$value");
        using var delete = Prepare("DELETE FROM entries WHERE key = $key", "$key");
        var written = new SortedDictionary<string, string>(Entries, StringComparer.Ordinal);
        foreach (var (key, text) in changes)
        {
            if (text is null)
            {
                written.Remove(key);
                Run(delete, key);
                continue;
            }
            written[key] = text;
            Run(set, key, text);
        }
        Run(delete, SealKey); // else an unchanged seal would not be written
        Run(set, SealKey, Seal(written));
        transaction.Commit();
        (Entries, isNew) = (written, false);
    }

    /// <summary>Puts a copy in the place of the old one, which stays until the new one is whole.</summary>
    public void CopyTo(string path)
    {
        var unfinished = path + ".new";
        File.Delete(unfinished);
        using (var copy = Prepare("VACUUM INTO $path", "$path"))
            Run(copy, unfinished);
        File.Move(unfinished, path, overwrite: true);
    }

    public void Dispose() => connection.Dispose();

    internal void Run(string sql)
    {
        using var command = Prepare(sql);
        command.ExecuteNonQuery();
    }

    private static void Run(SqliteCommand command, params ReadOnlySpan<string> values)
    {
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        command.ExecuteNonQuery();
    }

    private SqliteCommand Prepare(string sql, params ReadOnlySpan<string> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var name in parameters)
            command.Parameters.Add(name, SqliteType.Text);
        return command;
    }

    private void Read()
    {
        using (var all = Prepare("SELECT key, value FROM entries"))
        using (var rows = all.ExecuteReader())
        {
            while (rows.Read())
                Entries[rows.GetString(0)] = rows.GetString(1);
        }
        var isSealed = Entries.Remove(SealKey, out var seal);
        if (isSealed ? seal != Seal(Entries) : !IsWhole()) // files of the first versions have no seal
            throw new InvalidDataException("Entries are missing or changed");
    }

    private bool IsWhole()
    {
        using var check = Prepare("PRAGMA integrity_check");
        return check.ExecuteScalar() is "ok";
    }

    private static string Seal(SortedDictionary<string, string> entries)
    {
        var text = new StringBuilder();
        foreach (var (key, value) in entries)
            text.Append(key).Append('\0').Append(value).Append('\0');
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
