/*
 * Pins down the order of the engine's callbacks, from a single behaviour's life to scene changes
 * and the end of the program. Told writes a line for each callback and then runs an optional hook,
 * with which a test adds, destroys or loads something in the middle of that callback. Expect
 * compares the lines and clears them, so each call covers only what happened since the last one.
 * Created and Enabled come at once when something is added to a visible node; Started, Update and
 * LateUpdate need a frame.
 */
namespace LanternTiles.Engine.Tests;

/// <summary>Small timelines with the exact order in which the engine calls.</summary>
[Collection("Engine")]
public class LifeOrderTests : EngineTest
{
    /// <summary>
    /// The line is written before the hook runs, so whatever the hook causes appears after it.
    /// AtDisabled is handed the behaviour itself, because an initialiser can't refer to the object
    /// it is making.
    /// </summary>
    private sealed class Told : Behaviour, IUpdate, ILateUpdate
    {
        public required string Name { get; init; }
        public required List<string> Log { get; init; }
        public Action? AtCreated { get; init; }
        public Action? AtStarted { get; init; }
        public Action? AtUpdate { get; set; }
        public Action? AtLate { get; set; }
        public Action? AtDestroyed { get; init; }
        public Action<Told>? AtDisabled { get; init; }

        protected override void Created() { Log.Add($"{Name} created"); AtCreated?.Invoke(); }
        protected override void Started() { Log.Add($"{Name} started"); AtStarted?.Invoke(); }
        protected override void Enabled() => Log.Add($"{Name} on");
        protected override void Disabled() { Log.Add($"{Name} off"); AtDisabled?.Invoke(this); }
        protected override void Destroyed()
        {
            // Tells whether children still exist at this moment, which shows that a parent is
            // destroyed before them.
            Log.Add($"{Name} destroyed{(Node.Children.Any(child => child.Exists()) ? " over children" : "")}");
            AtDestroyed?.Invoke();
        }
        public void Update() { Log.Add($"{Name} update"); AtUpdate?.Invoke(); }
        public void LateUpdate() { Log.Add($"{Name} late"); AtLate?.Invoke(); }
    }

    private readonly List<string> log = [];

    /// <summary>
    /// Created and Enabled have already run when this returns if the node is visible, so their
    /// hooks must be passed in. AtUpdate and AtLate can still be set on the result.
    /// </summary>
    private Told Add(Node node, string name, Action? created = null, Action? started = null, Action? destroyed = null) =>
        node.Add(new Told { Name = name, Log = log, AtCreated = created, AtStarted = started, AtDestroyed = destroyed });

    /// <summary>
    /// Changing the order of a destroyed node must not put it back into its parent's list.
    /// </summary>
    [Fact]
    public void What_is_destroyed_stays_away_from_its_parent()
    {
        var parent = new Node("parent");
        var (gone, last) = (new Node("gone", parent), new Node("last", parent));
        gone.Destroy();
        gone.ToFront();
        gone.ToBack();
        gone.Index = 1;
        Assert.Equal([last], parent.Children);
    }

    [Fact]
    public void A_behaviour_lives_from_created_to_destroyed()
    {
        var parent = new Node("parent");
        Add(parent, "a");
        var child = new Node("child", parent);
        Add(child, "b");
        Expect("a created", "a on", "b created", "b on");
        Frame();
        Expect("a started", "b started", "a update", "b update", "a late", "b late");
        // Switching the parent off reaches the child at once, and the frame then calls neither.
        // Switching it on again brings no second Created or Started.
        parent.IsActive = false;
        Frame();
        Expect("a off", "b off");
        parent.IsActive = true;
        parent.Destroy();
        Assert.False(child.Exists());
        Expect("a on", "b on", "a off", "a destroyed over children", "b off", "b destroyed");
    }

    [Fact]
    public void What_is_hidden_is_created_when_it_first_shows()
    {
        var node = new Node { IsActive = false };
        Add(node, "a");
        Frame();
        Expect();
        node.IsActive = true;
        Expect("a created", "a on");
        // It is hidden again before any frame has run, so Started has to wait for the first frame
        // in which it is visible.
        node.IsActive = false;
        Frame();
        node.IsActive = true;
        Frame();
        Expect("a off", "a on", "a started", "a update", "a late");
    }

    /// <summary>
    /// The starts go on until none is left, so b, made in a's start, still gets this frame's
    /// update. c is made during the updates: it starts after them, misses the update and joins the
    /// late ones. The line is written before the hook, so the count is already 1 in a's first
    /// update.
    /// </summary>
    [Fact]
    public void What_a_start_or_an_update_makes_starts_in_the_same_frame()
    {
        var node = new Node();
        Add(node, "a", started: () => Add(node, "b")).AtUpdate = () =>
        {
            if (log.Count(line => line == "a update") == 1)
                Add(node, "c");
        };
        Frame();
        Expect("a created", "a on", "a started", "b created", "b on", "b started",
            "a update", "c created", "c on", "b update", "c started", "a late", "b late", "c late");
    }

    /// <summary>
    /// b is created and enabled inside a's Created, before a itself is enabled. Yet a starts first,
    /// so the order of starts follows when creation began and not when it ended.
    /// </summary>
    [Fact]
    public void What_a_creation_makes_starts_after_its_maker()
    {
        var node = new Node();
        Add(node, "a", created: () => Add(new Node("child", node), "b"));
        Frame();
        Expect("a created", "b created", "b on", "a on", "a started", "b started", "a update", "b update", "a late", "b late");
    }

    /// <summary>
    /// Destroy is called again from within the Disabled that the first Destroy caused. Both lines
    /// must still come once.
    /// </summary>
    [Fact]
    public void What_destroys_itself_when_it_is_switched_off_ends_once()
    {
        var told = new Told { Name = "a", Log = log, AtDisabled = told => told.Destroy() };
        new Node().Add(told);
        told.Node.Destroy();
        Expect("a created", "a on", "a off", "a destroyed");
    }

    [Fact]
    public void What_a_late_update_makes_starts_before_the_picture()
    {
        var node = new Node();
        var maker = Add(node, "a");
        maker.AtLate = () =>
        {
            maker.AtLate = null;
            Add(node, "b");
        };
        // Only BeginFrame runs here, so b has started before EndFrame. It gets no update or late
        // update of its own in this frame.
        Loop.BeginFrame(0.25f);
        Expect("a created", "a on", "a started", "a update", "a late", "b created", "b on", "b started");
    }

    /// <summary>
    /// a's failed Created costs it nothing else: it is still enabled, started and updated. b's
    /// update then destroys the node, so c gets no update and nobody a late one.
    /// </summary>
    [Fact]
    public void An_error_ends_only_its_own_callback()
    {
        var node = new Node();
        Add(node, "a", created: () => throw new InvalidOperationException("broken"));
        Add(node, "b").AtUpdate = node.Destroy;
        Add(node, "c");
        Frame();
        Expect("a created", "a on", "b created", "b on", "c created", "c on", "a started", "b started", "c started",
            "a update", "b update", "a off", "a destroyed", "b off", "b destroyed", "c off", "c destroyed");
        Assert.Contains(Logged, entry => entry.Level == LogLevel.Exception && entry.Message.Contains("broken"));

        // A plain call of an event stops at the first handler that throws, so the handlers have to
        // be called one by one for the second to be told.
        Loop.Minimised += () => throw new InvalidOperationException("broken too");
        Loop.Minimised += () => log.Add("told");
        Loop.Minimise();
        Expect("told");
    }

    [Fact]
    public void Children_may_go_while_they_are_walked()
    {
        var parent = new Node("parent");
        var saved = new Node("saved");
        Node[] children = [.. "abc".Select(name => new Node($"{name}", parent))];
        Add(children[0], "a", destroyed: () => children[2].SetParent(saved));
        // Each child is visited once although ToBack reorders the list meanwhile: abc stays abc,
        // then becomes bac, then cba.
        foreach (var child in parent.Children)
            child.ToBack();
        Assert.Equal(["c", "b", "a"], parent.Children.Select(child => child.Name));
        children[0].ToBack();
        // a is at the front of the list again and is destroyed first. Its hook moves c to another
        // parent in time, so c survives, while b goes with the parent.
        parent.Destroy();
        Assert.Equal((false, true), (children[1].Exists(), children[2].Exists()));
        foreach (var child in saved.Children)
            child.Destroy();
        Assert.Empty(saved.Children);
    }

    /// <summary>
    /// Source turns a name into a function that fills the new root. Load only notes the wish; the
    /// next frame ends the old scene, builds the new one, tells Loaded and then starts it. The
    /// request for "two" comes after the one for "bad", whose source throws, and is carried out all
    /// the same.
    /// </summary>
    [Fact]
    public void A_scene_change_waits_for_the_next_frame_and_clears_the_old_scene_first()
    {
        Scenes.Source = name => root => Add(new Node(name, root), name, started: () => log.Add($"{Scenes.Current} is current"));
        Scenes.Loaded += name => log.Add($"loaded {name}");
        Scenes.Load("one");
        Frame();
        Expect("one created", "one on", "loaded one", "one started", "one is current", "one update", "one late");
        Scenes.Source = name => name == "bad" ? throw new FileNotFoundException(name) : root => Add(new Node(name, root), name);
        Scenes.Load("bad");
        Scenes.Load("two");
        Expect();
        Frame();
        Expect("one off", "one destroyed", "two created", "two on", "loaded two", "two started", "two update", "two late");
    }

    /// <summary>
    /// A request made during a change waits for the frame after it. "one" asks for "two" while it
    /// is being created and still gets its whole first frame; "two" asks for "four" while "three"
    /// replaces it, so "three" lives for one frame.
    /// </summary>
    [Fact]
    public void A_scene_can_be_asked_for_at_any_moment()
    {
        Scenes.Source = name => root => new Node(name, root).Add(new Told
        {
            Name = name,
            Log = log,
            AtCreated = name == "one" ? () => Scenes.Load("two") : null,
            AtDestroyed = name == "two" ? () => Scenes.Load("four") : null,
        });
        Scenes.Loaded += name => log.Add($"loaded {name}");
        Scenes.Load("one");
        Frame();
        Expect("one created", "one on", "loaded one", "one started", "one update", "one late");
        Frame();
        Expect("one off", "one destroyed", "two created", "two on", "loaded two", "two started", "two update", "two late");
        Scenes.Load("three");
        Frame();
        Expect("two off", "two destroyed", "three created", "three on", "loaded three", "three started", "three update", "three late");
        Frame();
        Assert.Equal("four", Scenes.Current);
    }

    [Fact]
    public void A_scene_that_is_loaded_ahead_waits_until_it_is_shown()
    {
        using var reading = new ManualResetEventSlim();
        Scenes.Source = name =>
        {
            // Holds up the reading, which runs as a Worker job, so that the test can see a frame
            // pass in the meantime.
            reading.Wait();
            return root => Add(root, name);
        };
        var survivor = Add(new Node("survivor", Scenes.Root), "survivor");
        Scenes.Survive(survivor.Node);
        var load = Scenes.Prepare("map");
        Frame();
        Assert.InRange(load.Progress, 0, 0.89f);
        reading.Set();
        SpinWait.SpinUntil(() => Worker.Running == 0);
        // What has been read stays at 0.9, however many frames pass, until Show is called. The
        // frame after that makes the change, which the survivor outlives.
        Frames(2);
        Assert.Equal((0.9f, ""), (load.Progress, Scenes.Current));
        load.Show();
        Frame();
        Assert.Equal((1, "map", true), (load.Progress, Scenes.Current, survivor.Exists()));
    }

    [Fact]
    public void The_end_is_told_then_the_scenes_end_then_all_is_stored()
    {
        var folder = Directory.CreateTempSubdirectory("store").FullName;
        Store.Open(folder);
        Loop.Quitting += () => log.Add("quitting");
        // The value is set only while the scene is being destroyed. Finding it after opening the
        // folder again proves that Loop.End stores after the scene's end.
        new Node("scene", Scenes.Root).Add(new Told { Name = "scene", Log = log, AtDestroyed = () => Store.Set("last", "words") });
        Loop.End();
        Expect("scene created", "scene on", "quitting", "scene off", "scene destroyed");
        Store.Open(folder);
        Assert.Equal("words", Store.Get("last"));
        Store.Close();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Without arguments it demands that nothing was called.
    /// </summary>
    private void Expect(params string[] lines)
    {
        Assert.Equal(lines, log);
        log.Clear();
    }
}
