using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>
/// The scene in play and the change to the next one: asked for at any time, done at the start of the next frame.
/// The old scene is destroyed whole, then the new one made, then <see cref="Loaded"/> told.
/// </summary>
public static class Scenes
{
    private static readonly List<SceneLoad> asked = [];

    /// <summary>
    /// Finds a scene by name and gives what builds it below the scene's root. Runs on a worker when a scene is loaded
    /// ahead. An error means that the scene cannot be loaded.
    /// </summary>
    public static Func<string, Action<Node>> Source { get; set; } = Template.Scene;

    public static string Current { get; private set; } = "";

    /// <summary>The root of the scene in play; its pivot is the lower left corner of the screen.</summary>
    public static Node Root { get; private set; } = NewRoot("");

    /// <summary>Moving it moves the whole picture the other way.</summary>
    public static Node Camera { get; private set; } = new("Camera", Root);

    /// <summary>What stands here outlives the scenes and is drawn over them.</summary>
    public static Node Survivors { get; private set; } = NewRoot("Survivors");

    /// <summary>Told after the new scene is made and before its behaviours start.</summary>
    public static event Action<string>? Loaded;

    /// <summary>Changes to another scene at the start of the next frame.</summary>
    public static SceneLoad Load(string name)
    {
        var load = Prepare(name);
        load.Show();
        return load;
    }

    /// <summary>Loads a scene ahead; <see cref="SceneLoad.Show"/> changes to it.</summary>
    public static SceneLoad Prepare(string name)
    {
        var load = new SceneLoad(name);
        asked.Add(load);
        return load;
    }

    /// <summary>Takes a node out of its scene, so that it outlives it.</summary>
    public static void Survive(Node node) => node.SetParent(Survivors);

    /// <summary>One change a frame. A failed load leaves the way free for the next.</summary>
    internal static void Step()
    {
        foreach (var load in asked.ToArray())
            load.Prepare();
        asked.RemoveAll(load => load.IsFailed);
        if (asked.Find(load => load.IsReady) is not { } next)
            return;
        asked.Remove(next);
        Change(next);
    }

    private static void Change(SceneLoad load)
    {
        Root.Destroy();
        Current = load.Name;
        Root = NewRoot(load.Name);
        Camera = new Node("Camera", Root);
        Guard.Call(load.Build!, Root);
        load.End();
        Redraw.Request();
        Sounds.ForgetUnheard();
        Guard.Call(Loaded, load.Name);
    }

    internal static void TakeSize(Vector2 screen) => Root.Size = Survivors.Size = screen;

    internal static void End()
    {
        Root.Destroy();
        Survivors.Destroy();
    }

    internal static void Reset()
    {
        asked.Clear();
        Source = Template.Scene;
        Current = "";
        Root = NewRoot("");
        Camera = new Node("Camera", Root);
        Survivors = NewRoot("Survivors");
        Loaded = null;
    }

    private static Node NewRoot(string name) => new(name) { Pivot = Vector2.Zero, Size = Screen.Size };
}
