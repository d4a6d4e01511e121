namespace LanternTiles;

public static class GameHelper
{
    /// <summary>The tiles of none of the colours.</summary>
    public static List<MahjongUnit2D>? FilterMjColor(IReadOnlyList<MahjongUnit2D>? mjs, params GameConfig.COLOR[] colors) =>
        mjs?.FindAll(mj => !GameConfig.isMJColor(mj.id, colors));

    /// <summary>Up to n tile ids of which no two match.</summary>
    /// <param name="filter">Ids to leave out.</param>
    public static List<int> FindUniqueMJIDs(IReadOnlyList<MahjongUnit2D> mjs, int n, Predicate<int>? filter = null)
    {
        var ids = new List<int>();
        foreach (var mj in mjs)
        {
            if (ids.Count >= n)
                break;
            if (filter?.Invoke(mj.id) != true && !ids.Exists(id => MahjongLayout.IsPair(mj.id, id)))
                ids.Add(mj.id);
        }
        return ids;
    }

    private static int GetMJFree(MahjongUnit2D mj) => mj.isFixed() ? 0 : 1;

    /// <summary>Sorts blocked tiles first.</summary>
    public static int CmpMJUnfree(MahjongUnit2D lhs, MahjongUnit2D rhs) => GetMJFree(lhs) - GetMJFree(rhs);

    /// <summary>Sorts free tiles first.</summary>
    public static int CmpMJFree(MahjongUnit2D lhs, MahjongUnit2D rhs) => GetMJFree(rhs) - GetMJFree(lhs);

    /// <summary>The tile at a position; null for other units.</summary>
    public static MahjongUnit2D? GetRealbodyMJ(GameScene2D game, Int3 pos) => game.GetRealbody(pos) as MahjongUnit2D;

    public static List<MahjongUnit2D> GetRealbodyMJs(GameScene2D game, IEnumerable<Int3> poss) =>
        [.. game.GetRealbodys(poss).OfType<MahjongUnit2D>()];

    /// <summary>The index at which a node belongs among ascending children of its parent, the last of which it may be itself.</summary>
    /// <param name="count">How many children to look at.</param>
    public static int SearchTransformOrder(Node go, Func<Node, int> getOrder, int index, int count)
    {
        var children = new CollectHelper.BinarySearchableListWrapper<Node>(i => go.Parent!.Children[i], index + count);
        return CollectHelper.BinarySearch(children, index, count, go, (a, b) => getOrder(a).CompareTo(getOrder(b)));
    }
}
