namespace LanternTiles;

/// <summary>
/// Chooses targets for the units. Each bears a mark that counts down to the strike, which is the work of the operators that follow.
/// The player stops it with a match on the targets.
/// </summary>
public abstract class BaseAimGamePlayOperator(Gameplay gameplay) : BaseGamePlayOperator(gameplay)
{
    private readonly Dictionary<MahjongUnit2D, UnitAttachment> marks = [];
    private List<GameplayUnit> cancelled = [];

    /// <summary>These units have lost their aim. They forget their last targets afterwards.</summary>
    public event Action<List<GameplayUnit>>? OnUnitCancelAimed;

    /// <summary>Turns from the choice to the strike, and without sense after a lost aim.</summary>
    protected abstract int AimTurnNum { get; }
    protected abstract int DuzzyTurnNum { get; }

    /// <summary>It may aim where it has struck before.</summary>
    protected abstract bool CanRepeate { get; }

    /// <summary>Targets of one unit, and how many have to be left for it to go on.</summary>
    protected abstract int MinSelectNum { get; }
    protected abstract int MaxSelectNum { get; }
    protected abstract int StaySelectNum { get; }

    /// <summary>Among whom to choose, in this order. With none the units wait.</summary>
    /// <param name="struck">Not these.</param>
    protected abstract List<MahjongUnit2D> GetCandidates(List<MahjongUnit2D>? struck);

    public override void Operate()
    {
        if (Gameplay.IsAimed)
            StepAll();
        UpdateMarks();
    }

    private void StepAll()
    {
        foreach (var unit in Gameplay.Units)
            unit.IsAimed = false; // the unit has struck
        var candidates = GetCandidates(CanRepeate ? null : GameHelper.GetRealbodyMJs(Board, Gameplay.historyEffectPoss));
        var left = new Queue<MahjongUnit2D>(candidates.Take(MaxSelectNum * Gameplay.Units.Count));
        foreach (var unit in Gameplay.Units)
        {
            if (left.Count > 0 && Gameplay.IsUnitActivie(unit))
                Step(unit, left);
        }
    }

    private void Step(GameplayUnit unit, Queue<MahjongUnit2D> candidates)
    {
        if (unit.IsAiming)
        {
            unit.AimCountdown();
            if (unit.effectPoss.Count == 0)
                unit.IsAimed = false; // the unit was only dizzy, and strikes nothing
            return;
        }
        unit.effectPoss.Clear();
        while (unit.effectPoss.Count < MaxSelectNum && candidates.TryDequeue(out var target))
            unit.effectPoss.Add(target.Pos);
        if (unit.effectPoss.Count >= MinSelectNum)
            unit.SetAiming(AimTurnNum);
        else
            unit.effectPoss.Clear();
    }

    // --- The player stops it

    public override void OnBreak(List<MahjongUnit2D> mjs)
    {
        foreach (var unit in Gameplay.Units.Where(unit => unit.IsAiming && Gameplay.IsUnitActivie(unit)))
        {
            if (unit.effectPoss.RemoveAll(pos => mjs.Exists(mj => mj.Pos == pos)) > 0 && unit.effectPoss.Count < StaySelectNum)
                cancelled.Add(unit);
        }
    }

    public override void OnBroken()
    {
        if (cancelled.Count == 0)
            return;
        var units = cancelled;
        cancelled = []; // what answers the event may break further aims
        if (!Gameplay.IsActing)
            Gameplay.Act(() => OnUnitCancelAimed?.Invoke(units));
        foreach (var unit in units)
        {
            unit.effectPoss.Clear();
            unit.SetAiming(DuzzyTurnNum);
        }
        UpdateMarks();
    }

    // --- Marks

    public override void OnShuffled() => UpdateMarks();

    /// <summary>Each target of a unit that counts down has one.</summary>
    private void UpdateMarks()
    {
        var turns = new Dictionary<MahjongUnit2D, int>();
        foreach (var unit in Gameplay.Units.Where(unit => unit.IsAiming && Gameplay.IsUnitActivie(unit)))
        {
            foreach (var mj in Gameplay.TilesOf(unit))
                turns[mj] = Math.Min(unit.Countdown, turns.GetValueOrDefault(mj, int.MaxValue));
        }
        foreach (var (mj, mark) in marks.Where(entry => !turns.ContainsKey(entry.Key)).ToArray())
        {
            marks.Remove(mj);
            if (mark.Exists())
                mark.Node.Destroy();
        }
        foreach (var (mj, countdown) in turns)
        {
            if (!marks.TryGetValue(mj, out var mark))
                marks[mj] = mark = Board.pbAims[0].Make<UnitAttachment>(mj.Node);
            mark.UpdateCountDown(countdown);
        }
    }
}
