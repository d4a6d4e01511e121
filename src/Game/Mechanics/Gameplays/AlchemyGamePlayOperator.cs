using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>A whole rule in one operator: one part aims, one strikes, and one answers when the player breaks the aim.</summary>
public sealed class AlchemyGamePlayOperator : BaseGamePlayOperator
{
    private readonly BaseAimGamePlayOperator? m_AimOp;
    private readonly BaseGamePlayOperator? m_EffectOp, m_BreakOp;

    /// <summary>Those of the three that there are.</summary>
    private readonly List<BaseGamePlayOperator> m_subOps;

    /// <param name="param">For each of the three its id and its own fields, all between commas.</param>
    public AlchemyGamePlayOperator(Gameplay gameplay, StringParser param) : base(gameplay)
    {
        var fields = StringParser.CreateParser(param.OriginString, ",");
        m_AimOp = Create(0, EGameplayOperator.SurfaceOnlyMJSelect) as BaseAimGamePlayOperator;
        m_EffectOp = Create(1, EGameplayOperator.Ink);
        m_BreakOp = Create(2, EGameplayOperator.MJMov);

        BaseGamePlayOperator?[] all = [m_AimOp, m_EffectOp, m_BreakOp];
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i] is null)
                Util.LogF(LogLevel.Error, "AlchemyGamePlayOperator unvalid sub operator at: {0}", i);
        }
        m_subOps = [.. all.OfType<BaseGamePlayOperator>()];
        if (m_AimOp is not null)
            m_AimOp.OnUnitCancelAimed += OnUnitCancelAim;

        // None holds others of its kind, or a text could name itself without end.
        BaseGamePlayOperator? Create(int index, EGameplayOperator usual) =>
            fields.GetInt(2 * index, (int)usual) is var id && id != (int)EGameplayOperator.Alchemy
                ? gameplay.CreateOperator(id, fields.GetString(2 * index + 1))
                : null;
    }

    public override void Operate()
    {
        if (!Gameplay.IsAimed)
            return;
        m_AimOp?.Operate();
        m_EffectOp?.Operate();
    }

    private void OnUnitCancelAim(List<GameplayUnit> units)
    {
        units.ForEach(unit => unit.IsAimed = true);
        m_BreakOp?.Operate();
    }

    public override void OnBreak(List<MahjongUnit2D> mjs) => m_subOps.ForEach(part => part.OnBreak(mjs));
    public override void OnBroken() => m_subOps.ForEach(part => part.OnBroken());
    public override void OnMove(MoveParam param) => m_subOps.ForEach(part => part.OnMove(param));
    public override void OnShuffled() => m_subOps.ForEach(part => part.OnShuffled());
}
