namespace LanternTiles;

/// <summary>Turns pairs into sweets, which match each other. Free tiles come first.</summary>
public sealed class DessertGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    private const int TargetMJID = (int)GameConfig.ITEM_REPLACE_DESSERT.Candy;

    /// <summary>These stay what they are.</summary>
    private static readonly GameConfig.COLOR[] filterColors =
        [GameConfig.COLOR.ITEM, GameConfig.COLOR.RUNE, GameConfig.COLOR.ROCK, GameConfig.COLOR.ITEM_REPLACE_DESSERT];

    /// <summary>For each unit.</summary>
    private readonly int m_pairNum = param.GetInt(0, 2);

    /// <summary>Shows it at once; otherwise an animator has to.</summary>
    private readonly bool m_playAnim = param.GetBool(1, true);

    public override void Operate()
    {
        var tiles = GameHelper.FilterMjColor(Board.mjCommonList, filterColors)!;
        if (!Gameplay.IsAimed || tiles.Count < 2 * m_pairNum)
            return;
        CollectHelper.Shuffle(tiles);
        CollectHelper.SortExt(tiles, GameHelper.CmpMJFree);
        foreach (var unit in Gameplay.Units)
        {
            var targets = Gameplay.IsUnitActivie(unit) ? TakePairs(tiles) : [];
            unit.IsAimed = targets.Count > 0 && targets.Count == 2 * m_pairNum;
            unit.effectPoss = unit.IsAimed ? targets.ConvertAll(mj => mj.Pos) : [];
        }
        foreach (var mj in Gameplay.AimedTiles)
        {
            Board.SetMJID(mj, TargetMJID, ignoreSprite: !m_playAnim);
            if (m_playAnim)
                mj.playFlashAnim();
        }
        Gameplay.RecordHistory();
    }

    /// <summary>Takes what one unit needs from the front. A tile without a partner ends the search, for the next units too.</summary>
    private List<MahjongUnit2D> TakePairs(List<MahjongUnit2D> tiles)
    {
        var pairs = new List<MahjongUnit2D>();
        while (pairs.Count < 2 * m_pairNum && tiles is [var first, ..] && Board.getPairMJExcept(first, src: tiles) is { } partner)
        {
            pairs.AddRange([first, partner]);
            tiles.RemoveAll(mj => mj == first || mj == partner);
        }
        return pairs;
    }
}
