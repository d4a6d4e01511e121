namespace LanternTiles.Engine;

/// <summary>Uniform random numbers, safe on any thread. Seeded from the clock unless a test seeds it.</summary>
public sealed class RandomSource
{
    private readonly Lock gate = new();
    private Random random = new();

    public void Seed(int seed)
    {
        lock (gate)
            random = new Random(seed);
    }

    /// <summary>A whole number of [0, count).</summary>
    public int Next(int count) => Next(0, count);

    /// <summary>A whole number of [min, max); min when both are equal.</summary>
    public int Next(int min, int max)
    {
        lock (gate)
            return random.Next(min, max);
    }

    /// <summary>A real number of [0, 1).</summary>
    public float NextSingle()
    {
        lock (gate)
            return random.NextSingle();
    }
}
