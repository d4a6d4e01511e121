namespace LanternTiles;

/// <summary>
/// What one removal sets off: a tree of steps. The board changes while the tree is worked out, in the order in which the
/// player will see the steps end; all of it is shown afterwards.
/// </summary>
public sealed class DisposeMjResultNew(OnceResult first)
{
    private readonly PriorityQueue<OnceResult, (float End, int Number)> waiting = new();
    private readonly HashSet<(EOnceResultType, BaseUnit2D)> claimed = [];
    private int number;

    /// <summary>The removal itself.</summary>
    public OnceResult Result => first;

    /// <summary>Everything that has left the board, in this order.</summary>
    public readonly List<BaseUnit2D> releaseGos = [];

    /// <summary>By which step.</summary>
    public readonly Dictionary<BaseUnit2D, OnceResult> releasedBy = [];

    /// <summary>Units whose neighbours have changed.</summary>
    public readonly List<BaseUnit2D> newFrees = [];

    /// <summary>Lets a step follow another. Units that a step of this type has already are left out, so that each goes once.</summary>
    /// <param name="waits">Seconds after the end of the parent.</param>
    /// <param name="lasts">Seconds until what follows from this step may start.</param>
    /// <param name="show">Fills the step's animation.</param>
    public void Follow<T>(OnceResult parent, EOnceResultType type, List<T> units, float waits, float lasts, Action<Sequence, List<T>> show)
        where T : BaseUnit2D
    {
        var own = units.FindAll(unit => claimed.Add((type, unit)));
        if (own.Count > 0)
            Await(parent.Follow(type, own, waits, lasts, anim => show(anim, own)));
    }

    /// <summary>The step will be asked what follows from it.</summary>
    public void Await(OnceResult step) => waiting.Enqueue(step, (step.totalDelay, number++));

    public bool TryTakeNext(out OnceResult step) => waiting.TryDequeue(out step!, out _);

    /// <summary>The step has turned out impossible. Its units stay; another step may take them.</summary>
    public void Cancel(OnceResult step)
    {
        step.isCanceled = true;
        claimed.RemoveWhere(claim => claim.Item1 == step.type && step.gos.Contains(claim.Item2));
    }

    public void Release(OnceResult step)
    {
        releaseGos.AddRange(step.gos);
        foreach (var unit in step.gos)
            releasedBy[unit] = step;
    }

    /// <param name="withFirst">Also that of the removal itself.</param>
    public void AddAnim(Sequence sequence, bool withFirst)
    {
        if (withFirst)
            first.AddAnim(sequence);
        else
            first.Children.ForEach(child => child.AddAnim(sequence));
    }
}

public enum EOnceResultType
{
    RealBodyDispose,
    SpriteRelease,
    SpriteMove,
    GoblinCatch,
    BottleOpen,
    Gameplay,
    KeyRelease,
    LockOpen,
}

/// <summary>Units that leave or open together.</summary>
/// <param name="show">Fills the animation.</param>
public sealed class OnceResult(EOnceResultType type, IReadOnlyList<BaseUnit2D> gos, Action<Sequence>? show)
{
    public readonly EOnceResultType type = type;
    public readonly IReadOnlyList<BaseUnit2D> gos = gos;
    public readonly List<OnceResult> Children = [];
    public bool isCanceled;

    private float start;

    /// <summary>A rule of the level's own has set it off, and isn't asked again about it.</summary>
    public bool IsByGameplay { get; private init; }

    /// <summary>Seconds from the start of all animations until what follows from this step may start.</summary>
    public float totalDelay { get; private set; }

    public OnceResult Follow(EOnceResultType type, IReadOnlyList<BaseUnit2D> gos, float waits, float lasts, Action<Sequence> show)
    {
        var start = totalDelay + waits;
        var step = new OnceResult(type, gos, show)
        {
            start = start,
            totalDelay = start + lasts,
            IsByGameplay = IsByGameplay || type == EOnceResultType.Gameplay,
        };
        Children.Add(step);
        return step;
    }

    /// <summary>Adds the animation of this step and of all that follows, side by side.</summary>
    public void AddAnim(Sequence sequence)
    {
        if (isCanceled)
            return;
        var anim = new Sequence().AppendInterval(start);
        show?.Invoke(anim);
        sequence.Join(anim);
        foreach (var child in Children)
            child.AddAnim(sequence);
    }
}
