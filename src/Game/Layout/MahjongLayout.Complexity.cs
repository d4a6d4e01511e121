namespace LanternTiles;

// How much of a board has to go before a tile can be taken.
public partial class MahjongLayout
{
    private const int HeavyWeight = 100;

    /// <summary>How many positions each position waits for, on a board of plain tiles.</summary>
    public static Dictionary<Int3, int> CalComplexity(OrderedDictionary<Int3, Tile> tiles)
    {
        IEnumerable<Int3> FindNeighbours(Int3 pos, DIR dir) =>
            MahjongLayoutTools.dirDepPoints[dir].Select(offset => pos + offset).Where(tiles.ContainsKey);

        return FindWaitedFor(tiles, FindNeighbours, side => side.Count)
            .ToDictionary(entry => entry.Key, entry => entry.Value.Count);
    }

    /// <summary>
    /// The weight of each position with all that it waits for, at most 200. Icing, rocks, elements and jars weigh 100.
    /// </summary>
    public static Dictionary<Int3, int> CalComplexityByWeight(MahjongLayout layout)
    {
        var tiles = layout.tiles;
        var weights = tiles.ToDictionary(entry => entry.Key, entry => layout.GetWeight(entry.Value));
        int Sum(List<Int3> positions) => CollectHelper.SumUntil(positions, pos => weights[pos], HeavyWeight);

        IEnumerable<Int3> FindNeighbours(Int3 pos, DIR dir) =>
            layout.depSetInfo.TryGetValue(pos, out var neighbours) ? neighbours.GetDeps(dir).Where(tiles.ContainsKey) : [];

        return FindWaitedFor(tiles, FindNeighbours, Sum).ToDictionary(entry => entry.Key, entry =>
            weights[entry.Key] >= HeavyWeight ? HeavyWeight : weights[entry.Key] + Sum(entry.Value));
    }

    private int GetWeight(Tile tile) => HasIcing(tile.pos) || GameConfig.isRock(tile.value)
        || GameConfig.isHomeSprite(tile.value) || GameConfig.isSpriteHome(tile.value) ? HeavyWeight : 1;

    /// <summary>
    /// What each position waits for: all that lies on it, its easier side, and what the upper tiles wait for in turn.
    /// </summary>
    private static Dictionary<Int3, List<Int3>> FindWaitedFor(
        OrderedDictionary<Int3, Tile> tiles,
        Func<Int3, DIR, IEnumerable<Int3>> findNeighbours,
        Func<List<Int3>, int> measure)
    {
        List<Int3> fromTop = [.. tiles.Keys.OrderByDescending(pos => pos.y)];
        var tops = FollowNeighbours(fromTop, pos => findNeighbours(pos, DIR.TOP));
        var lefts = FollowNeighbours(tiles.Keys.OrderBy(pos => pos.x), pos => findNeighbours(pos, DIR.LEFT));
        var rights = FollowNeighbours(tiles.Keys.OrderByDescending(pos => pos.x), pos => findNeighbours(pos, DIR.RIGHT));

        var waitedFor = new Dictionary<Int3, List<Int3>>(tiles.Count);
        foreach (var pos in fromTop)
        {
            var (top, left, right) = (tops[pos], lefts[pos], rights[pos]);
            var side = measure(right) < measure(left) ? right : left;
            waitedFor[pos] = [.. top.Union(side).Union(top.SelectMany(upper => waitedFor[upper]))];
        }
        return waitedFor;
    }

    /// <summary>
    /// All that is reached by going on and on in one direction. A position must come after its neighbours there.
    /// </summary>
    private static Dictionary<Int3, List<Int3>> FollowNeighbours(
        IEnumerable<Int3> ordered, Func<Int3, IEnumerable<Int3>> findNeighbours)
    {
        var reached = new Dictionary<Int3, List<Int3>>();
        foreach (var pos in ordered)
        {
            List<Int3> next = [.. findNeighbours(pos)];
            reached[pos] = [.. next.Union(next.SelectMany(neighbour => reached[neighbour]))];
        }
        return reached;
    }
}
