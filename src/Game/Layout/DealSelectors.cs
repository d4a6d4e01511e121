using Config = LanternTiles.MahjongLayout.Config;

namespace LanternTiles;

/// <summary>
/// Chooses what a deal takes off next by its place in the list of candidates. The more difficult the level,
/// the later in the list and the farther apart.
/// </summary>
internal class DefaultPosSelector
{
    protected static RandomSource Random => MahjongLayout.DefaultRandom;

    public int SelectOne(int count, int difficulty)
    {
        var d = difficulty / 10f;
        var r = Random.NextSingle();
        return Clamp((d + (1 - d) * r * r * r * r) * count, count - 1);
    }

    public virtual List<Tile> SelectPair(List<Tile> fills, int difficulty)
    {
        var first = SelectOne(fills.Count, difficulty);
        return [fills[first], fills[SelectPartner(first, fills.Count, difficulty)]];
    }

    private static int SelectPartner(int first, int count, int difficulty)
    {
        var reach = difficulty / 10f * count;
        var low = Clamp(first - reach, count - 1);
        var high = Math.Max(Clamp(first + reach, count), 1);
        var partner = Random.Next(low, high);
        return partner == first ? (first + 1) % count : partner;
    }

    private static int Clamp(float value, int max) => Math.Clamp((int)MathF.Round(value), 0, max);
}

/// <summary>Chooses a pair by how far apart its tiles lie; the level's difficulty decides how far that should be.</summary>
internal class PhysicsDistancePosSelector(Config? config) : DefaultPosSelector
{
    private const int Bands = 6;

    public override List<Tile> SelectPair(List<Tile> fills, int difficulty)
    {
        if (fills.Count < 4 || SelectDistance(difficulty) is not { } distance)
            return base.SelectPair(fills, difficulty);

        var pairs = new List<(int Distance, Tile First, Tile Second)>(fills.Count * (fills.Count - 1) / 2);
        for (var i = 0; i < fills.Count; i++)
        {
            for (var j = i + 1; j < fills.Count; j++)
                pairs.Add((Distance(fills[i].pos, fills[j].pos), fills[i], fills[j]));
        }
        pairs.Sort((a, b) => a.Distance.CompareTo(b.Distance));

        var nearest = pairs.Count * distance.Band / Bands;
        var farthest = pairs.Count * (distance.Band + 1) / Bands - 1;
        var rank = (int)MathF.Round((distance.Band + distance.Rate) * pairs.Count / Bands) - 1;
        var (_, first, second) = pairs[Math.Clamp(rank, nearest, farthest)];
        return [first, second];
    }

    /// <summary>One of the six bands of distance, nearest first, and the place in it as a rate above 0, up to 1.</summary>
    private (int Band, float Rate)? SelectDistance(int difficulty)
    {
        var weights = config?.getDataByDifficulty(difficulty)?.weights;
        if (weights is null)
            Log.Error($"cfg: {config}, difficulty:{difficulty}");

        var sum = weights?.Sum() ?? 0;
        if (sum < 1)
            return null;

        var drawn = Random.Next(1, sum + 1);
        var before = 0;
        for (var band = 0; band < Math.Min(weights!.Length, Bands); band++)
        {
            if (before + weights[band] >= drawn)
                return (band, (float)(drawn - before) / weights[band]);
            before += weights[band];
        }
        return null;
    }

    /// <summary>Squared; a layer counts as two half tiles.</summary>
    private static int Distance(Int3 a, Int3 b)
    {
        Int3 d = a - b;
        return d.x * d.x + d.z * d.z + 4 * d.y * d.y;
    }
}
