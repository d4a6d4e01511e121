/*
 * Gives the aiming base its limits, read once from the rule's fields, and a shuffled list of
 * uncovered tiles without the struck ones and the filtered colours.
 */
namespace LanternTiles;

/// <summary>Aims at random tiles on which nothing lies.</summary>
public sealed class SurfaceOnlyMJSelectGamePlayOperator(Gameplay gameplay, StringParser param) : BaseAimGamePlayOperator(gameplay)
{
    private static readonly int[] filterColors = [(int)GameConfig.COLOR.ITEM, (int)GameConfig.COLOR.RUNE, (int)GameConfig.COLOR.ROCK];

    /// <summary>Never targets.</summary>
    private readonly GameConfig.COLOR[] m_filterColors = [.. param.GetIntArray(6, filterColors).Select(color => (GameConfig.COLOR)color)];

    protected override int MinSelectNum { get; } = param.GetInt(0, 1);
    protected override int MaxSelectNum { get; } = param.GetInt(1, 3);
    protected override int AimTurnNum { get; } = param.GetInt(2, 2);
    protected override int DuzzyTurnNum { get; } = param.GetInt(3, 1);
    protected override bool CanRepeate { get; } = param.GetBool(4, false);
    /// <summary>
    /// Without field 5 it equals the minimum, and without field 0 as well both are 1.
    /// </summary>
    protected override int StaySelectNum { get; } = param.GetInt(5, param.GetInt(0, 1));

    protected override List<MahjongUnit2D> GetCandidates(List<MahjongUnit2D>? struck)
    {
        var tiles = GameHelper.FilterMjColor(Board.getSurfaceMjExcept(struck), m_filterColors)!;
        CollectHelper.Shuffle(tiles);
        // All or nothing: with a minimum of 3, two tiles give an empty list; the maximum isn't
        // applied here.
        return tiles.Count < MinSelectNum ? [] : tiles;
    }
}
