namespace LanternTiles.Engine;

/// <summary>
/// Plays the movements of a puppet file: a creature, a banner, an effect. It stands on the pivot of its node, in its own
/// size. Movements on higher tracks change only the parts they name.
/// </summary>
public class Puppet : Visual, IUpdate
{
    private PuppetData? data;
    private string skin = "";
    private bool isFlipped;

    /// <summary>What is played. A new one begins without movement, in its first skin.</summary>
    public PuppetData? Data
    {
        get => data;
        set
        {
            if (Change(ref data, value))
                SetUp();
        }
    }

    /// <summary>One of the skins of the file; the first one when there is none of that name.</summary>
    public string Skin
    {
        get => skin;
        set => Change(ref skin, value);
    }

    /// <summary>Mirrors left and right.</summary>
    public bool IsFlipped
    {
        get => isFlipped;
        set => Change(ref isFlipped, value);
    }

    /// <summary>Stands still as it is.</summary>
    public bool IsFrozen { get; set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>The movement that a template starts by itself, as the file has it: once or looping.</summary>
    public string Movement { get; set; } = "";

    public bool Has(string movement) => false;

    /// <summary>Seconds of one round.</summary>
    public float LengthOf(string movement) => 0;

    /// <summary>Starts a movement in the place of what the track plays and has queued.</summary>
    /// <param name="loops">As the file has it when left out.</param>
    public PuppetPlay Play(string movement, bool? loops = null, int track = 0) => new(movement, loops ?? false);

    /// <summary>Starts a movement when what the track plays is over; a loop ends with its round.</summary>
    public PuppetPlay Queue(string movement, bool? loops = null, int track = 0) => new(movement, loops ?? false);

    /// <summary>What a track plays, or has played to its end.</summary>
    public PuppetPlay? Playing(int track = 0) => null;

    /// <summary>Ends what plays and is queued, without its completion. The pose stays.</summary>
    public void Clear() { }

    public void Clear(int track) { }

    /// <summary>Back to how the puppet stands before any movement.</summary>
    public void SetUp() { }

    public void Update()
    {
        // TODO: movements
    }

    public override void Draw(Painter painter)
    {
        // TODO: parts
    }
}
