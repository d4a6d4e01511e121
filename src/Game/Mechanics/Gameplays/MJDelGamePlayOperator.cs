/*
 * Lines up pairs as neighbours in one flat list and hands each aimed unit the next slice of it. A
 * unit gets its full share or rests. What was handed out goes to Gameplay.Remove in a single call.
 */
namespace LanternTiles;

/// <summary>Takes pairs away, above all those that block each other.</summary>
public sealed class MJDelGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    /// <summary>For each unit.</summary>
    private readonly int m_pairNum = param.GetInt(0, 1);

    public override void Operate()
    {
        if (!Gameplay.IsAimed)
            return;
        var pairs = FindPairs();
        if (pairs.Count < 2 * m_pairNum)
            return;
        var taken = new List<MahjongUnit2D>();
        foreach (var unit in Gameplay.Units.Where(unit => unit.IsAimed))
        {
            // Only tiles really taken move the start, so a resting unit's slice goes to the next
            // one: with 1 pair each, 4 tiles serve two units and a third gets none.
            List<MahjongUnit2D> own = [.. pairs.Skip(taken.Count).Take(2 * m_pairNum)];
            unit.IsAimed = own.Count > 0 && own.Count == 2 * m_pairNum && Gameplay.IsUnitActivie(unit);
            unit.effectPoss = unit.IsAimed ? own.ConvertAll(mj => mj.Pos) : [];
            if (unit.IsAimed)
                taken.AddRange(own);
        }
        Gameplay.RecordHistory();
        if (taken.Count > 0)
            Gameplay.Remove(taken);
    }

    /// <summary>First those of which both lie on the surface, then those with a partner anywhere.</summary>
    private List<MahjongUnit2D> FindPairs()
    {
        var surface = Board.getSurfaceMjExcept(Board.mjRockList);
        CollectHelper.SortExt(surface, GameHelper.CmpMJUnfree);
        var pairs = new List<MahjongUnit2D>();
        foreach (var partners in (IReadOnlyList<MahjongUnit2D>[])[surface, Board.mjCommonList])
        {
            foreach (var mj in surface)
            {
                // Passing pairs as the exclusion keeps a tile out of a second pair.
                if (!pairs.Contains(mj) && Board.getPairMJExcept(mj, pairs, partners) is { } partner)
                    pairs.AddRange([mj, partner]);
            }
        }
        return pairs;
    }
}
