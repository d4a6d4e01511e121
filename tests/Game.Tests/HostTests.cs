/*
 * Checks the headless host on which the tests of the whole game rest. A new host must start from
 * fresh state, apart from what was stored in a folder that it shares with an earlier one. A frame
 * also has to wait for background work, as otherwise results would depend on the speed of the
 * machine. The class joins the collection of whole games because these hosts replace state that
 * the program shares.
 */
namespace LanternTiles.Tests;

[Collection("Whole game")]
public class HostTests
{
    [Fact]
    public void Each_host_runs_a_new_program()
    {
        var (first, second) = (Play(), Play());

        Assert.Equal(first, second);

        static string Play()
        {
            using var host = new HeadlessHost();
            // Notes the state before anything is done. The lines below then change it, so whatever
            // survives into the second run makes the two texts differ.
            var before = $"{Player.littleChapter.Count} {BackeyManager.getInstance() is null} {Assets.Bundles.Count} {Store.Get("a")} {Scenes.Current}";
            InitializeOnLoad.Initialize();
            host.WaitForScene("Start");
            Player.littleChapter.Clear();
            new BackeyManager();
            Store.Set("a", "b");
            return $"{before} {Util.Random(0, 1_000_000)} {Time.Frame} {Time.UtcNow:O}";
        }
    }

    [Fact]
    public void What_the_player_did_is_there_for_the_next_host_of_the_same_folder()
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        // The first host must be disposed before the second opens the folder, hence two separate
        // blocks.
        using (new HeadlessHost(folder: folder))
            Store.Set("coins", 5);
        using (new HeadlessHost(folder: folder))
            Assert.Equal(5, Store.GetInt("coins"));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_frame_waits_for_workers_unless_one_is_held_back()
    {
        using var host = new HeadlessHost();
        var owner = new Node().Add<Owner>();
        var done = 0;
        Worker.Run(() => { Thread.Sleep(30); return 1; }, result => done += result, owner);
        // The worker sleeps for 30 ms, yet its result is there after one step.
        host.Step();
        Assert.Equal(1, done);

        using var gate = new ManualResetEventSlim();
        // Must be set before the step: the worker waits for the gate, which opens only after that
        // step, so a waiting host would hang.
        host.WaitsForWorkers = false;
        Worker.Run(() => { gate.Wait(); return 1; }, result => done += result, owner);
        host.Step();
        Assert.Equal(1, done);
        gate.Set();
        host.WaitsForWorkers = true;
        host.Step();
        Assert.Equal(2, done);
    }

    /// <summary>
    /// The lower bound stops a run that finds hardly anything to compile from passing.
    /// </summary>
    [Fact]
    public async Task All_code_can_be_compiled_ahead() => Assert.InRange(await CompileAhead.Start(typeof(Game).Assembly), 1000, int.MaxValue);

    private sealed class Owner : Behaviour;
}
