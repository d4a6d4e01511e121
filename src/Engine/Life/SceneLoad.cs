namespace LanternTiles.Engine;

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad(string name)
{
    private Task<Action<Node>>? preparation;
    private bool isShown;

    public string Name => name;

    /// <summary>0 to 0.9 while it is prepared, 1 when it stands.</summary>
    public float Progress { get; private set; }
    public bool IsFailed { get; private set; }

    /// <summary>Told on the main thread when the scene cannot be loaded; the old one stays.</summary>
    public event Action<Exception>? Failed;

    /// <summary>Changes to the scene as soon as it is ready.</summary>
    public void Show() => isShown = true;

    internal bool IsReady => isShown && Build is not null;
    internal Action<Node>? Build { get; private set; }

    internal void Prepare()
    {
        if (Build is not null || IsFailed)
            return;
        try
        {
            if (isShown && preparation is null)
                Build = Scenes.Source(name);
            else if ((preparation ??= Worker.Start(() => Scenes.Source(name))).IsCompleted || isShown)
                Build = preparation.GetAwaiter().GetResult();
            Progress = Build is null ? 0.5f : 0.9f;
        }
        catch (Exception error)
        {
            IsFailed = true;
            Log.Exception(error, $"Loading scene \"{name}\"");
            Guard.Call(Failed, error);
        }
    }

    internal void End() => Progress = 1;
}
