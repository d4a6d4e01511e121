/*
 * Checks that values set from outside reach FirebaseManager.getConfigValue, whether the source is
 * a web address or a file in the user folder. Start writes the source into the settings, restarts
 * the game on the same folder and waits for the fetch, so what one start kept is there for the
 * next. Write changes what the source holds between two starts.
 */
using System.Text;

namespace LanternTiles.Tests;

/// <summary>Somebody changes a value after the release.</summary>
public class RemoteValueTests : GameTest
{
    private readonly ContentServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <returns>Two values, when all services have started.</returns>
    private (string, string) Start(string source)
    {
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), $$"""{"RemoteValues": "{{source}}"}""");
        Restart(folder);
        GameStart.makeServices();
        // Gives up after 600 steps, at least six seconds, without failing; the caller's comparison
        // then decides.
        for (var i = 0; i < 600 && !FirebaseManager.GetInstance()!.bRemoteFinished; i++, Thread.Sleep(10)) // the network has real time
            Host.Step();
        return (FirebaseManager.getConfigValue("Lamps", "45"), FirebaseManager.getConfigValue("Moon", "none"));
    }

    private void Write(bool isWeb, string text)
    {
        server.Files["/values.json"] = Encoding.UTF8.GetBytes(text);
        if (!isWeb)
            File.WriteAllText(Path.Combine(folder, "values.json"), text);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Values_come_from_a_server_or_a_file_and_the_last_good_ones_stay(bool isWeb)
    {
        var source = isWeb ? server.Address + "/values.json" : "values.json";
        Assert.Equal(("45", "none"), Start(source));
        Write(isWeb, """{"Lamps": 60, "Moon": {"cd":5}}""");
        Assert.Equal(("60", """{"cd":5}"""), Start(source));
        // A repeated name spoils the whole text. The result is compared only after a second bad
        // text, and 60 must have outlived both.
        Write(isWeb, """{"Lamps": 1, "Lamps": 2}""");
        Start(source);
        Write(isWeb, "<html>");
        Assert.Equal(("60", """{"cd":5}"""), Start(source));
        // A good text replaces the old set as a whole: the empty Lamps falls back to the caller's
        // "45", and Moon, no longer named, to "none".
        Write(isWeb, """{"Lamps": ""}""");
        Assert.Equal(("45", "none"), Start(source));
        Assert.Equal(("45", "none"), Start(""));
    }
}
