namespace LanternTiles.Engine;

/// <summary>
/// A part of a node that does something. The engine calls <see cref="Created"/> once, before anything else;
/// <see cref="Started"/> before the first update and the first picture; <see cref="Destroyed"/> at the end.
/// For a call in each frame implement <see cref="IUpdate"/> or <see cref="ILateUpdate"/>.
/// </summary>
public abstract class Behaviour : IMortal
{
    private bool isEnabled = true;
    private bool wasCreated;
    private bool isRunning;
    private List<IOwned>? owned;

    public Node Node { get; internal set; } = null!;
    public bool IsDestroyed { get; private set; }

    /// <summary>Switches this behaviour alone on and off.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;
            isEnabled = value;
            Refresh();
            Redraw.Request(Node);
        }
    }

    /// <summary>Enabled, and its node and all above it are active.</summary>
    public bool IsRunning => isRunning;

    /// <summary>Seconds of this frame, unscaled below a node that is marked so.</summary>
    public float Delta => Node.IsUnscaledInTree ? Time.UnscaledDelta : Time.Delta;

    protected virtual void Created() { }
    protected virtual void Started() { }
    protected virtual void Enabled() { }
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }

    public T? Get<T>() where T : class => Node.Get<T>();

    public override string ToString() => $"{GetType().Name} of {Node}";

    /// <summary>Removes this behaviour alone from its node.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        End();
        Node.Forget(this);
        Redraw.Request(Node);
    }

    /// <summary>Starts a tween, from the next tween step on. It ends with this behaviour.</summary>
    public T Play<T>(T tween) where T : Tween
    {
        Tweens.Start(tween, this);
        return tween;
    }

    /// <summary>Runs a routine up to its first wait at once, the rest over the following frames.</summary>
    public Routine Run(System.Collections.IEnumerator steps)
    {
        var routine = new Routine(steps, this);
        Routines.Start(routine);
        return routine;
    }

    /// <summary>Calls after a time. <see cref="Tween.Kill"/> takes the call off.</summary>
    public Tween After(float seconds, Action call) => Play(new Sequence().AppendInterval(seconds).AppendCallback(call));

    /// <summary>Calls after a time and again after each interval, until it is taken off.</summary>
    public Tween Every(float interval, Action call, float firstAfter)
    {
        var calls = Play(new Sequence().AppendInterval(interval).AppendCallback(call).Repeat(Tween.Forever));
        calls.BeginAt(interval - firstAfter);
        return calls;
    }

    public Tween Every(float interval, Action call) => Every(interval, call, interval);

    /// <summary>Ends everything that this behaviour has started: tweens, delayed calls and routines.</summary>
    public void StopAll()
    {
        var things = owned;
        owned = null; // else each one would look for itself in the list
        things?.ForEach(static thing => thing.End());
    }

    internal void Own(IOwned thing) => (owned ??= []).Add(thing);
    internal void Disown(IOwned thing) => owned?.Remove(thing);

    /// <summary>Brings the calls in line with what is switched on now.</summary>
    internal void Refresh()
    {
        var runs = !IsDestroyed && isEnabled && Node.IsActiveInTree;
        if (!wasCreated && !IsDestroyed && Node.IsActiveInTree)
        {
            wasCreated = true;
            if (runs)
                Life.Join(this); // now, so that it starts before the behaviours that Created makes
            Guard.Call(Created, this);
            runs = !IsDestroyed && isEnabled && Node.IsActiveInTree;
        }
        if (runs == isRunning)
            return;
        isRunning = runs;
        if (runs)
        {
            Life.Join(this);
            Guard.Call(Enabled, this);
        }
        else
        {
            Guard.Call(Disabled, this);
        }
    }

    internal void CallStarted() => Guard.Call(Started, this);

    internal void End()
    {
        if (IsDestroyed)
            return;
        if (isRunning)
        {
            isRunning = false;
            Guard.Call(Disabled, this);
            if (IsDestroyed)
                return; // Disabled has destroyed it already
        }
        IsDestroyed = true;
        if (wasCreated)
            Guard.Call(Destroyed, this);
        StopAll();
        Life.Leave(this);
    }
}

/// <summary>Called in each frame while the behaviour runs, before tweens.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>Called in each frame while the behaviour runs, after tweens.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>Something that a behaviour has started and that ends with it.</summary>
internal interface IOwned
{
    void End();
}
