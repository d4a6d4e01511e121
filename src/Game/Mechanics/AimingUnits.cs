namespace LanternTiles;

/// <summary>The units of one kind that aim at tiles: whom they choose, when they strike, and how the player stops them.</summary>
public abstract class AimingUnits(GameScene2D board, GameConfig.COLOR colour) : UnitKind<AimingUnit2D>(board, colour)
{
    /// <summary>What one of them does to the screen when it strikes.</summary>
    protected readonly record struct Strike(AimingUnit2D unit, IReadOnlyList<MahjongUnit2D> tiles);

    /// <summary>Points for breaking the aim of one.</summary>
    protected abstract int SCORE_BREAK { get; }

    public override void Begin()
    {
        foreach (var unit in Units)
            unit.IsCovered = IsCovered(unit);
    }

    private bool IsCovered(AimingUnit2D unit) => Board.isRealbodyTopCover(unit.Pos) || Board.layout.IsTileLockDep(unit.Pos);

    /// <summary>One turn: first the sleepers choose their targets, then those that are ready strike.</summary>
    /// <param name="sequence">Receives what is to be seen; without one it is shown at once.</param>
    public void DoTurn(Sequence? sequence)
    {
        List<AimingUnit2D> prepared = [], charged = [];
        foreach (var unit in Units)
        {
            var wasCovered = unit.IsCovered;
            unit.IsCovered = IsCovered(unit);
            if (unit.IsCovered || wasCovered)
                continue; // the turn that uncovers it doesn't count
            unit.IncreaseStep();
            if (unit.isCharged)
                charged.Add(unit);
            else if (unit.isPrepared)
                prepared.Add(unit);
        }
        var aiming = prepared.Count == 0 ? [] : Aim(prepared, [.. Board.mjCommonList.Where(mj => !Board.isRealbodyTopCover(mj.Pos) && IsLegalTarget(mj))]);
        Show(sequence, aiming, () => aiming.ForEach(unit => unit.PlayAim(TilesOf(unit))));
        if (charged.Count > 0)
            StrikeAll(sequence, charged);
    }

    /// <summary>Lets each unit choose while there are targets. Gives those that aim now.</summary>
    protected abstract List<AimingUnit2D> Aim(List<AimingUnit2D> prepared, List<MahjongUnit2D> candidates);

    protected void Take(AimingUnit2D unit, params MahjongUnit2D[] tiles)
    {
        foreach (var tile in tiles)
            Board.layoutInfo.Aim(unit, tile.Pos);
        unit.Aim([.. tiles.Select(tile => tile.Pos)]);
    }

    protected bool IsAimed(MahjongUnit2D mj) => Board.isAimed(mj.Pos);

    /// <summary>Only ordinary faces and those of desserts can be targets.</summary>
    protected virtual bool IsLegalTarget(MahjongUnit2D mj) =>
        GameConfig.isCommonMJ(mj.id) || GameConfig.isItemReplacedDessertMJ(mj.id) || GameConfig.isDessert(mj.id);

    private void StrikeAll(Sequence? sequence, List<AimingUnit2D> charged)
    {
        var strikes = new List<Strike>();
        foreach (var unit in charged)
        {
            Board.layoutInfo.ForgetAim(unit);
            unit.EndCharge();
            // Since it aimed, the tile may have left or turned into something else: then nobody is struck.
            MahjongUnit2D[] tiles = [.. TilesOf(unit).OfType<MahjongUnit2D>().Where(IsLegalTarget)];
            if (tiles.Length < unit.targets.Count)
            {
                unit.PlaySleep();
                continue;
            }
            Apply(tiles);
            strikes.Add(new(unit, tiles));
        }
        if (strikes.Count > 0)
            ShowStrikes(sequence, strikes);
    }

    /// <summary>Changes the model at once.</summary>
    protected abstract void Apply(MahjongUnit2D[] tiles);
    protected abstract void ShowStrikes(Sequence? sequence, List<Strike> strikes);

    /// <summary>Tiles are matched or struck: whoever charges at one of them loses his aim.</summary>
    public List<AimingUnit2D> BreakAims(IEnumerable<MahjongUnit2D> tiles)
    {
        var broken = new List<AimingUnit2D>();
        foreach (var tile in tiles)
        {
            if (!Board.aimedTiles.TryGetValue(tile.Pos, out var unit) || !Units.Contains(unit) || !unit.isCharging)
                continue;
            Board.layoutInfo.ForgetAim(unit);
            unit.BreakAim();
            broken.Add(unit);
        }
        return broken;
    }

    public void ShowBroken(List<AimingUnit2D> units)
    {
        if (units.Count == 0)
            return;
        foreach (var unit in units)
        {
            unit.PlayBreakAim();
            Board.After(AimingUnit2D.BREAK_AIM_HIT_DUR, () => Board.addScoreTextExt(SCORE_BREAK, unit.Node, false));
        }
        Board.score.addScoreDirectly(PointsFor(units));
    }

    public int PointsFor(List<AimingUnit2D> broken) => SCORE_BREAK * broken.Count;

    /// <summary>Those whose cells are free.</summary>
    public override IEnumerable<AimingUnit2D> GetReleased() => Units.Where(unit => unit.Exists() && Board.layout.IsTileFree(unit.tile));

    public override void OnLeft(BaseUnit2D unit) => ((AimingUnit2D)unit).MarkCollected();

    protected override void AddLeaving(Sequence sequence, List<AimingUnit2D> caught)
    {
        foreach (var unit in caught)
        {
            Board.layoutInfo.ForgetAim(unit);
            Board.AddAttachDisappearAnim(sequence, unit.Pos, 0.5f);
        }
        sequence.AppendCallback(() => caught.ForEach(unit => unit.PlayCollect()));
    }

    /// <summary>After the board was laid out anew the marks lie on what now stands at the targets.</summary>
    public void UpdateAims()
    {
        foreach (var unit in Units.Where(unit => unit.isCharging))
            unit.UpdateAimTargets(TilesOf(unit));
    }

    private BaseUnit2D?[] TilesOf(AimingUnit2D unit) => [.. unit.targets.Select(pos => Board.GetRealbody(pos))];

    protected void Show(Sequence? sequence, List<AimingUnit2D> units, Action show)
    {
        if (units.Count == 0)
            return;
        if (sequence is null)
            show();
        else
            sequence.AppendCallback(show).AppendInterval(0.5f);
    }
}

public partial class GameScene2D
{
    /// <summary>All that aim at tiles, in the order of their turns.</summary>
    private IEnumerable<AimingUnits> Aimers => UnitKinds.OfType<AimingUnits>();
}
