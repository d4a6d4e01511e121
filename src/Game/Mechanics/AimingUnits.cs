namespace LanternTiles;

/// <summary>The units of one kind that aim at tiles: whom they choose, when they strike, and how the player stops them.</summary>
public abstract class AimingUnits(GameScene2D board)
{
    /// <summary>What one of them does to the screen when it strikes.</summary>
    protected readonly record struct Strike(AimingUnit2D unit, IReadOnlyList<MahjongUnit2D> tiles);

    protected GameScene2D Board => board;

    public abstract IEnumerable<AimingUnit2D> Units { get; }

    /// <summary>Points for breaking the aim of one.</summary>
    protected abstract int SCORE_BREAK { get; }

    public void InitCover()
    {
        foreach (var unit in Units)
            unit.IsCovered = IsCovered(unit);
    }

    private bool IsCovered(AimingUnit2D unit) => board.isRealbodyTopCover(unit.Pos) || board.layout.IsTileLockDep(unit.Pos);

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
        var aiming = prepared.Count == 0 ? [] : Aim(prepared, [.. board.mjCommonList.Where(mj => !board.isRealbodyTopCover(mj.Pos) && IsLegalTarget(mj))]);
        Show(sequence, aiming, () => aiming.ForEach(unit => unit.PlayAim(TilesOf(unit))));
        if (charged.Count > 0)
            StrikeAll(sequence, charged);
    }

    /// <summary>Lets each unit choose while there are targets. Gives those that aim now.</summary>
    protected abstract List<AimingUnit2D> Aim(List<AimingUnit2D> prepared, List<MahjongUnit2D> candidates);

    protected void Take(AimingUnit2D unit, params MahjongUnit2D[] tiles)
    {
        foreach (var tile in tiles)
            board.layoutInfo.Aim(unit, tile.Pos);
        unit.Aim([.. tiles.Select(tile => tile.Pos)]);
    }

    protected bool IsAimed(MahjongUnit2D mj) => board.isAimed(mj.Pos);

    /// <summary>Ordinary faces, and those of desserts.</summary>
    protected virtual bool IsLegalTarget(MahjongUnit2D mj) =>
        GameConfig.isCommonMJ(mj.id) || GameConfig.isItemReplacedDessertMJ(mj.id) || GameConfig.isDessert(mj.id);

    private void StrikeAll(Sequence? sequence, List<AimingUnit2D> charged)
    {
        var strikes = new List<Strike>();
        foreach (var unit in charged)
        {
            board.layoutInfo.ForgetAim(unit);
            unit.EndCharge();
            // Since it aimed, the tile may have left or turned into something else: then nobody is struck.
            MahjongUnit2D[] tiles = [.. TilesOf(unit).OfType<MahjongUnit2D>().Where(IsLegalTarget)];
            if (tiles.Length < unit.targets.Count)
            {
                unit.HideAims();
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
            if (!board.aimedTiles.TryGetValue(tile.Pos, out var unit) || !Units.Contains(unit) || !unit.isCharging)
                continue;
            board.layoutInfo.ForgetAim(unit);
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
            board.After(AimingUnit2D.BREAK_AIM_HIT_DUR, () => board.addScoreTextExt(SCORE_BREAK, unit.Node, false));
        }
        board.score.addScoreDirectly(SCORE_BREAK * units.Count);
    }

    /// <summary>Those whose cells are free.</summary>
    public List<AimingUnit2D> GetReleased() => [.. Units.Where(unit => unit.Exists() && board.layout.IsTileFree(unit.tile))];

    public void AddCatchAnim(Sequence sequence, List<AimingUnit2D> caught)
    {
        foreach (var unit in caught)
        {
            board.layoutInfo.ForgetAim(unit);
            board.AddAttachDisappearAnim(sequence, unit.Pos, 0.5f);
        }
        sequence.AppendCallback(() => caught.ForEach(unit => unit.PlayCollect()));
    }

    /// <summary>After the board was laid out anew the marks lie on what now stands at the targets.</summary>
    public void UpdateAims()
    {
        foreach (var unit in Units.Where(unit => unit.isCharging))
            unit.UpdateAimTargets(TilesOf(unit));
    }

    private BaseUnit2D?[] TilesOf(AimingUnit2D unit) => [.. unit.targets.Select(pos => board.GetRealbody(pos))];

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
    private AimingUnits[] Aimers => field ??= [new Ghosts(this), new Armourers(this)];
}
