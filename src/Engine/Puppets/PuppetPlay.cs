namespace LanternTiles.Engine;

/// <summary>One start of a movement.</summary>
public sealed class PuppetPlay
{
    internal PuppetPlay(string movement, bool loops)
    {
        Movement = movement;
        Loops = loops;
    }

    public string Movement { get; }
    public bool Loops { get; }

    /// <summary>Seconds of one round.</summary>
    public float Length { get; internal set; }

    /// <summary>Seconds since the start, in all rounds. Can be set.</summary>
    public float Time { get; set; }

    /// <summary>The end was reached; a loop completes each round.</summary>
    public event Action? Completed;

    /// <summary>The end shows at once; completion follows in the next frame.</summary>
    public void JumpToEnd() => Time = Length;

    internal void Complete() => Guard.Call(Completed);
}
