using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>One rule of the level in play, made from its record. What it does itself never sets it off again.</summary>
public sealed class Gameplay
{
    private readonly List<(OperateTiming timing, BaseGamePlayOperator playOperator)> operators = [];
    private readonly List<AnimationTiming> animators = [];

    /// <summary>Tiles that leave with the removal that is worked out.</summary>
    private List<MahjongUnit2D> delObjects = [];

    private readonly bool hasAim;
    private bool isOperating, isDisposing, hasHammer;

    public Gameplay(GameScene2D board, GameplayConfigUnit config)
    {
        Board = board;
        Units = config.UnitColor > 0
            ? [.. (board.layoutInfo.generateTileInfo.GetTiles(config.UnitColor) ?? []).Select(tile => new GameplayUnit(tile))]
            : [.. Enumerable.Range(0, Math.Max(config.UnitNum, 1)).Select(_ => new GameplayUnit(null))];
        foreach (var unit in config.GameplayOperators)
        {
            if (CreateOperator(unit.ID, unit.Param) is { } playOperator)
                operators.Add(((OperateTiming)unit.Timing, playOperator));
        }
        hasAim = operators.Exists(entry => entry.playOperator is BaseAimGamePlayOperator or AlchemyGamePlayOperator);
        foreach (var unit in config.GameplayAnimators)
        {
            if (Enum.IsDefined((EGameplayAnimator)unit.ID))
                animators.Add((AnimationTiming)unit.Timing);
            else
                Util.LogF(LogLevel.Error, "CreateAnimator unexist: {0}", unit.ID);
        }
    }

    public GameScene2D Board { get; }
    public List<GameplayUnit> Units { get; }

    /// <summary>Where it has struck in this level.</summary>
    public HashSet<Int3> historyEffectPoss { get; private set; } = [];

    /// <summary>While an operator holds this gate closed, the others rest.</summary>
    public bool IsAimed { get; set; } = true;

    /// <summary>What changes on the board is its own work.</summary>
    public bool IsActing => isOperating || (hasHammer &= Board.hammer.isInHammer);

    /// <summary>Null for an unknown one.</summary>
    /// <param name="param">When empty, the default of the configuration counts.</param>
    public BaseGamePlayOperator? CreateOperator(int id, string param)
    {
        var fields = StringParser.CreateParser(param != "" ? param : Game.getInstance().gameplayConfig.GetDefaultParam(id));
        switch ((EGameplayOperator)id)
        {
            case EGameplayOperator.Debug:
                return new DebugGamePlayOperator(this, fields);
            case EGameplayOperator.Dessert:
                return new DessertGamePlayOperator(this, fields);
            case EGameplayOperator.SurfaceMJSelect:
                return new SurfaceMJSelectGamePlayOperator(this, fields);
            case EGameplayOperator.Ink:
                return new InkGamePlayOperator(this, fields);
            case EGameplayOperator.Flop:
                return new FlopGamePlayOperator(this);
            case EGameplayOperator.MJAdd:
                return new MJAddGamePlayOperator(this, fields);
            case EGameplayOperator.MJDel:
                return new MJDelGamePlayOperator(this, fields);
            case EGameplayOperator.MJMov:
                return new MJMovGamePlayOperator(this, fields);
            case EGameplayOperator.SurfaceOnlyMJSelect:
                return new SurfaceOnlyMJSelectGamePlayOperator(this, fields);
            case EGameplayOperator.Alchemy:
                return new AlchemyGamePlayOperator(this, fields);
            default:
                Util.LogF(LogLevel.Error, "CreateOperator unexist: {0}", id);
                return null;
        }
    }

    /// <summary>Lets the operators of that timing act, one after the other. False when there is none, or it is at work already.</summary>
    public bool TriggerOperator(OperateTiming timing)
    {
        if (IsActing || !operators.Exists(entry => entry.timing == timing))
            return false;
        isDisposing = timing == OperateTiming.Disposing;
        if (!hasAim)
            Units.ForEach(unit => unit.IsAimed = true); // also those that found nothing to do the last time
        Act(() =>
        {
            foreach (var (itsTiming, playOperator) in operators)
            {
                if (itsTiming == timing)
                    playOperator.Operate();
            }
        });
        isDisposing = false;
        return true;
    }

    /// <summary>All that the call changes is the work of this rule.</summary>
    public void Act(Action act)
    {
        isOperating = true;
        try
        {
            act();
        }
        finally
        {
            isOperating = false;
        }
    }

    public void TriggerAnimator(AnimationTiming timing)
    {
        if (!IsAimed || !animators.Contains(timing))
            return;
        foreach (var mj in AimedTiles)
        {
            mj.playFlashAnim();
            mj.setId(mj.id);
        }
    }

    // --- What happens on the board

    public void OnBreak(List<MahjongUnit2D> mjs) => operators.ForEach(entry => entry.playOperator.OnBreak(mjs));
    public void OnBroken() => operators.ForEach(entry => entry.playOperator.OnBroken());

    public void OnMove(MoveParam param)
    {
        historyEffectPoss = [.. historyEffectPoss.Select(param.Follow)];
        foreach (var unit in Units)
        {
            unit.effectPoss = unit.effectPoss.ConvertAll(param.Follow);
            if (unit.tile is { } tile)
                unit.tile = tile with { pos = param.Follow(tile.pos) };
        }
        operators.ForEach(entry => entry.playOperator.OnMove(param));
    }

    public void OnShuffled() => operators.ForEach(entry => entry.playOperator.OnShuffled());

    // --- For its operators

    /// <summary>A unit that is a tile acts while that tile stands on the surface as it was dealt.</summary>
    public bool IsUnitActivie(GameplayUnit unit) => unit.tile is not { } tile
        || Board.isRealbodyAlive(tile.pos) && Board.GetRealbody(tile.pos)?.id == tile.value && !Board.isRealbodyTopCover(tile.pos);

    public List<MahjongUnit2D> TilesOf(GameplayUnit unit) =>
        GameHelper.GetRealbodyMJs(Board, unit.effectPoss.Where(Board.isRealbodyAlive));

    /// <summary>The targets of all units that strike now.</summary>
    public List<MahjongUnit2D> AimedTiles => [.. Units.Where(unit => unit.IsAimed).SelectMany(TilesOf)];

    public void RecordHistory() => historyEffectPoss.UnionWith(Units.Where(unit => unit.IsAimed).SelectMany(unit => unit.effectPoss));

    /// <summary>Takes pairs off the board: with the removal that is being worked out, or else by blows.</summary>
    public void Remove(List<MahjongUnit2D> pairs)
    {
        if (isDisposing)
        {
            delObjects.AddRange(pairs);
            return;
        }
        hasHammer = true;
        Board.HandleMultiDisposel(pairs, pairs.Count / 2, skipStep: true, GameScene2D.DisposeAnimType.HAMMER, finishCb: null);
    }

    /// <summary>Gives the tiles that are to leave with the removal.</summary>
    public List<MahjongUnit2D> TakeDelObjects()
    {
        var taken = delObjects;
        delObjects = [];
        return taken;
    }
}
