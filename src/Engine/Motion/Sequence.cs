namespace LanternTiles.Engine;

/// <summary>Tweens, pauses and callbacks in an order of time.</summary>
public sealed class Sequence : Tween
{
    private sealed record Part(float At, float Length, ValueTween Tween)
    {
        public bool IsDone { get; set; }
    }

    private readonly record struct Call(float At, Action Action);

    // Both in order of time, then of adding. Sequences that are added dissolve into these lists.
    private readonly List<Part> steps = [];
    private readonly List<Call> calls = [];
    private float duration;
    private float lastAddedAt;
    private int nextCall;
    private int run;

    public override float Duration => duration;

    /// <summary>After everything that is there.</summary>
    public Sequence Append(Tween tween) => Insert(duration, tween);

    /// <summary>Together with the item added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastAddedAt, tween);

    public Sequence AppendInterval(float seconds)
    {
        lastAddedAt = duration;
        duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action call) => InsertCallback(duration, call);
    public Sequence JoinCallback(Action call) => InsertCallback(lastAddedAt, call);

    public Sequence InsertCallback(float at, Action call)
    {
        Add(new Call(at, call));
        lastAddedAt = at;
        return this;
    }

    public Sequence Insert(float at, Tween tween)
    {
        if (tween.IsAlive || tween.Rounds == Forever)
            throw new InvalidOperationException("A sequence takes no tween that runs already or never ends");
        var length = tween.Duration / tween.TimeScale;
        for (var round = 0; round < tween.Rounds; round++)
            Take(tween, at + round * length);
        var end = at + length * tween.Rounds;
        Add(new Call(end, tween.EndAsStep));
        lastAddedAt = at;
        return this;
    }

    private void Take(Tween tween, float at)
    {
        if (tween is ValueTween value)
        {
            Add(new Part(at, value.Duration / value.TimeScale, value));
            return;
        }
        var sequence = (Sequence)tween;
        foreach (var step in sequence.steps)
            Add(step with { At = at + step.At / tween.TimeScale, Length = step.Length / tween.TimeScale });
        foreach (var call in sequence.calls)
            Add(call with { At = at + call.At / tween.TimeScale });
    }

    private void Add(Part step)
    {
        Insert(steps, step, static step => step.At);
        duration = Math.Max(duration, step.At + step.Length);
    }

    private void Add(Call call)
    {
        Insert(calls, call, static call => call.At);
        duration = Math.Max(duration, call.At);
    }

    private static void Insert<T>(List<T> list, T item, Func<T, float> time)
    {
        var place = list.Count;
        while (place > 0 && time(list[place - 1]) > time(item))
            place--;
        list.Insert(place, item);
    }

    internal override void MoveTo(float time)
    {
        var thisRun = run;
        while (nextCall < calls.Count && calls[nextCall].At <= time)
        {
            var call = calls[nextCall];
            MoveValues(call.At);
            nextCall++;
            Guard.Call(call.Action, Owner);
            if (run != thisRun || !IsAlive)
                return; // the callback has restarted or ended this sequence
        }
        MoveValues(time);
    }

    /// <summary>In order of time, so that each step starts from what the one before it has left.</summary>
    private void MoveValues(float time)
    {
        foreach (var step in steps)
        {
            if (step.At > time)
                return;
            if (step.IsDone)
                continue;
            step.IsDone = time >= step.At + step.Length;
            step.Tween.Apply(step.IsDone ? 1 : (time - step.At) / step.Length);
        }
    }

    internal override void Rewind()
    {
        run++;
        nextCall = 0;
        for (var i = steps.Count - 1; i >= 0; i--)
        {
            steps[i].IsDone = false;
            steps[i].Tween.Rewind();
        }
    }
}
