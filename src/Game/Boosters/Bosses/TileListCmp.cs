namespace LanternTiles;

/// <summary>Sorts groups of tiles by how well they are hidden: those come first that are hidden about as well as wanted.</summary>
/// <param name="complexity">How much each place waits for.</param>
/// <param name="expectValue">What a group waits for in all, best of all.</param>
/// <param name="expectRange">How much less and how much more is as good.</param>
public sealed class TileListCmp(IReadOnlyDictionary<Int3, int> complexity, int expectValue, int[] expectRange) : IComparer<IReadOnlyList<Int3>>
{
    private readonly int lower = expectRange.ElementAtOrDefault(0), upper = expectRange.ElementAtOrDefault(1);

    public int Compare(IReadOnlyList<Int3>? x, IReadOnlyList<Int3>? y) => Distance(x!) - Distance(y!);

    private int Distance(IReadOnlyList<Int3> tiles) => Distance(tiles.Sum(pos => complexity.GetValueOrDefault(pos)));

    internal int Distance(int sum)
    {
        var away = Math.Abs(sum - expectValue);
        if (sum < expectValue)
            return away + (away <= lower ? Math.Min(away - 1, upper) : upper);
        return away + (away <= upper ? Math.Min(away, lower) : expectValue);
    }
}
