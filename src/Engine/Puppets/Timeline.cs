using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>What a movement can do with a part.</summary>
internal enum Word
{
    Move,
    Away,
    Scale,
    Turn,
    Alpha,
    Show,
}

/// <summary>A value that is reached at a time. Where Min and Max differ, every copy takes its own value between them.</summary>
/// <param name="Ease">How it is reached; null: all at once.</param>
internal readonly record struct TimelineKey(float Time, Vector2 Min, Vector2 Max, Ease? Ease);

/// <summary>One word of one part over the time of a movement.</summary>
internal sealed class Timeline(Word word, TimelineKey[] keys, float length, bool loops)
{
    public Word Word => word;

    /// <param name="seed">Of the copy and its round.</param>
    public Vector2 At(float time, uint seed = 0)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (word == Word.Show)
            return next == 0 ? Vector2.Zero : keys[next - 1].Min;
        if (loops)
            return Between(next == 0 ? keys.Length - 1 : next - 1, next % keys.Length, time, seed);
        return next == 0 || next == keys.Length ? Value(Math.Max(next - 1, 0), seed) : Between(next - 1, next, time, seed);
    }

    /// <summary>In a loop the way from the last key to the first leads over the end of the round.</summary>
    private Vector2 Between(int from, int to, float time, uint seed)
    {
        var start = Value(from, seed);
        var way = keys[to].Time - keys[from].Time;
        var gone = time - keys[from].Time;
        if (to <= from)
            way += length;
        if (gone < 0)
            gone += length;
        return keys[to].Ease is { } ease && way > 0 ? Vector2.Lerp(start, Value(to, seed), ease.At(gone / way)) : start;
    }

    private Vector2 Value(int key, uint seed)
    {
        var (_, min, max, _) = keys[key];
        if (min == max)
            return min;
        var x = Chance.Of(seed, key * 2);
        return min + (max - min) * new Vector2(x, word == Word.Scale ? x : Chance.Of(seed, key * 2 + 1));
    }
}

/// <summary>Random numbers that need no memory: the same question gets the same answer.</summary>
internal static class Chance
{
    /// <summary>From 0 up to 1.</summary>
    public static float Of(uint seed, int question)
    {
        var mixed = (seed ^ (uint)question * 0x9E3779B9) * 0x85EBCA6B;
        mixed = (mixed ^ mixed >> 13) * 0xC2B2AE35;
        return (mixed ^ mixed >> 16) / (uint.MaxValue + 1f);
    }
}
