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
        Store.Delete("gone");
        Store.Set("number", -13);

        Store.Open(Path.Combine(folder, "made/when missing")); // closes first
        Assert.Equal((true, false), (Store.Has("empty"), Store.Has("gone")));
        Assert.Equal(("", "absent"), (Store.Get("empty", "absent"), Store.Get("gone", "absent")));
        Assert.Equal("'灯笼'; DROP TABLE entries", Store.Get("text"));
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

    [Fact]
    public void A_damaged_file_is_put_aside_and_play_goes_on()
    {
        File.WriteAllText(Path.Combine(folder, "store.db"), new string('?', 5000));
        Store.Open(folder);
        Store.Set("a", 1);
        Assert.True(Store.Flush(wait: true));
        Assert.True(File.Exists(Path.Combine(folder, "store.db.damaged")));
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
            var rest = writer.StandardOutput.ReadToEnd().Split('\n');
            if (rest.Length > 1) // what follows the last line end was cut by the kill
                reported = int.Parse(rest[^2]);

            Store.Open(folder);
            Assert.True(reported > last, "the writer goes on from the value it finds");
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
        if (Environment.GetEnvironmentVariable(WriterFolder) is not { } folder)
            return;
        Store.Open(folder);
        for (var number = Store.GetInt("first") + 1; ; number++)
        {
            Store.Set("first", number);
            Store.Set("padding" + number % 50, new string('x', number % 3000));
            Store.Set("second", number);
            if (Store.Flush(wait: number % 3 == 0) && number % 3 == 0)
                Console.WriteLine(number);
        }
    }
}
