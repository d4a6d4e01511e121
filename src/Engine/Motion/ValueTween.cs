namespace LanternTiles.Engine;

/// <summary>One value on its way.</summary>
public abstract class ValueTween : Tween
{
    private float duration;
    private readonly IMortal? moved;
    private bool hasFailed;
    private bool isEnding;

    protected ValueTween(float duration, IMortal? moved)
    {
        this.duration = duration;
        this.moved = moved;
    }

    public override float Duration => duration;
    public Ease Ease { get; set; } = Eases.Default;

    public ValueTween With(Ease ease)
    {
        Ease = ease;
        return this;
    }

    /// <summary>Puts the value to a part of its way, 0 to 1. When what it moves is gone, or after an error, it does nothing.</summary>
    internal void Apply(float part)
    {
        if (hasFailed || moved is { IsDestroyed: true })
            return;
        try
        {
            Set(Ease.At(Math.Min(part, 1)));
        }
        catch (Exception error)
        {
            hasFailed = true;
            Log.Exception(error, "Tween");
        }
    }

    internal override void MoveTo(float time)
    {
        if (isEnding)
            return; // setting the last value has called something that completes this tween
        isEnding = time >= duration;
        Apply(duration > 0 ? time / duration : 1);
        isEnding = false;
    }

    protected abstract void Set(float part);

    protected void ChangeDuration(float seconds)
    {
        duration = seconds;
        BeginAt(0);
    }
}

/// <summary>A value that goes from where it stands when its time comes to an end value.</summary>
public sealed class Tween<T>(Func<T> get, Action<T> set, T end, float duration, Func<T, T, float, T> between, IMortal? moved = null)
    : ValueTween(duration, moved)
{
    private T? start;
    private T end = end;
    private bool isStartKnown;

    public Tween<T> From(T value)
    {
        start = value;
        isStartKnown = true;
        return this;
    }

    public new Tween<T> With(Ease ease)
    {
        Ease = ease;
        return this;
    }

    /// <summary>Goes on from where the value stands to another end, also while it runs.</summary>
    public void Retarget(T newEnd, float? seconds = null) => RetargetFrom(get(), newEnd, seconds);

    public void RetargetFrom(T newStart, T newEnd, float? seconds = null)
    {
        start = newStart;
        isStartKnown = true;
        end = newEnd;
        ChangeDuration(seconds ?? Duration);
    }

    protected override void Set(float part)
    {
        if (!isStartKnown)
            From(get());
        set(between(start!, end, part));
    }

    internal override void Rewind()
    {
        if (isStartKnown)
            Apply(0);
    }
}
