/*
 * Kills a running game at random moments of an update and checks that the next start repairs
 * everything. The outer test runs 50 rounds: it prepares the folder, lets KillDuringUpdate start
 * this same test program with Program_to_be_killed, then starts the game itself and compares all
 * files with the server's. Folder and server address reach the child through two environment
 * variables. Between its own starts the outer process moves to an idle folder, so that only the
 * child works in the real one.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

// Real programs that are killed. They take some minutes: run them with "--explicit only --filter-method '*Whenever*'".
public sealed partial class UpdateTests
{
    private const string FolderName = "UPDATE_FOLDER", AddressName = "UPDATE_ADDRESS";

    [Fact(Explicit = true)]
    public void Whenever_the_program_is_killed_the_next_start_is_sound()
    {
        // Sorted by name, because KillDuringUpdate takes a request for the last of them as the
        // sign that the update is nearly done.
        var all = Directory.GetFiles(Path.Combine(Assets.Folder, "AssetBundle")).Select(file => "AssetBundle/" + Path.GetFileName(file))
            .Order(StringComparer.Ordinal).ToArray();
        var idle = Directory.CreateTempSubdirectory("lantern-idle-").FullName;
        var states = new List<string>();
        for (var round = 0; round < 50; round++)
        {
            // Moves this process's game elsewhere before its files are deleted, and again before
            // the child uses the folder.
            Restart(idle);
            foreach (var old in (string[])["AssetBundle", "dynamic-tileset"])
                Util.deleteDirectory(Path.Combine(folder, old), recursive: true);
            File.Delete(Path.Combine(folder, "version.json"));
            // The conditions on the round mix: an earlier update in every second, a late kill in
            // two of four, a failing server in every third. All combinations have come up after 12
            // rounds.
            if (round % 2 == 0) // an update has been there before
                StartWith("AssetBundle/common", "AssetBundle/luascripts");

            Restart(idle);
            Publish(Package, all);
            states.Add(KillDuringUpdate(isNearEnd: round % 4 < 2, all[^1]));
            if (round % 3 == 0)
            {
                // The first start after the kill meets a server that breaks off its answers. The
                // game must still reach the map with what it has.
                server.Behaviour = ContentServer.Fault.HangsUp;
                StartWith(all);
                server.Behaviour = ContentServer.Fault.None;
            }
            StartWith(all);
            // Every file must be the server's, byte for byte. The count after it shows that no
            // leftover lies beside them.
            Assert.All(all, file => Assert.Equal(server.Files[Package + file], File.ReadAllBytes(Path.Combine(folder, file))));
            Assert.Equal(all.Length, Directory.GetFiles(Path.Combine(folder, "AssetBundle")).Length);
        }
        Restart(idle);
        // A tally of the states after the kills, to see whether they really struck at different
        // stages.
        TestContext.Current.TestOutputHelper!.WriteLine(string.Join('\n', states.CountBy(state => state)));
    }

    private void StartWith(params string[] changed)
    {
        Restart();
        Publish(Package, changed);
        PressPlay();
        Host.WaitForScene("Map");
    }

    /// <returns>What was left behind.</returns>
    private string KillDuringUpdate(bool isNearEnd, string lastFile)
    {
        // Requests of earlier rounds would otherwise be taken for the sign awaited below.
        server.Asked.Clear();
        using var program = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["--explicit", "only", "--filter-method", "*.Program_to_be_killed"])
        {
            RedirectStandardOutput = true,
            Environment = { [FolderName] = folder, [AddressName] = server.Address },
        })!;
        var sign = Package + (isNearEnd ? lastFile : "version.json");
        // The clock starts only when the child has asked for the file, so the slow start of a
        // process doesn't matter. The random wait then spreads the kills over 0 to 39 ms near the
        // end or 0 to 399 ms from the beginning.
        Assert.True(SpinWait.SpinUntil(() => server.Asked.Contains(sign), TimeSpan.FromMinutes(1)));
        Thread.Sleep(Random.Shared.Next(isNearEnd ? 40 : 400));
        program.Kill(entireProcessTree: true);
        program.WaitForExit();
        // Counted after the child has exited, so the number can't change any more. 1 to 4 files
        // are "few", 5 or more are "many".
        var staged = Directory.GetFiles(folder, "*.remote", SearchOption.AllDirectories).Length;
        return $"list: {File.Exists(Path.Combine(folder, "version.json"))}, waiting files: {(staged == 0 ? "none" : staged < 5 ? "few" : "many")}";
    }

    /// <summary>What the test above starts.</summary>
    [Fact(Explicit = true)]
    public void Program_to_be_killed()
    {
        // Without the variable nobody has started this as the child, so it passes at once and
        // touches no folder.
        if (Environment.GetEnvironmentVariable(FolderName) is not { } place)
            return;
        Restart(place);
        IPConfig.LoadConfig(new JsonObject { ["HotUpdateEx"] = Environment.GetEnvironmentVariable(AddressName) });
        Store.Set(LWConsent.TOS_Agreed, 1);
        PressPlay();
        Host.WaitForScene("Map");
        // Stays alive after the update, so that a late kill still meets a running program.
        Thread.Sleep(TimeSpan.FromMinutes(1));
    }
}
