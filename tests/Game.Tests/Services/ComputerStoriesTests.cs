using System.Collections.Concurrent;

namespace LanternTiles.Tests;

/// <summary>
/// Stories by chance of one player with two or three computers. He leaves windows open or minimised, quits, or the program is
/// killed; connections break; levels and questions stay open. What he has won must never be gone unless he was asked.
/// </summary>
public sealed class ComputerStoriesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-stories-").FullName;
    private readonly ProfileServer server;
    private readonly ConcurrentDictionary<string, bool> unreachable = [];
    private readonly dynamic?[] computers = new dynamic?[3];

    private readonly List<string> story = [];
    private Random chance = new();
    private DateTime now;
    private dynamic desk = null!; // the computer before which the player sits
    private int wins;
    private readonly HashSet<string> givenUp = [];
    private int questions, needless;

    public ComputerStoriesTests() => server = new ProfileServer { OwnerOf = token => unreachable.ContainsKey(token) ? null : "ann" };

    public void Dispose()
    {
        foreach (var computer in computers)
            if (computer?.IsOn == true)
                computer!.Quit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Nothing_is_lost_without_a_question() => Tell(first: 1, count: 10);

    /// <summary>Takes minutes: "--explicit only --filter-method '*Many_stories*'".</summary>
    [Fact(Explicit = true)]
    public void Many_stories() => Tell(first: 1000, count: int.Parse(Environment.GetEnvironmentVariable("STORIES") ?? "200"));

    private void Tell(int first, int count)
    {
        var bad = new List<string>();
        for (var seed = first; seed < first + count; seed++)
        {
            Begin(seed);
            string[] lost;
            try
            {
                for (var i = 0; i < 25; i++)
                    GoOn();
                lost = LookForLosses();
            }
            catch (Exception error)
            {
                lost = [error.ToString()];
            }
            if (lost.Length > 0)
                bad.Add($"Story {seed} loses {string.Join(' ', lost)}: {string.Join(", ", story)}");
        }
        TestContext.Current.TestOutputHelper?.WriteLine($"{bad.Count} of {count} stories lose something; {questions} questions, {needless} of them needless");
        Assert.True(bad.Count == 0, $"{bad.Count} of {count}, {questions} questions, {needless} needless\n" + string.Join("\n\n", bad.Take(5)));
    }

    private void Begin(int seed)
    {
        chance = new Random(seed);
        now = new DateTime(2026, 6, 1, 10, 0, 0, DateTimeKind.Utc);
        foreach (var computer in computers)
            if (computer?.IsOn == true)
                computer!.Kill();
        server.Forget();
        story.Clear();
        unreachable.Clear();
        givenUp.Clear();
        wins = 0;
        for (var i = 0; i < computers.Length; i++)
        {
            var home = Path.Combine(folder, $"{i}");
            if (Directory.Exists(home))
                foreach (var file in Directory.GetFiles(home))
                    File.Delete(file);
            computers[i] ??= OtherComputer.Make(home, server.Address, $"{i}");
        }
        SitDown(computers[0]!);
    }

    private void GoOn()
    {
        var place = Array.IndexOf(computers, desk);
        switch (chance.Next(12))
        {
            case < 5:
                Note("wins " + ++wins);
                desk.Win($"{wins}", isSentAtOnce: chance.Next(2) == 0);
                Pass(chance.Next(4) * 0.7f);
                break;
            case 5:
                if (unreachable.TryRemove($"{place}", out _))
                    Note("connected");
                else if (unreachable.TryAdd($"{place}", true))
                    Note("no connection");
                break;
            case 6:
                if (desk.IsAsked)
                    break;
                Note(desk.IsInLevel ? "leaves the level" : "opens a level");
                if (desk.IsInLevel)
                    desk.LeaveLevel();
                else
                    desk.OpenLevel();
                Pass(1);
                break;
            case 7:
                Note("waits");
                Wait(TimeSpan.FromSeconds(chance.Next(5, 300)));
                desk.Touch();
                Pass(chance.Next(2));
                break;
            case 8 or 9 or 10:
                StandUp();
                Wait(TimeSpan.FromMinutes(chance.Next(3) == 0 ? chance.Next(2000) : 1 + chance.Next(10)));
                SitDown(computers[chance.Next(chance.Next(3) == 0 ? 3 : 2)]!);
                break;
            default:
                Answer();
                break;
        }
    }

    private void StandUp()
    {
        switch (chance.Next(8))
        {
            case < 3:
                Note("quits");
                desk.Quit();
                break;
            case 3 or 4:
                Note("minimises");
                desk.Minimise();
                break;
            case 5:
                Note("is killed");
                desk.Kill();
                break;
            default:
                Note("goes away");
                break;
        }
    }

    private void SitDown(dynamic computer)
    {
        desk = computer;
        Note($"[{Array.IndexOf(computers, computer)}] at {now:d HH:mm:ss}");
        if (desk.IsOn)
            desk.ComeBack(now);
        else
            desk.Start(now);
        Pass(chance.Next(3));
    }

    private void Answer()
    {
        if (!desk.IsAsked)
            return;
        string[] here = desk.Won, cloud = desk.WonInCloud;
        var (kept, other) = chance.Next(2) == 0 ? (here, cloud) : (cloud, here);
        questions++;
        if (!here.Except(cloud).Any() || !cloud.Except(here).Any())
            needless++;
        Note($"keeps {(kept == here ? "here" : "cloud")}");
        desk.Keep(kept == here ? "here" : "cloud");
        givenUp.UnionWith(other.Except(kept));
        Pass(1);
    }

    /// <summary>All connections are back, and the player looks at each computer until nothing changes any more.</summary>
    private string[] LookForLosses()
    {
        unreachable.Clear();
        for (var i = 0; i < 7; i++)
        {
            Wait(TimeSpan.FromMinutes(2));
            SitDown(computers[i % 3]!);
            Pass(40);
            if (desk.IsInLevel)
                desk.LeaveLevel();
            Pass(5);
            Answer();
            Pass(5);
        }
        string[] left = desk.Won;
        Note("has " + string.Join(' ', left));
        return [.. Enumerable.Range(1, wins).Select(win => $"{win}").Except(left).Except(givenUp)];
    }

    private void Pass(float seconds)
    {
        desk.Run(seconds);
        now = now.AddSeconds(seconds);
    }

    private void Wait(TimeSpan time)
    {
        now += time;
        foreach (var computer in computers)
            computer!.StandBy(now);
    }

    private void Note(string what) => story.Add(what);
}
