namespace LanternTiles.Engine;

/// <summary>One start of a movement.</summary>
public sealed class PuppetPlay
{
    private static uint starts;

    private readonly Movement movement;
    private int round;
    private float stopsAt = float.PositiveInfinity;

    internal PuppetPlay(Movement movement, bool loops)
    {
        this.movement = movement;
        Loops = loops;
        Seed = ++starts * 7919;
    }

    /// <summary>Goes by the clock of the game, so that the same puppet in the next scene goes on where this one was.</summary>
    internal static PuppetPlay Always(Movement movement)
    {
        var (rounds, time) = ((int)(Engine.Time.Now / movement.Length), (float)(Engine.Time.Now % movement.Length));
        return new PuppetPlay(movement, loops: true) { Seed = 1, round = rounds, Time = time };
    }

    public string Movement => movement.Name;
    public bool Loops { get; }

    /// <summary>Seconds of one round.</summary>
    public float Length => movement.Length;

    /// <summary>Seconds of this round that have passed. Can be set.</summary>
    public float Time { get; set; }

    /// <summary>Played to its end; the last picture stays.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The end was reached. A loop completes with every round.</summary>
    public event Action? Completed;

    internal Movement Data => movement;

    /// <summary>Makes chance fall differently at each start.</summary>
    internal uint Seed { get; private init; }

    /// <summary>Shows the end at once. Completion follows in the next frame.</summary>
    public void JumpToEnd() => Time = Length;

    /// <summary>No copy of a picture begins its round any more.</summary>
    internal void StopEmitting() => stopsAt = round * Length + Time;

    /// <summary>In rounds: 1 is the end of the first.</summary>
    internal float Progress => Length > 0 ? round + Time / Length : 1;

    /// <summary>Goes on by some time. At the end of a round it stops, and returns what is left.</summary>
    internal float? Advance(float seconds)
    {
        var time = Time + seconds;
        if (time < Length)
        {
            Time = time;
            return null;
        }
        IsOver = !Loops || round * Length >= stopsAt;
        Time = IsOver ? Length : 0;
        if (Loops)
            round++;
        Guard.Call(Completed, this);
        return time - Length;
    }

    /// <summary>How far a copy of a picture is in its own round; false when it is not to be seen.</summary>
    /// <param name="seed">Of this copy in this round.</param>
    internal bool Follow(Piece piece, int copy, out float time, out uint seed)
    {
        seed = Seed + (uint)(copy * 104729 + piece.Number * 1299709);
        var ahead = Loops ? Length * copy / piece.Copies : -copy * piece.Each;
        time = Time + ahead;
        var thisRound = round;
        if (Loops && time >= Length)
        {
            time -= Length;
            thisRound++;
        }
        seed += (uint)thisRound * 15485863;
        return time >= piece.Start && thisRound * Length - ahead <= stopsAt;
    }
}
