namespace LanternTiles;

/// <summary>Plays its steps, each at its time. It stands on the root of a show, whose nodes are the players.</summary>
public class Show : Behaviour
{
    /// <summary>Has the music of the levels, which shows play too.</summary>
    public const string MusicBundle = "game";

    private readonly List<ShowStep> steps = [];

    protected override void Started()
    {
        var play = new Sequence();
        foreach (var step in steps)
            step.AddTo(play, steps);
        Play(play);
    }
}
