namespace LanternTiles.Engine;

/// <summary>
/// Plays the movements of a puppet file: a creature, a banner, an effect. It stands on the pivot of its node, in its own
/// size. Movements on higher tracks change only the parts they name.
/// </summary>
public partial class Puppet : Visual, IUpdate
{
    private readonly Channel[] tracks = [new(), new(), new()];
    private PuppetPlay[] always = [];
    private PuppetData? data;
    private string skin = "";
    private string[] parts = [];
    private bool isFlipped;

    /// <summary>What is played. A new one begins without movement.</summary>
    public PuppetData? Data
    {
        get => data;
        set
        {
            if (!Change(ref data, value))
                return;
            isSeen = false;
            Clear();
            SetUp();
            always = [.. value?.Movements.Where(movement => movement.IsAlways).Select(PuppetPlay.Always) ?? []];
        }
    }

    /// <summary>One of the skins of the file; the first one when it has none of that name.</summary>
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

    /// <summary>Shows only these parts of the body, separated by spaces; all when empty. Something else can stand between two halves.</summary>
    public string Parts
    {
        get => string.Join(' ', parts);
        set => Change(ref parts, value.Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>Stands still as it is.</summary>
    public bool IsFrozen { get; set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>Called with the name of each movement that begins, also of a queued one.</summary>
    public event Action<string>? Began;

    /// <summary>The movement that it starts with, unless its maker has started another.</summary>
    public string Plays { get; set; } = "";

    public bool Has(string movement) => data?.Find(movement) is not null;

    /// <summary>Seconds of one round.</summary>
    public float LengthOf(string movement) => Find(movement).Length;

    /// <summary>Starts a movement in the place of what the track plays and has queued.</summary>
    /// <param name="loops">As the file has it when left out.</param>
    public PuppetPlay Play(string movement, bool? loops = null, int track = 0)
    {
        var play = Prepare(movement, loops);
        tracks[track].Queue.Clear();
        Start(tracks[track], play);
        return play;
    }

    /// <summary>Starts a movement when what the track plays is over; a loop ends with its round.</summary>
    public PuppetPlay Queue(string movement, bool? loops = null, int track = 0)
    {
        if (Playing(track) is null or { IsOver: true })
            return Play(movement, loops, track);
        var play = Prepare(movement, loops);
        tracks[track].Queue.Enqueue(play);
        return play;
    }

    /// <summary>What a track plays, or has played to its end.</summary>
    public PuppetPlay? Playing(int track = 0) => tracks[track].Playing;

    /// <summary>Ends what plays and is queued, without its completion. The pose stays until the next movement.</summary>
    public void Clear()
    {
        foreach (var track in tracks)
            track.Clear();
    }

    public void Clear(int track) => tracks[track].Clear();

    /// <summary>Back to how the puppet stands before any movement. What plays goes on from there.</summary>
    public void SetUp()
    {
        foreach (var track in tracks)
            track.Shown = track.Playing;
        MoveNodes();
        Redraw.Request(Node);
    }

    protected override void Started()
    {
        if (Plays != "" && Playing() is null)
            Play(Plays);
    }

    protected override void Disabled()
    {
        isSeen = false;
        still.Dispose();
    }

    public void Update()
    {
        var seconds = Delta * TimeScale;
        if (IsFrozen || seconds == 0)
            return;
        foreach (var play in always)
        {
            if (play.Advance(seconds) is { } left)
                play.Time = left;
            Redraw.Request(Node);
        }
        foreach (var track in tracks)
            Advance(track, seconds);
        glide += seconds;
        if (glide < GlideSeconds + seconds)
            Redraw.Request(Node);
        MoveNodes();
    }

    private void Advance(Channel track, float seconds)
    {
        while (track.Playing is { IsOver: false } play)
        {
            Redraw.Request(Node);
            if (play.Advance(seconds) is not { } left || track.Playing != play)
                return; // not at its end, or its end has started something else, which begins in the next frame
            if (track.Queue.TryDequeue(out var next))
                Start(track, next);
            else if (play.IsOver && play.Data.Then is { } then)
                Start(track, Prepare(then, loops: null));
            else if (play.IsOver)
                return;
            seconds = left;
        }
    }

    private void Start(Channel track, PuppetPlay play)
    {
        BeginGlide();
        track.Playing = track.Shown = play;
        MoveNodes();
        Redraw.Request(Node);
        Guard.Call(Began, play.Movement, this);
    }

    private PuppetPlay Prepare(string movement, bool? loops)
    {
        var found = Find(movement);
        return new PuppetPlay(found, found.Length > 0 && (loops ?? found.Loops));
    }

    /// <summary>One that is missing has no length, so that what waits for it goes on.</summary>
    private Movement Find(string movement)
    {
        if (data?.Find(movement) is { } found)
            return found;
        Log.Error(data is null ? $"{Node} has no puppet to play {movement}" : $"{data.File} has no movement {movement}");
        return new Movement(movement, 0, Loops: false);
    }

    private sealed class Channel
    {
        /// <summary>What goes on, or has ended by itself.</summary>
        public PuppetPlay? Playing { get; set; }

        /// <summary>What gives the pose; stays when the track is cleared.</summary>
        public PuppetPlay? Shown { get; set; }

        public Queue<PuppetPlay> Queue { get; } = [];

        public void Clear()
        {
            Playing = null;
            Queue.Clear();
        }
    }
}
