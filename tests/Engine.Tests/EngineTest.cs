namespace LanternTiles.Engine.Tests;

/// <summary>A test that steps frames. Those run one after the other, each on a fresh engine.</summary>
[CollectionDefinition("Engine", DisableParallelization = true)]
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        Loop.Reset();
        Log.Written += Logged.Add;
    }

    protected List<LogEntry> Logged { get; } = [];

    public virtual void Dispose() => Log.Written -= Logged.Add;

    protected static void Frame(float seconds = 0.25f)
    {
        Loop.BeginFrame(seconds);
        Loop.EndFrame();
    }

    protected static void Frames(int count, float seconds = 0.25f)
    {
        for (var i = 0; i < count; i++)
            Frame(seconds);
    }
}
