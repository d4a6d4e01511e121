namespace LanternTiles.Engine;

/// <summary>An effect of many small pictures: the first movement of a puppet file.</summary>
public sealed class Particles : Puppet
{
    /// <summary>A movement that ends the effect, for files that have one.</summary>
    private const string Ending = "end";

    /// <summary>Plays whenever it appears.</summary>
    public bool PlaysByItself { get; set; } = true;

    /// <summary>Seconds until the effect is over; one round of an endless one.</summary>
    public float Length => LengthOf(First);

    /// <summary>Something of it is still to come.</summary>
    public bool IsPlaying => Playing() is { IsOver: false };

    private string First => Data?.MovementNames.FirstOrDefault() ?? "";

    /// <summary>Begins anew.</summary>
    public void Play() => Play(First);

    /// <summary>Nothing new appears; what is there lives out its time.</summary>
    public void StopEmitting()
    {
        if (Has(Ending))
            Play(Ending);
        else
            Playing()?.StopEmitting();
    }

    protected override void Enabled()
    {
        if (PlaysByItself)
            Play();
    }
}
