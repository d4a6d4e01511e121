namespace LanternTiles.Engine;

/// <summary>Tweens, pauses and callbacks in an order of time.</summary>
public sealed class Sequence : Tween
{
    /// <summary>A value on its way, or a callback, which takes no time, or the end of a step, which it is told.</summary>
    // The end is kept, not the length: start plus length could be a little more than the start of the callback behind it.
    private sealed record Item(float At, float End, ValueTween? Value = null, Action? Call = null, Tween? Step = null)
    {
        public bool IsDone { get; set; }
    }

    private readonly List<Item> items = []; // in order of time, then of adding; sequences that are added dissolve into it
    private float duration;
    private float lastAddedAt;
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
        Add(new Item(at, at, Call: call));
        lastAddedAt = at;
        return this;
    }

    public Sequence Insert(float at, Tween tween)
    {
        if (tween.IsAlive || tween.Rounds == Forever)
            throw new InvalidOperationException("A sequence takes no tween that runs already or never ends");
        var length = tween.Duration / tween.TimeScale;
        for (var round = 0; round < tween.Rounds; round++)
            Take(tween, at + round * length, at + (round + 1) * length);
        var end = at + tween.Rounds * length;
        Add(new Item(end, end, Call: tween.EndAsStep, Step: tween));
        lastAddedAt = at;
        return this;
    }

    private void Take(Tween tween, float at, float end)
    {
        if (tween is ValueTween value)
            Add(new Item(at, end, value));
        else
            foreach (var item in ((Sequence)tween).items)
                Add(item with { At = Within(item.At), End = Within(item.End) });

        float Within(float time) => Math.Min(at + time / tween.TimeScale, end);
    }

    private void Add(Item item)
    {
        items.Insert(1 + items.FindLastIndex(other => other.At <= item.At), item);
        duration = Math.Max(duration, item.End);
    }

    internal override void MoveTo(float time)
    {
        var thisRun = run;
        for (var i = 0; i < items.Count && items[i].At <= time; i++)
        {
            if (items[i] is not { Call: { } call, IsDone: false } item)
                continue;
            MoveValues(item.At, before: i);
            item.IsDone = true;
            Guard.Call(call, Owner);
            if (run != thisRun || !IsAlive)
                return; // the callback has restarted or ended this sequence
        }
        MoveValues(time, items.Count);
    }

    /// <summary>In order of time, so that each value starts from what the items before it have left.</summary>
    private void MoveValues(float time, int before)
    {
        for (var i = 0; i < before && items[i].At <= time; i++)
        {
            if (items[i] is not { Value: { } value, IsDone: false } item)
                continue;
            item.IsDone = time >= item.End;
            value.Apply(item.IsDone ? 1 : (time - item.At) / (item.End - item.At));
        }
    }

    private protected override void EndSteps()
    {
        var steps = items.Where(static item => !item.IsDone).Select(static item => item.Step).Distinct(); // one that repeats is there more than once
        foreach (var step in steps.ToArray())
            step?.TellEnded(Owner);
    }

    internal override void Rewind()
    {
        run++;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            items[i].IsDone = false;
            items[i].Value?.Rewind();
        }
    }
}
