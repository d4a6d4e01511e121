namespace LanternTiles;

public static partial class Util
{
    /// <summary>The source of all chance in play. Deals have one of their own, so that they can be repeated.</summary>
    public static readonly RandomSource DefaultRandom = new();

    /// <summary>Makes chance repeat itself, for tests.</summary>
    public static void SeedRandom(int seed)
    {
        DefaultRandom.Seed(seed);
        MahjongLayout.DefaultRandom.Seed(seed);
    }

    /// <summary>A whole number of [min, max).</summary>
    public static int Random(int min, int max) => DefaultRandom.Next(min, max);

    /// <summary>A whole number of [min, max], both included; min when max is smaller.</summary>
    public static int RandomOf(int min, int max) => Random(min, Math.Max(min, max) + 1);

    /// <summary>An even number of [min, max], both included; 0 when there is none.</summary>
    public static int RandomEvenNumber(int min, int max)
    {
        var first = min + (min & 1);
        return first > max ? 0 : first + 2 * Random(0, (max - first) / 2 + 1);
    }

    public static int RandomIndex(IReadOnlyList<int>? chance) => RandomIndex(chance, out _);

    public static int RandomIndex(IReadOnlyList<int>? chance, int total) => RandomIndex(chance, total, out _);

    public static int RandomIndex(IReadOnlyList<int>? chance, out int randomNum) =>
        RandomIndex(chance, chance?.Sum() ?? 0, out randomNum);

    /// <summary>
    /// An index drawn by weight, −1 without weights. What <paramref name="total"/> exceeds the weights by
    /// is spread evenly over all indexes.
    /// </summary>
    public static int RandomIndex(IReadOnlyList<int>? chance, int total, out int randomNum)
    {
        randomNum = 0;
        if (chance is null || chance.Count == 0)
            return -1;

        randomNum = Random(1, Math.Max(total, 1) + 1);
        var sum = 0;
        for (var i = 0; i < chance.Count; i++)
        {
            sum += chance[i];
            if (sum >= randomNum)
                return i;
        }
        return Random(0, chance.Count);
    }
}
