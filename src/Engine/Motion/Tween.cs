namespace LanternTiles.Engine;

/// <summary>
/// A change over time. It does nothing until <see cref="Behaviour.Play{T}"/> starts it, and never runs inside the call
/// that builds or starts it; callers go on appending.
/// </summary>
public abstract class Tween : IOwned
{
    public const int Forever = -1;

    private Action? ended;
    private Action? completed;
    private int rounds = 1;
    private int round;
    private int starts;

    /// <summary>Seconds of one round.</summary>
    public abstract float Duration { get; }

    public Behaviour? Owner { get; private set; }

    /// <summary>Started and not ended. A paused tween is alive.</summary>
    public bool IsAlive { get; private set; }
    public bool IsPaused { get; set; }
    public bool IsCompleted { get; private set; }
    public float TimeScale { get; set; } = 1;

    /// <summary>Runs on unscaled time, whatever its owner does.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>What this tween is found by; see <see cref="Tweens"/>.</summary>
    public TweenTarget Target { get; protected set; }

    /// <summary>Seconds that have passed in this round.</summary>
    public float Position { get; private set; }

    internal int Rounds => rounds;

    /// <summary>Where <see cref="Tweens"/> keeps it, and since which step.</summary>
    internal int Slot { get; set; } = -1;
    internal int Since { get; set; }

    public Tween Repeat(int times)
    {
        rounds = times;
        return this;
    }

    /// <summary>Called once at every end, also when it was killed.</summary>
    public Tween OnEnded(Action call)
    {
        ended += call;
        return this;
    }

    /// <summary>Called when the end of the last round was reached.</summary>
    public Tween OnCompleted(Action call)
    {
        completed += call;
        return this;
    }

    public Tween For(TweenTarget target)
    {
        Target = target;
        return this;
    }

    /// <summary>Ends it where it stands: no more steps and callbacks.</summary>
    public void Kill() => End();

    /// <summary>Puts all values to their end and runs the callbacks that were to come. Does nothing for an endless tween.</summary>
    public void Complete()
    {
        if (!IsAlive || rounds == Forever || IsCompleted)
            return; // also when its own completion handler asks for it
        var thisStart = starts;
        for (; round < rounds - 1; round++)
        {
            MoveTo(Duration);
            if (!IsAlive || starts != thisStart)
                return;
            Rewind();
        }
        Finish();
    }

    /// <summary>Moves on at once to a time of this round. The callbacks until there run.</summary>
    public void SkipTo(float time) => Step((time - Position) / TimeScale);

    /// <summary>Begins anew, also after its end.</summary>
    public void Restart()
    {
        starts++;
        Rewind();
        round = 0;
        Position = 0;
        IsCompleted = false;
        IsPaused = false;
        if (!IsAlive && Owner.Exists())
            Tweens.Start(this, Owner);
    }

    void IOwned.End() => End();

    /// <summary>Moves on to a time of this round.</summary>
    internal abstract void MoveTo(float time);

    /// <summary>Back to the start of a round.</summary>
    internal abstract void Rewind();

    internal void Begin(Behaviour owner)
    {
        Owner = owner;
        IsAlive = true;
        IsCompleted = false;
        owner.Own(this);
    }

    /// <summary>Begins somewhere in its first round; before its start when negative.</summary>
    internal void BeginAt(float position) => Position = position;

    internal void Step(float delta)
    {
        if (IsPaused || !IsAlive || delta <= 0)
            return;
        var thisStart = starts;
        var time = Position + delta * TimeScale;
        while (time >= Duration)
        {
            if (rounds != Forever && round >= rounds - 1)
            {
                Finish();
                return;
            }
            var length = Duration;
            MoveTo(length);
            if (!IsAlive || starts != thisStart)
                return;
            round++;
            Rewind();
            if (length <= 0)
                return; // an endless tween of no length makes one round a frame
            time -= length;
        }
        Position = time;
        MoveTo(time);
    }

    /// <summary>For a tween that ran as a step of a sequence, whose end came.</summary>
    internal void EndAsStep()
    {
        IsCompleted = true;
        Guard.Call(completed, Owner);
        TellEnded(Owner);
    }

    internal void TellEnded(Behaviour? owner) => Guard.Call(ended, owner);

    /// <summary>Killed before its time: the steps in it that were still to come have ended too.</summary>
    private protected virtual void EndSteps() { }

    private void Finish()
    {
        var thisStart = starts;
        Position = Duration;
        MoveTo(Duration);
        if (!IsAlive || starts != thisStart)
            return; // ended or restarted by one of its own callbacks
        IsCompleted = true;
        Guard.Call(completed, Owner);
        if (starts == thisStart)
            End();
    }

    private void End()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Owner?.Disown(this);
        if (!IsCompleted)
            EndSteps();
        TellEnded(Owner);
    }
}

/// <summary>What a tween is found by: a node's place, its group alpha, or one behaviour. Never the whole node.</summary>
public readonly record struct TweenTarget(object? Of, TargetPart Part = TargetPart.All)
{
    public static implicit operator TweenTarget(Behaviour behaviour) => new(behaviour);
}

public enum TargetPart
{
    All,
    Place,
    Alpha,
}
