namespace LanternTiles.Engine;

/// <summary>
/// Moves a view, and nodes below it, through named states. The first state plays whenever the view appears.
/// Switched off, it keeps the pose and the time.
/// </summary>
public sealed class StateAnimation : Behaviour
{
    private readonly Puppet player = new();

    /// <summary>A puppet file whose movements are the states.</summary>
    public PuppetData? Data
    {
        get => player.Data;
        set => player.Data = value;
    }

    /// <summary>The state that plays or has played.</summary>
    public string State => player.Playing()?.Movement ?? "";

    /// <summary>How much of the state has passed: 1 is its end, where it stays; a loop goes on counting.</summary>
    public float NormalisedTime => player.Playing()?.Progress ?? 1;

    /// <summary>Called with the name of the state, once each time that one was played to its end.</summary>
    public event Action<string>? Ended;

    /// <summary>Plays a state from its beginning.</summary>
    public void Play(string state)
    {
        AddPlayer();
        var play = player.Play(state);
        play.Completed += Tell;

        void Tell()
        {
            play.Completed -= Tell;
            Guard.Call(Ended, state, this);
        }
    }

    public void JumpToEnd() => player.Playing()?.JumpToEnd();

    protected override void Enabled()
    {
        AddPlayer();
        player.IsFrozen = false;
        if (player.Playing() is null && Data?.MovementNames.FirstOrDefault() is { } first)
            Play(first);
    }

    protected override void Disabled()
    {
        if (IsEnabled)
            player.Clear(); // the view was hidden: it begins anew when it appears again
        else
            player.IsFrozen = true;
    }

    protected override void Destroyed() => player.Destroy();

    private void AddPlayer()
    {
        if (player.Node is null)
            Node.Add(player);
    }
}
