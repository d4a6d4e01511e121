namespace LanternTiles.Engine;

/// <summary>An effect of many small pictures: the first movement of a puppet file.</summary>
public sealed class Particles : Puppet
{
    /// <summary>Plays whenever it appears.</summary>
    public bool PlaysByItself { get; set; } = true;

    /// <summary>Seconds until the effect is over; one round of an endless one.</summary>
    public float Length => 0;

    /// <summary>Something of it is still to be seen.</summary>
    public bool IsPlaying => false;

    /// <summary>Begins anew.</summary>
    public void Play() { }

    /// <summary>Nothing new appears; what is there lives out its time.</summary>
    public void StopEmitting() { }
}
