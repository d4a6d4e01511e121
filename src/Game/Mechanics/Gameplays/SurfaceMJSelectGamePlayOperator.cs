namespace LanternTiles;

/// <summary>Aims at matching pairs anywhere on the board. Each tile counts: one match on them ends the aim.</summary>
public sealed class SurfaceMJSelectGamePlayOperator(Gameplay gameplay, StringParser param) : BaseAimGamePlayOperator(gameplay)
{
    /// <summary>Two pairs.</summary>
    private const int GroupMJNum = 4;

    private readonly int m_groupNum = param.GetInt(0, 1);

    /// <summary>With fewer tiles that have a partner nobody aims.</summary>
    private readonly int MinMJNum = param.GetInt(3, 20);

    protected override int AimTurnNum { get; } = param.GetInt(1, 2);
    protected override int DuzzyTurnNum { get; } = param.GetInt(2, 1);
    protected override bool CanRepeate { get; } = param.GetBool(4, false);
    protected override int MinSelectNum => m_groupNum * GroupMJNum;
    protected override int MaxSelectNum => MinSelectNum;
    protected override int StaySelectNum => MinSelectNum;

    protected override List<MahjongUnit2D> GetCandidates(List<MahjongUnit2D>? struck)
    {
        var pairs = Board.getAllPairMJ(struck);
        return pairs.Count < MinMJNum ? [] : pairs;
    }
}
