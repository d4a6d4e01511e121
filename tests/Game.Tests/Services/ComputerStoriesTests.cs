/*
 * Plays random but repeatable stories with simulated computers that share one ProfileServer, and
 * looks for wins that vanished. Tell runs each story: Begin clears everything, GoOn takes 25
 * random steps, and LookForLosses reconnects all computers and compares the wins left with those
 * made. The field computer is the one in use, now is the clock of the story, and story is the log
 * that names a faulty run. Wins that the player gave up in Answer are kept apart, so that they do
 * not count as lost.
 */
using System.Collections.Concurrent;

namespace LanternTiles.Tests;

/// <summary>
/// Stories by chance of one player with three computers. He quits, or leaves the window open or minimised, or the program is killed;
/// connections break; levels and questions stay open. What he has won must never be gone unless he was asked.
/// </summary>
public sealed class ComputerStoriesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-stories-").FullName;
    private readonly ProfileServer server;

    /// <summary>The numbers of the computers without a connection.</summary>
    private readonly ConcurrentDictionary<string, bool> offline = [];
    /// <summary>
    /// The index of a computer is also the number that the server knows it by. ChangeConnection
    /// relies on this when it turns the index into a key of offline.
    /// </summary>
    private readonly dynamic[] computers;

    private readonly List<string> story = [];
    /// <summary>
    /// Wins that were missing on the side the player chose in Answer. LookForLosses forgives these.
    /// </summary>
    private readonly HashSet<string> givenUp = [];
    private Random chance = new();
    private DateTime now;
    private dynamic computer; // where the player is
    /// <summary>
    /// Begin sets wins back to zero, while questions and needless add up over all the stories of
    /// one Tell for its summary.
    /// </summary>
    private int wins, questions, needless;

    public ComputerStoriesTests()
    {
        // The lambda looks into offline at each call, so a change of connection counts from the
        // next request on. A null owner stands for a missing connection.
        server = new ProfileServer { OwnerOf = number => offline.ContainsKey(number) ? null : "ann" };
        computers = [.. Enumerable.Range(0, 3).Select(number => OtherComputer.Make(Path.Combine(folder, $"{number}"), server.Address, $"{number}"))];
        computer = computers[0];
    }

    public void Dispose()
    {
        TurnOff();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Nothing_is_lost_without_a_question() => Tell(firstStory: 7, count: 3);

    /// <summary>Takes some minutes: "--explicit only --filter-method '*Many_stories*'". STORIES in the environment says how many.</summary>
    [Fact(Explicit = true)]
    public void Many_stories() => Tell(firstStory: 1000, count: int.Parse(Environment.GetEnvironmentVariable("STORIES") ?? "200"));

    private void Tell(int firstStory, int count)
    {
        var faults = new List<string>();
        for (var number = firstStory; number < firstStory + count; number++)
        {
            Begin(number);
            for (var i = 0; i < 25; i++)
                GoOn();
            // The story is judged here, before the next Begin clears the log that the message
            // needs.
            if (LookForLosses() is { Length: > 0 } lost)
                faults.Add($"Story {number} loses {string.Join(' ', lost)}: {string.Join(", ", story)}");
        }
        var result = $"{faults.Count} of {count} stories lose something. He was asked {questions} times, {needless} times although one game held all of the other.";
        TestContext.Current.TestOutputHelper!.WriteLine(result);
        Assert.True(faults.Count == 0, string.Join("\n\n", [result, .. faults]));
    }

    private void TurnOff()
    {
        foreach (var running in computers.Where(other => other.IsOn))
            running.Kill();
    }

    private void Begin(int number)
    {
        // A computer left on would meet SitDown with IsOn still true, and the next story would
        // begin with ComeBack instead of Start.
        TurnOff();
        foreach (var file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            File.Delete(file);
        server.Forget();
        offline.Clear();
        givenUp.Clear();
        story.Clear();
        wins = 0;
        // The story's number is the seed, so a number from a failure message makes the same
        // choices again.
        chance = new Random(number);
        now = new DateTime(2026, 6, 1, 10, 0, 0, DateTimeKind.Utc);
        SitDown(0);
    }

    private void GoOn()
    {
        // Of twelve draws, 0 to 4 are wins, 5 to 8 are one small step each, and 9 to 11 move the
        // player, perhaps to another computer.
        switch (chance.Next(12))
        {
            case < 5:
                Note($"wins {++wins}");
                computer.Win($"{wins}", isSentAtOnce: chance.Next(2) == 0);
                Pass(chance.Next(4) * 0.7f);
                break;
            case 5:
                ChangeConnection();
                break;
            case 6:
                GoInOrOutOfLevel();
                break;
            case 7:
                Note("waits");
                Wait(TimeSpan.FromSeconds(chance.Next(5, 300)));
                computer.Touch();
                Pass(chance.Next(2));
                break;
            case 8:
                Answer();
                break;
            default:
                StandUp();
                // One absence in three lasts up to 1999 minutes, about 33 hours; the others last
                // one to nine minutes.
                Wait(TimeSpan.FromMinutes(chance.Next(3) == 0 ? chance.Next(1, 2000) : chance.Next(1, 10)));
                // The inner draw sets the limit of the outer one. Computer 2 is reached with 1/3
                // of 1/3, so one time in nine, and computers 0 and 1 four times in nine each.
                SitDown(chance.Next(chance.Next(3) == 0 ? 3 : 2));
                break;
        }
    }

    private void ChangeConnection()
    {
        var number = $"{Array.IndexOf(computers, computer)}";
        // TryRemove both asks and acts: true means that the number was offline and is now
        // connected again.
        var isBack = offline.TryRemove(number, out _);
        Note(isBack ? "is connected" : "has no connection");
        if (!isBack)
            offline[number] = true;
    }

    private void GoInOrOutOfLevel()
    {
        if (computer.IsAsked)
            return;
        Note(computer.IsInLevel ? "leaves the level" : "opens a level");
        if (computer.IsInLevel)
            computer.LeaveLevel();
        else
            computer.OpenLevel();
        Pass(1);
    }

    private void StandUp()
    {
        // Of eight draws, three quit, two minimise, one kills, and two leave the computer as it
        // is.
        switch (chance.Next(8))
        {
            case < 3:
                Note("quits");
                computer.Quit();
                break;
            case < 5:
                Note("minimises");
                computer.Minimise();
                break;
            case 5:
                Note("is killed");
                computer.Kill();
                break;
            default:
                Note("goes away");
                break;
        }
    }

    private void SitDown(int number)
    {
        Note($"[{number}] at {now:d HH:mm:ss}");
        computer = computers[number];
        if (computer.IsOn)
            computer.ComeBack(now);
        else
            computer.Start(now);
        Pass(chance.Next(3));
    }

    private void Answer()
    {
        if (!computer.IsAsked)
            return;
        // Both lists are read before Keep is called, since the choice may change what the computer
        // reports.
        string[] here = computer.Won, cloud = computer.WonInCloud;
        var keepsHere = chance.Next(2) == 0;
        var (kept, other) = keepsHere ? (here, cloud) : (cloud, here);
        Note($"keeps {(keepsHere ? "here" : "cloud")}");
        computer.Keep(keepsHere ? "here" : "cloud");
        // With 1 2 3 here and 1 2 4 in the cloud, keeping "here" gives up 4 alone. A win that
        // neither list holds is not forgiven.
        givenUp.UnionWith(other.Except(kept));
        Pass(1);
        questions++;
        // With 1 2 here and 1 2 3 in the cloud, nothing is here that the cloud lacks, so the
        // larger side could have been taken without asking.
        if (!here.Except(cloud).Any() || !cloud.Except(here).Any())
            needless++;
    }

    /// <summary>All connections are back, and the player looks at each computer until nothing changes any more.</summary>
    private string[] LookForLosses()
    {
        offline.Clear();
        // The visits go 0, 1, 2, 0, 1, 2, 0. What a later computer still had to send can thus
        // reach computer 0, whose wins are read at the end.
        for (var i = 0; i < 7; i++)
        {
            Wait(TimeSpan.FromMinutes(2));
            SitDown(i % 3);
            Pass(40);
            if (computer.IsInLevel)
                computer.LeaveLevel();
            Pass(5);
            Answer();
            Pass(5);
        }
        string[] left = computer.Won;
        Note("has " + string.Join(' ', left));
        // After five wins, with 1 2 5 left and 3 given up, the story has lost 4.
        return [.. Enumerable.Range(1, wins).Select(win => $"{win}").Except(left).Except(givenUp)];
    }

    /// <summary>
    /// Runs the computer in use and moves the clock along. The others do not run meanwhile; they
    /// hear of the new time at the next Wait or SitDown.
    /// </summary>
    private void Pass(float seconds)
    {
        computer.Run(seconds);
        now = now.AddSeconds(seconds);
    }

    /// <summary>Time passes on all computers.</summary>
    private void Wait(TimeSpan time)
    {
        now += time;
        foreach (var other in computers)
            other.StandBy(now);
    }

    private void Note(string what) => story.Add(what);
}
