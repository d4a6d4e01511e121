namespace LanternTiles;

/// <summary>Turns the targets face down for the rest of the level. Whoever chooses one sees its face.</summary>
public sealed class FlopGamePlayOperator : BaseGamePlayOperator
{
    public FlopGamePlayOperator(Gameplay gameplay) : base(gameplay) =>
        gameplay.historyEffectPoss.UnionWith(Board.mjCommonList.Where(mj => mj.flopBackForver).Select(mj => mj.Pos)); // by the level

    public override void Operate()
    {
        if (!Gameplay.IsAimed)
            return;
        var targets = Gameplay.AimedTiles;
        GameMechanicFlopMJ.Instance.OperateMJ(targets);
        GameMechanicFlopMJ.Instance.PlayEffect(targets);
        Gameplay.RecordHistory();
    }
}
