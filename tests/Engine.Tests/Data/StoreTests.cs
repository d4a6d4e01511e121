/*
 * Checks that the key-value store keeps its entries through closing, damage, a full disk, a locked
 * file and a killed process. The tests share the static Store but work in a temporary folder of
 * their own, and they reopen the store to see what really reached the disk. Fill writes a known
 * state, a run number and 300 entries that carry it, so that a mix of two states shows; Damage
 * spoils a copy of such a file in one of five ways. For the kill test this same program is started
 * again, and WriteUntilKilled turns that process into a writer when an environment variable names
 * a folder.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public sealed class StoreTests : IDisposable
{
    private const string WriterFolder = "LANTERN_TEST_STORE_WRITER";

    private readonly string folder = Directory.CreateTempSubdirectory("store").FullName;

    public void Dispose()
    {
        // The store is closed before its folder is deleted, because an open database would still
        // hold files in there.
        Store.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Keeps_texts_between_runs_and_tells_absent_from_empty()
    {
        Store.Open(Path.Combine(folder, "made/when missing"));
        Store.Set("empty", "");
        Store.Set("text", "'灯笼'; DROP TABLE entries");
        Store.Set("number", -12);
        Store.Set("gone", "x");
        Store.Flush();
        // These two changes are not flushed, so the next Open has to write them while it closes
        // the old store. Otherwise "gone" would be back and the number would still be -12.
        Store.Delete("gone");
        Store.Set("number", -13);

        Store.Open(Path.Combine(folder, "made/when missing")); // closes first
        Assert.Equal((true, false), (Store.Has("empty"), Store.Has("gone")));
        Assert.Equal(("", "absent"), (Store.Get("empty", "absent"), Store.Get("gone", "absent")));
        Assert.Equal("'灯笼'; DROP TABLE entries", Store.Get("text"));
        // A text that is no number gives the fallback, just like a missing key: "" gives 4 and the
        // long text gives 5.
        Assert.Equal((-13, 4, 5), (Store.GetInt("number"), Store.GetInt("empty", 4), Store.GetInt("text", 5)));

        Store.Open(null);
        Assert.False(Store.Has("text"));
    }

    [Fact]
    public void Lies_in_the_data_folder_of_the_user_which_is_made_when_missing()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "XDG_DATA_HOME counts on Linux only");
        var before = Environment.GetEnvironmentVariable("XDG_DATA_HOME");
        var data = Path.Combine(folder, "data");
        // The variable belongs to the whole process, so the finally block puts the old value back
        // even when an assertion fails.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", data);
        try
        {
            Assert.Equal(Path.Combine(data, "Lanterns"), UserFolder.Of("Lanterns"));
            Assert.True(Directory.Exists(Path.Combine(data, "Lanterns")));
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", before);
        }
    }

    /// <summary>Cuts, empties, overwrites and exchanges parts of the file. Half of it would still give entries.</summary>
    [Fact]
    public void A_damaged_file_gives_all_or_the_last_good_start()
    {
        Fill(1);
        Fill(2); // with the copy of 1
        var sound = File.ReadAllBytes(StorePath);
        var copy = File.ReadAllBytes(CopyPath);
        var chance = new Random(5);
        var found = new int[3];
        for (var way = 0; way < 150; way++)
        {
            // Both files are laid down anew in each round, since the round before has opened,
            // perhaps replaced, and written to them.
            File.WriteAllBytes(StorePath, Damage(sound, way, chance));
            File.WriteAllBytes(CopyPath, copy);
            var result = Store.Open(folder);
            var run = Store.GetInt("run");
            // Fine is accepted only with the complete second run, any other result only with the
            // first. Fine can still happen after damage, as way 2 may copy a page onto itself.
            Assert.True(run == (result == StoreOpening.Fine ? 2 : 1), $"way {way}: {result} with run {run}");
            Assert.All(Enumerable.Range(0, 300), i => Assert.Equal($"{run} {i}", Store.Get("K" + i)));
            found[(int)result]++;
            // After a recovery the store has to take and save new values again, not only show the
            // old ones.
            Store.Set("more", way);
            Assert.True(Store.Flush(wait: true));
            Store.Close();
        }
        Assert.Equal(0, found[(int)StoreOpening.CantSave]);
        Assert.InRange(found[(int)StoreOpening.Recovered], 100, 150);
    }

    private string StorePath => Path.Combine(folder, "store.db");
    private string CopyPath => Path.Combine(folder, "store.good.db");

    /// <summary>
    /// Closing at the end matters: a second Fill opens a finished file, and that leaves the state
    /// of the first one in the copy.
    /// </summary>
    private void Fill(int run)
    {
        Store.Open(folder);
        Store.Set("run", run);
        for (var i = 0; i < 300; i++)
            Store.Set("K" + i, $"{run} {i}");
        Store.Close();
    }

    /// <summary>
    /// Works on a clone, so the sound bytes serve all 150 ways, 30 of each kind. The caller's
    /// Random has a fixed seed, which makes a failing way repeatable.
    /// </summary>
    private static byte[] Damage(byte[] sound, int way, Random chance)
    {
        var bytes = (byte[])sound.Clone();
        var (page, other) = (chance.Next(bytes.Length / 4096) * 4096, chance.Next(bytes.Length / 4096) * 4096);
        switch (way % 5)
        {
            case 0:
                // The early ways cut inside the first bytes: way 0 leaves an empty file, way 5
                // leaves 15 bytes and way 45 leaves 135. From way 50 on the cut may fall anywhere.
                return bytes[..(way < 50 ? way * 3 : chance.Next(bytes.Length))];
            case 1:
                Array.Clear(bytes, page, 4096);
                break;
            case 2:
                bytes.AsSpan(page, 4096).CopyTo(bytes.AsSpan(other));
                break;
            case 3:
                chance.NextBytes(bytes.AsSpan(chance.Next(bytes.Length - 64), 64));
                break;
            case 4:
                bytes[chance.Next(bytes.Length)] ^= (byte)(1 << chance.Next(8));
                break;
        }
        return bytes;
    }

    [Fact]
    public void Without_a_sound_copy_a_damaged_file_is_kept_aside()
    {
        File.WriteAllText(StorePath, new string('?', 5000));
        File.WriteAllText(CopyPath, "?");
        Assert.Equal(StoreOpening.Recovered, Store.Open(folder));
        Store.Set("a", 1);
        Assert.True(Store.Flush(wait: true));
        // The length of 5000 shows that the bad file itself was moved aside, while a new store
        // took its place and could save at once.
        Assert.Equal(5000, new FileInfo(StorePath + ".damaged").Length);
        Assert.Equal(StoreOpening.Fine, Store.Open(folder));
        Assert.Equal(1, Store.GetInt("a"));
    }

    [Fact]
    public void Nothing_that_was_reported_stored_is_lost_on_a_full_disk()
    {
        Fill(1);
        Store.Open(folder);
        Store.File!.Run("PRAGMA max_page_count = 1"); // the least is what it has
        var stored = 0;
        for (var number = 1; number <= 50; number++)
        {
            Store.Set("number", number);
            Store.Set("padding" + number, new string('x', 500));
            // Only a flush that returned true counts. Small values may still find free room in the
            // file, but the paddings of 500 letters soon do not.
            if (Store.Flush(wait: true))
                stored = number;
        }
        Assert.False(Store.CanSave);
        Assert.InRange(stored, 0, 49);
        Store.File!.Dispose(); // the program is killed

        Assert.Equal(StoreOpening.Fine, Store.Open(folder));
        // The number must be exactly the last one reported, not a later one that failed, and the
        // entries from before the full disk must still be there.
        Assert.Equal((stored, "1 299"), (Store.GetInt("number"), Store.Get("K299")));
    }

    [Fact]
    public void A_file_that_cant_be_read_now_stays_as_it_is()
    {
        Fill(1);
        Fill(2);
        // Without pooling, disposing the connection really closes the file and so ends the
        // exclusive transaction. A pooled one could keep the lock beyond the block.
        using (var other = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={StorePath};Pooling=False"))
        {
            other.Open();
            using var command = other.CreateCommand();
            command.CommandText = "BEGIN EXCLUSIVE";
            command.ExecuteNonQuery();
            Assert.Equal(StoreOpening.CantSave, Store.Open(folder));
            // The entries come from the copy of run 1 while the file is locked. Run 2 is found
            // again afterwards, so neither the copy nor the value "lost" may be written over it.
            Assert.Equal("1 7", Store.Get("K7"));
            Store.Set("K7", "lost");
            Assert.Equal((false, false), (Store.Flush(wait: true), Store.CanSave));
        }
        Assert.Equal(StoreOpening.Fine, Store.Open(folder));
        Assert.Equal("2 7", Store.Get("K7"));
    }

    [Fact]
    public void Says_when_it_could_not_write_and_writes_later()
    {
        Store.Open(folder);
        using (var other = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={folder}/store.db;Pooling=False"))
        {
            other.Open();
            using var command = other.CreateCommand();
            command.CommandText = "ALTER TABLE entries RENAME TO away";
            command.ExecuteNonQuery();
            Store.Set("a", 1);
            Assert.False(Store.Flush(wait: true));
            command.CommandText = "ALTER TABLE away RENAME TO entries";
            command.ExecuteNonQuery();
        }
        // The value is not set again: a failed flush has to keep it waiting for the next one.
        Assert.True(Store.Flush(wait: true));
        Store.Open(folder);
        Assert.Equal(1, Store.GetInt("a"));
    }

    /// <summary>Kills a real process again and again while it writes. Each frame sets both keys to the same number.</summary>
    [Fact]
    public void Finds_every_flushed_value_after_a_kill()
    {
        var last = 0;
        for (var round = 0; round < 12; round++)
        {
            using var writer = Process.Start(new ProcessStartInfo(Environment.ProcessPath!)
            {
                Environment = { [WriterFolder] = folder },
                RedirectStandardOutput = true,
            })!;
            var reported = int.Parse(writer.StandardOutput.ReadLine()!);
            Thread.Sleep(Random.Shared.Next(30));
            writer.Kill();
            // Splitting "9\n12\n1" gives "9", "12" and "1"; the last piece may be half a number,
            // so the one before it counts. With a single piece no further line was completed, and
            // the first number read stays.
            var rest = writer.StandardOutput.ReadToEnd().Split('\n');
            if (rest.Length > 1) // what follows the last line end was cut by the kill
                reported = int.Parse(rest[^2]);

            Store.Open(folder);
            Assert.True(reported > last, "the writer goes on from the value it finds");
            // The store may be ahead of the report, because the writer can be killed after saving
            // and before printing.
            Assert.InRange(Store.GetInt("first"), reported, int.MaxValue);
            Assert.Equal(Store.Get("first"), Store.Get("second"));
            last = Store.GetInt("first");
            Store.Close();
        }
    }

    /// <summary>The process that is killed: this same program, started with a folder to write to.</summary>
    [ModuleInitializer]
    internal static void WriteUntilKilled()
    {
        // In a normal test run the variable is missing and this returns at once. In the started
        // process the loop below has no end, so no test begins there.
        if (Environment.GetEnvironmentVariable(WriterFolder) is not { } folder)
            return;
        Store.Open(folder);
        for (var number = Store.GetInt("first") + 1; ; number++)
        {
            Store.Set("first", number);
            Store.Set("padding" + number % 50, new string('x', number % 3000));
            Store.Set("second", number);
            // Flush stands first so that it is called for each number; it waits only for multiples
            // of three, and only those are reported.
            if (Store.Flush(wait: number % 3 == 0) && number % 3 == 0)
                Console.WriteLine(number);
        }
    }
}
