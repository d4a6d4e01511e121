/*
 * Gives read-only lists the searching methods of List, as extension methods. FindIndex does the
 * scan, front to back up to the first match, and Find, IndexOf, Exists and TrueForAll build on its
 * answer.
 */
namespace LanternTiles;

/// <summary>The questions that a <see cref="List{T}"/> answers, for lists that only their owner changes.</summary>
public static class ReadOnlyLists
{
    /// <summary>
    /// Without a match the result is default, so in a list of int a found 0 looks like nothing
    /// found.
    /// </summary>
    public static T? Find<T>(this IReadOnlyList<T> list, Predicate<T> match) =>
        list.FindIndex(match) is var index and >= 0 ? list[index] : default;

    public static int FindIndex<T>(this IReadOnlyList<T> list, Predicate<T> match)
    {
        for (var i = 0; i < list.Count; i++)
        {
            if (match(list[i]))
                return i;
        }
        return -1;
    }

    public static int IndexOf<T>(this IReadOnlyList<T> list, T item) => list.FindIndex(other => EqualityComparer<T>.Default.Equals(other, item));

    public static List<T> FindAll<T>(this IReadOnlyList<T> list, Predicate<T> match) => [.. list.Where(item => match(item))];

    public static bool Exists<T>(this IReadOnlyList<T> list, Predicate<T> match) => list.FindIndex(match) >= 0;

    /// <summary>
    /// Looks for a counterexample, so an empty list gives true.
    /// </summary>
    public static bool TrueForAll<T>(this IReadOnlyList<T> list, Predicate<T> match) => list.FindIndex(item => !match(item)) < 0;

    public static void ForEach<T>(this IReadOnlyList<T> list, Action<T> act)
    {
        foreach (var item in list)
            act(item);
    }
}
