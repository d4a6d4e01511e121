using DIR = LanternTiles.MahjongLayout.DIR;
using static LanternTiles.MahjongUnit2D;

namespace LanternTiles;

// Questions about the board: which tiles are free, which match, what lies where. Where no source is given they ask the
// tiles that count, and answers keep that order. A list of pairs holds first one pair, then the next.
public sealed partial class LayoutInfo
{
    private static bool Has(IReadOnlyList<MahjongUnit2D>? lst, MahjongUnit2D mj) => lst is not null && lst.Contains(mj);

    public List<MahjongUnit2D> getMJIf(Predicate<MahjongUnit2D> pred, IReadOnlyList<MahjongUnit2D>? src = null) =>
        (src ?? mjCommonList).FindAll(pred);

    public List<MahjongUnit2D> getMJExcept(IReadOnlyList<MahjongUnit2D>? lst) => getMJIf(mj => !Has(lst, mj));

    public List<MahjongUnit2D> getFreeMjFromExcept(IReadOnlyList<MahjongUnit2D> from, IReadOnlyList<MahjongUnit2D>? lst = null) =>
        from.FindAll(mj => !Has(lst, mj) && !mj.isFixed());

    public List<MahjongUnit2D> getFreeMjExcept(IReadOnlyList<MahjongUnit2D>? lst = null) => getFreeMjFromExcept(mjCommonList, lst);

    public List<MahjongUnit2D> getUnFreeMjExcept(IReadOnlyList<MahjongUnit2D> lst) => getMJIf(mj => !lst.Contains(mj) && mj.isFixed());

    /// <summary>The tiles on which nothing lies. They may be held from the sides.</summary>
    public List<MahjongUnit2D> getSurfaceMjExcept(IReadOnlyList<MahjongUnit2D>? lst, IReadOnlyList<MahjongUnit2D>? src = null) =>
        getMJIf(mj => !Has(lst, mj) && !isRealbodyTopCover(mj.Pos), src);

    public List<MahjongUnit2D> getOutsideMjExcept(IReadOnlyList<MahjongUnit2D>? lst) => getSurfaceMjExcept(lst);

    /// <summary>Some tile is held only from the sides.</summary>
    public bool hasNotFreeOutsideMJ() => mjCommonList.Exists(mj => !isRealbodyTopCover(mj.Pos) && mj.isFixed());

    /// <summary>The first tile that matches another one.</summary>
    public MahjongUnit2D? getPairMJExcept(MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst = null, IReadOnlyList<MahjongUnit2D>? src = null) =>
        (src ?? mjCommonList).Find(mj => mj != targetMJ && !Has(lst, mj) && isCouple(mj, targetMJ));

    /// <summary>The tiles that match another one.</summary>
    /// <param name="count">Enough; 0 still gives one, less than 0 gives all.</param>
    public List<MahjongUnit2D> getPairMJsExcept(
        MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst = null, IReadOnlyList<MahjongUnit2D>? src = null, int count = -1)
    {
        var partners = getMJIf(mj => mj != targetMJ && !Has(lst, mj) && isCouple(mj, targetMJ), src);
        return count < 0 ? partners : [.. partners.Take(Math.Max(count, 1))];
    }

    public List<MahjongUnit2D> getAllPairMJ(IReadOnlyList<MahjongUnit2D>? expect = null) => PairUp(getMJExcept(expect));

    public List<MahjongUnit2D> getFreePairMJ(IReadOnlyList<MahjongUnit2D>? expect = null) => PairUp(getFreeMjExcept(expect));

    /// <summary>Pairs each tile with the first one after it that matches and is not taken.</summary>
    private static List<MahjongUnit2D> PairUp(List<MahjongUnit2D> tiles)
    {
        var pairs = new List<MahjongUnit2D>();
        for (var i = 0; i < tiles.Count; i++)
        {
            if (pairs.Contains(tiles[i]))
                continue;
            var partner = tiles.FindIndex(i + 1, mj => isCouple(tiles[i], mj) && !pairs.Contains(mj));
            if (partner >= 0)
                pairs.AddRange([tiles[i], tiles[partner]]);
        }
        return pairs;
    }

    /// <summary>Groups of free tiles that match.</summary>
    /// <param name="maxCount">So many groups are enough; all when 0 or less.</param>
    /// <param name="maxCoupleNum">The size of a group, at least 2; as large as can be when 0 or less.</param>
    public List<List<MahjongUnit2D>> getFreeCoupleMJ(int maxCount, int maxCoupleNum, IReadOnlyList<MahjongUnit2D>? expect = null)
    {
        var size = maxCoupleNum <= 0 ? int.MaxValue : Math.Max(maxCoupleNum, 2);
        var groups = new List<List<MahjongUnit2D>>();
        var left = getFreeMjExcept(expect);
        while (left.Count > 0 && (maxCount <= 0 || groups.Count < maxCount))
        {
            List<MahjongUnit2D> group = [.. left.Where((mj, i) => i == 0 || isCouple(left[0], mj)).Take(size)];
            left.RemoveAll(group.Contains);
            if (group.Count > 1)
                groups.Add(group);
        }
        return groups;
    }

    /// <summary>The matching tile with the fewest tiles stacked on it.</summary>
    public MahjongUnit2D? getDT2PairMJExcept(MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst) =>
        getPairMJsExcept(targetMJ, lst).MinBy(mj => mj.getMaxDepth());

    // --- What stands at a position

    public BaseUnit2D? GetRealbody(Int3 pos, Predicate<BaseUnit2D>? pred = null) =>
        dictRealBody.GetValueOrDefault(pos) is { } body && body.Exists() && (pred is null || pred(body)) ? body : null;

    public List<BaseUnit2D> GetRealbodys(IEnumerable<Int3> poss, Predicate<BaseUnit2D>? pred = null) =>
        [.. poss.Select(pos => GetRealbody(pos, pred)).OfType<BaseUnit2D>()];

    public bool HasIcing(Int3 pos) => layout!.HasIcing(pos);

    public bool isRealbodyAlive(Int3 pos) => layout!.IsTileExist(pos);

    /// <summary>Something lies on the position.</summary>
    public bool isRealbodyTopCover(Int3 pos) =>
        layout!.depSetInfo.TryGetValue(pos, out var deps) && deps.GetDeps(DIR.TOP).Count > 0;

    /// <summary>The same for a unit that may not be on the board yet.</summary>
    public bool isRealbodyTopCover(Tile t) => layout!.depSetInfo.ContainsKey(t.pos)
        ? isRealbodyTopCover(t.pos)
        : layout!.IsTileConflict(t with { pos = t.pos + new Int3(0, 1, 0) });

    /// <summary>Adds what lies on the positions.</summary>
    /// <param name="lst">Is used up.</param>
    /// <param name="isRecursion">Also what lies on that, and so on.</param>
    public void getTopPoss(ref HashSet<Int3>? poss, List<Int3> lst, bool isRecursion)
    {
        while (lst.Count > 0)
        {
            var pos = lst[^1];
            lst.RemoveAt(lst.Count - 1);
            if (!layout!.depSetInfo.TryGetValue(pos, out var deps) || deps.GetDeps(DIR.TOP) is not { Count: > 0 } top)
                continue;
            poss ??= [];
            var before = poss.Count;
            poss.UnionWith(top);
            if (isRecursion && poss.Count > before)
                lst.AddRange(top);
        }
    }

    /// <summary>Visits what touches a position in one direction; null where the model has a unit and the board has none.</summary>
    public void RangeDirRealbodys(Int3 pos, DIR dir, Action<BaseUnit2D?> visitor)
    {
        if (!layout!.depSetInfo.TryGetValue(pos, out var deps))
            return;
        foreach (var neighbour in deps.GetDeps(dir))
            visitor(GetRealbody(neighbour));
    }

    public int calcRealbodyMinDis(Tile t, params ReadOnlySpan<Int3> ignores) => layout!.CalcTileMinDis(t, ignores);

    /// <summary>The board as it is, as new tiles.</summary>
    public List<Tile> getCurrentMJTile() =>
    [
        .. tiles.Select(mj => new Tile(mj.Pos, mj.id, flopBackForver: mj.flopBackForver)),
        .. BigUnits.Select(unit => layout!.Tiles[unit.Pos]),
    ];

    /// <summary>The tiles of a layer, as <see cref="updateLayerInfo"/> found them.</summary>
    public IReadOnlyList<MahjongUnit2D>? getLayerMj(int layer) => layers.GetValueOrDefault(layer);
}
