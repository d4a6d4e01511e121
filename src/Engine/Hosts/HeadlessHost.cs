using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// Runs the game without window, sound card or waiting, for tests. Each host is a new program: nothing is left of the
/// one before, and all chance is seeded. One at a time.
/// </summary>
public sealed class HeadlessHost : IDisposable
{
    private const float LongestWait = 120;

    private readonly HeadlessClock clock = new();
    private readonly ConcurrentQueue<LogEntry> logged = []; // workers write too
    private readonly string? ownFolder;
    private List<Action>? gathered; // what the player does within one frame

    /// <param name="folder">Keeps what the player did for the next host. Without one it is forgotten.</param>
    public HeadlessHost(int seed = 1, string? folder = null)
    {
        WaitForWorkers(); // of the program before, which may have ended in the middle of something
        StaticFields.Restore();
        Loop.Reset();
        foreach (var chance in StaticFields.Chances)
            chance.Seed(seed++);
        Time.Clock = clock;
        Log.Written += logged.Enqueue;
        UserFolder.Current = folder ?? (ownFolder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Store.Open(folder);
    }

    /// <summary>To be called before anything has run: by the module initialiser of the tests, with the game's assembly.</summary>
    public static void Prepare(Assembly game) => StaticFields.Note(game);

    /// <summary>What a frame counts.</summary>
    public float FrameTime { get; set; } = 1 / 60f;

    /// <summary>The date that the game is told; it goes on with the frames.</summary>
    public DateTime UtcNow
    {
        get => clock.UtcNow;
        set => clock.UtcNow = value;
    }

    public TimeZoneInfo Zone
    {
        set => clock.Zone = value;
    }

    public string Country
    {
        set => Locale.Country = value;
    }

    /// <summary>False while the player works in another window.</summary>
    public bool HasFocus
    {
        set => Loop.SetFocus(value);
    }

    /// <summary>A frame begins only when all jobs of workers have ended. Switched off by a test that holds one back.</summary>
    public bool WaitsForWorkers { get; set; } = true;

    /// <summary>The last frame brought a new picture; a window would have drawn it.</summary>
    public bool HasChanged { get; private set; }

    public IReadOnlyCollection<LogEntry> Logged => logged;
    public IEnumerable<string> Errors => logged.Where(entry => entry.Level is not (LogLevel.Log or LogLevel.Warning)).Select(entry => entry.Message);

    public void Step(Action? input = null)
    {
        if (gathered is not null)
        {
            gathered.Add(input ?? (static () => { }));
            return;
        }
        if (WaitsForWorkers)
            WaitForWorkers();
        clock.Advance(FrameTime);
        Loop.BeginFrame(FrameTime, input);
        HasChanged = Redraw.IsWanted;
        Redraw.Done();
        Loop.EndFrame();
    }

    /// <summary>One long frame, at whose beginning all arrives that the player does in these calls.</summary>
    public void InOneFrame(Action doings)
    {
        List<Action> events = gathered = [];
        try
        {
            doings();
        }
        finally
        {
            gathered = null;
        }
        Step(() => events.ForEach(static happened => happened()));
    }

    private static void WaitForWorkers()
    {
        if (Worker.Running > 0 && !SpinWait.SpinUntil(static () => Worker.Running == 0, TimeSpan.FromSeconds(LongestWait)))
            throw new TimeoutException("A worker doesn't end");
    }

    public void Run(float seconds)
    {
        for (var end = Time.UnscaledNow + seconds - FrameTime / 2; Time.UnscaledNow < end;)
            Step();
    }

    /// <summary>Steps until something has come true, which must be within some seconds of the game.</summary>
    public void WaitFor(Func<bool> condition, float seconds = 30)
    {
        for (var end = Time.UnscaledNow + seconds; !condition(); Step())
        {
            if (Time.UnscaledNow > end)
                throw new TimeoutException($"It didn't happen within {seconds} s in scene {Scenes.Current}. {string.Join('\n', Errors)}");
        }
    }

    public void WaitForScene(string name, float seconds = 30) => WaitFor(() => Scenes.Current == name, seconds);

    /// <summary>The front-most visible node of that name.</summary>
    public Node Find(string name) =>
        FindShown(Scenes.Survivors, name) ?? FindShown(Scenes.Root, name)
        ?? throw new InvalidOperationException($"No node {name} is to be seen in scene {Scenes.Current}");

    public void Tap(string name) => Tap(Find(name));

    /// <summary>Taps the middle of a node, which nothing may cover.</summary>
    public void Tap(Node node)
    {
        var place = PlaceOf(node);
        var hit = Renderer.HitTest(place);
        if (hit is null || !hit.IsBelow(node))
            throw new InvalidOperationException($"{node} can't be tapped: {hit?.ToString() ?? "nothing"} is hit at {place}");
        Tap(place);
    }

    /// <summary>Taps a point of the screen, in design pixels from its lower left corner.</summary>
    public void Tap(Vector2 place, PointerButton button = PointerButton.Left)
    {
        Step(() =>
        {
            Input.MoveTo(place);
            Input.Press(button);
        });
        Step(() => Input.Release(button));
    }

    /// <summary>Taps here and there within one frame, as quick hands do on a slow machine.</summary>
    public void TapAtOnce(params Vector2[] places) => Step(() =>
    {
        foreach (var place in places)
        {
            Input.MoveTo(place);
            Input.Press(PointerButton.Left);
            Input.Release(PointerButton.Left);
        }
    });

    public void MoveTo(Vector2 place) => Step(() => Input.MoveTo(place));
    public void TurnWheel(float notches) => Step(() => Input.Turn(notches));

    public void Drag(Vector2 from, Vector2 to, float seconds = 0.2f)
    {
        Step(() =>
        {
            Input.MoveTo(from);
            Input.Press(PointerButton.Left);
        });
        var steps = Math.Max(1, (int)(seconds / FrameTime));
        for (var i = 1; i <= steps; i++)
        {
            var place = Vector2.Lerp(from, to, i / (float)steps);
            Step(() => Input.MoveTo(place));
        }
        Step(static () => Input.Release(PointerButton.Left));
    }

    public void Press(Key key)
    {
        Step(() => Input.Press(key));
        Step(() => Input.Release(key));
    }

    public void Hold(Key key, Action meanwhile)
    {
        Step(() => Input.Press(key));
        meanwhile();
        Step(() => Input.Release(key));
    }

    public void Type(string text) => Step(() => Input.Type(text));

    /// <summary>What an input method has made of the keys so far; <see cref="Type"/> brings the result.</summary>
    public void Compose(string unfinished) => Step(() => Input.Compose(unfinished));

    /// <summary>As when the window is minimised and comes back.</summary>
    public void Minimise() => Loop.Minimise();

    /// <summary>The window stays minimised.</summary>
    public void StayMinimised(double seconds)
    {
        UtcNow = UtcNow.AddSeconds(seconds);
        Reminders.CallDue();
    }

    public void Restore() => Loop.Restore();
    public void CloseWindow() => Loop.Close();
    public void WarnOfMemory() => Loop.WarnOfMemory();

    /// <summary>Of any size; as large as the canvas when none is given.</summary>
    public SKImage TakePicture(int width = 0, int height = 0) => width > 0 ? Renderer.Capture(width, height) : Renderer.Capture();

    /// <summary>Saves a PNG, for people to look at. Makes its folder.</summary>
    public void SavePicture(string path, int width = 0, int height = 0)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var picture = TakePicture(width, height);
        using var file = File.Create(path);
        picture.Encode().SaveTo(file);
    }

    /// <summary>Quits the game.</summary>
    public void Dispose()
    {
        Loop.End();
        Store.Close();
        if (ownFolder is not null)
            Directory.Delete(ownFolder, recursive: true);
        Log.Written -= logged.Enqueue;
        Time.Clock = new SystemClock();
    }

    /// <summary>The place on screen of a node's middle.</summary>
    private static Vector2 PlaceOf(Node node)
    {
        var place = node.ToWorld(node.Rect.Centre);
        return node.IsBelow(Scenes.Root) ? place - Scenes.Camera.WorldPosition : place;
    }

    private static Node? FindShown(Node node, string name)
    {
        for (var i = node.Children.Length - 1; i >= 0; i--)
        {
            if (node.Children[i].IsActiveInTree && FindShown(node.Children[i], name) is { } found)
                return found;
        }
        return node.Name == name && node.IsActiveInTree ? node : null;
    }
}
