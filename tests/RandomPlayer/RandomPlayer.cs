/*
 * Plays the game without a window, by weighted chance, and collects what breaks. The main program
 * calls Act until its time is up; each call restarts the game or does one thing, then lets the
 * rules look for faults, and Report counts them, with a picture at the first of a kind. Host and
 * rules are made anew at every start of the game, while the purse, the clock, the chance and the
 * list of recent doings live through all of them. Taps go through Note, so a fault can be printed
 * with the steps that led to it.
 */
using System.Numerics;

namespace LanternTiles.Tests;

/// <summary>
/// Takes pairs, presses what he sees, waits, minimises, quits, comes back after hours or days, and now and then his
/// computer dies. After each step the rules must hold.
/// </summary>
internal sealed class RandomPlayer : IDisposable
{
    private readonly int seed, firstLevel;
    /// <summary>
    /// Every choice draws from this one source, so one draw more, or in another place, makes an old
    /// seed play a different game.
    /// </summary>
    private readonly Random chance;
    private readonly Queue<string> doings = [];
    private readonly string pictures = Directory.CreateTempSubdirectory("lantern-tiles-faults-").FullName;
    private readonly Purse purse = new();

    private string folder = NewFolder();
    private HeadlessHost host;
    private Rules rules;
    private DateTime now = new(2026, 6, 1, 10, 0, 0, DateTimeKind.Utc);
    private int starts, pairs, highest;

    public RandomPlayer(int seed, int firstLevel)
    {
        (this.seed, this.firstLevel) = (seed, firstLevel);
        // Has to exist before Start, which may skip to a level and then draws in Restart.
        chance = new(seed);
        Start();
    }

    /// <summary>What broke, and how often.</summary>
    public OrderedDictionary<string, int> Faults { get; } = [];

    /// <summary>
    /// Also serves Restart when the computer dies. The host ends before its folder is deleted; the
    /// pictures stay.
    /// </summary>
    public void Dispose()
    {
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    // --- The program

    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(host), nameof(rules))]
    private void Start()
    {
        // Each start gets a seed of its own that can still be repeated: with seed 100 the first
        // has 101, the second 102.
        host = new(seed + ++starts, folder) { FrameTime = 0.05f, UtcNow = now };
        rules = new(host, purse);
        purse.Listen();
        Note($"starts the program on {now:yyyy-MM-dd HH:mm}");
        InitializeOnLoad.Initialize();
        // Only at the first start, because SkipTo ends with a restart that comes back here and
        // would otherwise never stop.
        if (starts == 1 && firstLevel > 1)
            SkipTo(firstLevel);
    }

    private void SkipTo(int level)
    {
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        host.WaitForScene("Map");
        Player.splitLevelID(level, out var chapter, out var mission);
        Game.getInstance().player.resetLevel(chapter, mission, 1000, 2);
        Game.getInstance().guide.skipAll();
        Restart();
    }

    /// <summary>Quits, or is cut off in the middle of whatever happens, and starts again some time later.</summary>
    private void Restart()
    {
        host.Step(); // at whose end all that has happened so far is handed to the disk
        var isKilled = chance.Next(2) == 0;
        Note(isKilled ? "the computer dies" : "quits");
        if (isKilled)
        {
            // Whatever was handed to the disk has to be there before the files are copied.
            Store.Flush(wait: true);
            // The copy is made while the game still runs, so anything it saves when it ends is
            // missing from it, as after a real crash.
            var left = NewFolder();
            foreach (var file in Directory.GetFiles(folder))
                File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
            // Before Dispose, so that changes made while the game ends don't enter the books; the
            // copied files know nothing of them.
            purse.Close();
            // Deletes the old folder, so the field may point to the copy only afterwards.
            Dispose();
            folder = left;
        }
        else
        {
            host.Dispose();
        }
        // At once, within 8 hours, or after 8 to 99 whole hours, each as likely as the others.
        now = host.UtcNow.AddHours(chance.Next(3) switch { 0 => 0, 1 => chance.NextDouble() * 8, _ => chance.Next(8, 100) });
        Start();
    }

    private static string NewFolder() => Directory.CreateTempSubdirectory("lantern-tiles-player-").FullName;

    // --- What he does

    public void Act()
    {
        try
        {
            if (Loop.IsQuitWanted || chance.Next(400) == 0)
                Restart();
            else
                DoSomething();
            foreach (var fault in rules.FindFaults())
                Report(fault);
        }
        catch (TimeoutException error)
        {
            // A wait that takes too long is a fault like others and play goes on; any other
            // exception ends the run.
            Report(error.Message);
        }
        if (!rules.IsStuck)
            return;
        // A restart is the way out, or all later steps would be spent in the same dead end.
        Report($"Nothing leads on in {Scenes.Current}");
        Restart();
    }

    private void DoSomething()
    {
        // Of 100 draws, 0, 1 and 2 have one action each, 3 to 7 wait, and the other 92 go on to
        // play below.
        switch (chance.Next(100))
        {
            case 0:
                Note("Escape");
                host.Press(Key.Escape);
                return;
            case 1:
                var seconds = chance.Next(1, 100_000);
                Note($"minimises the window for {seconds} s");
                host.Minimise();
                host.StayMinimised(seconds);
                host.Restore();
                return;
            case 2:
                Note("turns to another window for a while");
                host.HasFocus = false;
                host.Run((float)chance.NextDouble() * 20);
                host.HasFocus = true;
                return;
            case < 8:
                Note("waits");
                host.Run((float)chance.NextDouble() * 3);
                return;
        }
        // Follows the lesson 11 times out of 12 and otherwise tries something else, as a player
        // may who ignores it.
        if (Scenes.Root.GetBelow<GuideMaskView>(alsoHidden: false) is { } lesson && chance.Next(12) > 0)
            Tap(lesson.highlight.WorldPosition, "where the lesson shows");
        else if (Rules.Board is { isGameStarted: true, isGameOver: false } board && !board.isTouchLock() && !HasDialog && chance.Next(25) > 0)
            TakePair(board);
        else
            PressSomething();
    }

    private static bool HasDialog => new[] { Scenes.Survivors, Scenes.Root }.Any(root => root.GetBelow<ViewAction>(alsoHidden: false) is not null);

    private void TakePair(GameScene2D board)
    {
        // Starts 3, 6, 9 and so on take the first free pair without thinking.
        var isCareless = starts % 3 == 0; // on such a day he loses a lot
        var move = (isCareless ? null : ThinkAhead(board)) ?? board.getFreePairMJ().Take(2).ToList();
        // With no pair left, a single free tile is tapped; if there is none either, time passes so
        // that the board can move on.
        if (move.Count == 0)
            move.AddRange(board.mjItemList.Where(item => !item.isFixed()).Take(1));
        if (move.Count == 0)
        {
            host.Run(0.3f);
            return;
        }
        // A tile that is still chosen would be matched with the first one of the move, so it is
        // tapped first.
        if (board.selectedMJ is { } chosen && chosen.Exists() && !move.Contains(chosen))
            move.Insert(0, chosen); // which lets go of it
        pairs++;
        // Looked at right before each tap, since an earlier one may have removed the tile.
        foreach (var tile in move.Where(tile => tile.Exists()))
            Tap(tile.Node.WorldPosition, $"the tile {tile.id} at {tile.Pos}");
    }

    /// <summary>The first move of a game that wins, if one is found soon.</summary>
    private static List<MahjongUnit2D>? ThinkAhead(GameScene2D board)
    {
        for (var tries = 0; tries < 8; tries++)
        {
            // Plays on a copy, so the board itself stays as it is. Up to 8 tries are made, since
            // one may end without a win.
            var (layout, moves) = (board.layout.Copy(), new List<List<Tile>>());
            layout.SkipUpdateFreeTiles = false;
            if (!MahjongLayout.simulationDisposeTilesProcess(layout, [], moves) || moves.Count == 0)
                continue;
            // Finds the tiles of the copy on the board by their position. If one is missing or not
            // free, there is no move, and the caller takes any free pair.
            var units = moves[0].Select(tile => board.mjList.Find(mj => mj.Pos == tile.pos && !mj.isFixed())).OfType<MahjongUnit2D>().ToList();
            return units.Count == moves[0].Count ? units : null;
        }
        return null;
    }

    private void PressSomething()
    {
        var controls = Rules.FindPressable().ToList();
        if (controls.Count == 0)
        {
            host.Run(0.3f);
            return;
        }
        var control = controls[chance.Next(controls.Count)];
        // One time in eight he presses three times in a row, as impatient players do, which shows
        // what a repeated press breaks.
        for (var times = chance.Next(8) == 0 ? 3 : 1; times > 0; times--)
            Tap(control.Node.WorldPosition, control.Node.ToString()!);
        host.Run(0.4f);
    }

    private void Tap(Vector2 place, string what)
    {
        Note("taps " + what);
        host.Tap(place);
    }

    // --- What he tells

    private void Note(string doing)
    {
        // Keeps the last 40 steps, enough to follow how a fault came about.
        doings.Enqueue($"  {Scenes.Current}: {doing}");
        if (doings.Count > 40)
            doings.Dequeue();
        highest = Math.Max(highest, Game.instance?.player.getMaxLevel() ?? 0);
    }

    private void Report(string fault)
    {
        // Faults are told apart by their whole text. The first of a kind is printed with its
        // picture and the steps before it; later ones are just counted.
        var count = Faults[fault] = Faults.GetValueOrDefault(fault) + 1;
        if (count > 1)
            return;
        // The fault is already in the list, so the first picture is 1.png.
        var picture = Path.Combine(pictures, $"{Faults.Count}.png");
        host.SavePicture(picture);
        Console.WriteLine($"{fault}\n  {picture}\n{string.Join('\n', doings)}\n");
    }

    public void Report()
    {
        foreach (var (fault, count) in Faults)
            Console.WriteLine($"{count} x {fault.Split('\n')[0]}");
        Console.WriteLine($"Seed {seed}: {starts} starts until {host.UtcNow:yyyy-MM-dd}, {pairs} pairs, level {highest}; {Faults.Count} kinds of faults");
        // Without faults no picture was saved, so the folder is empty and can be deleted.
        if (Faults.Count > 0)
            Console.WriteLine(pictures);
        else
            Directory.Delete(pictures);
    }
}
