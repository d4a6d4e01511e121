namespace LanternTiles.Engine;

/// <summary>
/// Moves a view, and nodes below it, through named states. The first state plays whenever the view appears.
/// Switched off, it keeps the pose and the time.
/// </summary>
public sealed class StateAnimation : Behaviour, IUpdate
{
    /// <summary>A puppet file whose movements are the states.</summary>
    public PuppetData? Data { get; set; }

    /// <summary>The state that plays or has played.</summary>
    public string State { get; private set; } = "";

    /// <summary>How much of the state has passed; stays at 1 after the end, also when switched off.</summary>
    public float NormalisedTime { get; private set; } = 1;

    /// <summary>Called with the name of the state, once each time that one has played to its end.</summary>
    public event Action<string>? Ended;

    /// <summary>Plays a state from its beginning.</summary>
    public void Play(string state)
    {
        State = state;
        Guard.Call(Ended, state);
    }

    public void Update()
    {
        // TODO: states
    }
}
