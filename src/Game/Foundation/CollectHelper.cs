namespace LanternTiles;

/// <summary>What LINQ lacks for lists and maps of any type: sorts in place, shuffles, random picks, moved entries.</summary>
public static class CollectHelper
{
    public interface IBinarySearchableList<T>
    {
        T Item(int index);
        int Count { get; }
    }

    /// <summary>Lets a binary search run over anything that can produce an element by index.</summary>
    public sealed class BinarySearchableListWrapper<T>(Func<int, T> getter, int count) : IBinarySearchableList<T>
    {
        public T Item(int index) => getter(index);
        public int Count { get; set; } = count;
    }

    /// <summary>Adds up in order and stops as soon as the sum reaches <paramref name="expect"/>.</summary>
    public static int SumUntil<T>(IEnumerable<T> list, Func<T, int> selector, int expect)
    {
        var sum = 0;
        foreach (var item in list)
        {
            sum += selector(item);
            if (sum >= expect)
                break;
        }
        return sum;
    }

    public static void Swap<T>(IList<T> list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);

    /// <summary>Removes an element without keeping the order: the last one takes its place.</summary>
    public static void QuickRemove<T>(IList<T> list, int index)
    {
        Swap(list, index, list.Count - 1);
        list.RemoveAt(list.Count - 1);
    }

    public static void QuickRemove<T>(IList<T> list, T item)
    {
        var index = list.IndexOf(item);
        if (index >= 0)
            QuickRemove(list, index: index);
    }

    /// <summary>The stable sort of the game: equal elements keep their order.</summary>
    public static void SortExt<T>(IList<T> list, Comparison<T> comparison) => InsertionSort(list, comparison);

    public static void InsertionSort<T>(IList<T> list, IComparer<T>? comparer) =>
        InsertionSort(list, (comparer ?? Comparer<T>.Default).Compare);

    public static void InsertionSort<T>(IList<T> list, Comparison<T>? comparison = null)
    {
        comparison ??= Comparer<T>.Default.Compare;
        for (var i = 1; i < list.Count; i++)
        {
            var item = list[i];
            var j = i - 1;
            for (; j >= 0 && comparison(list[j], item) > 0; j--)
                list[j + 1] = list[j];
            list[j + 1] = item;
        }
    }

    /// <summary>Selection sort. Equal elements may change their order.</summary>
    public static void SelectSort<T>(IList<T> list, Comparison<T> comparison)
    {
        for (var i = 0; i < list.Count; i++)
        {
            var min = i;
            for (var j = i + 1; j < list.Count; j++)
            {
                if (comparison(list[j], list[min]) < 0)
                    min = j;
            }
            Swap(list, i, min);
        }
    }

    public static void Shuffle<T>(IList<T> list, RandomSource? random = null) => ShuffleGroup(list, 1, random);

    /// <summary>Shuffles whole blocks of <paramref name="groupSize"/> elements, each keeping its inner order.</summary>
    public static void ShuffleGroup<T>(IList<T> list, int groupSize, RandomSource? random = null)
    {
        if (list.Count == 0)
            return;
        if (groupSize <= 0 || list.Count % groupSize != 0)
            throw new ArgumentException("ShuffleGroup: collection size mismatch groupSize");

        random ??= Util.DefaultRandom;
        for (var last = list.Count / groupSize - 1; last >= 0; last--)
        {
            var block = random.Next(last + 1);
            for (var k = 0; k < groupSize; k++)
                Swap(list, groupSize * block + k, groupSize * last + k);
        }
    }

    public static T? Rand<T>(IReadOnlyList<T>? list) =>
        list is null || list.Count == 0 ? default : list[Util.DefaultRandom.Next(list.Count)];

    /// <summary>Removes and returns a random element.</summary>
    public static T? PopRandom<T>(IList<T>? list)
    {
        if (list is null || list.Count == 0)
            return default;

        var index = Util.DefaultRandom.Next(list.Count);
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }

    /// <summary>Appends an item unless the list has it. True when it was appended.</summary>
    public static bool AddDistinct<T>(IList<T>? list, T item)
    {
        if (list is null || list.Contains(item))
            return false;

        list.Add(item);
        return true;
    }

    public static T GetItemWrap<T>(IReadOnlyList<T>? list, int index, T defaultValue) =>
        list is not null && index >= 0 && index < list.Count ? list[index] : defaultValue;

    /// <summary>Copies the value of one key to another, over an existing one only if allowed.</summary>
    public static bool Dup<TKey, TValue>(IDictionary<TKey, TValue> map, TKey from, TKey to, bool canOverride)
    {
        if (!map.TryGetValue(from, out TValue? value) || (!canOverride && map.ContainsKey(to)))
            return false;

        map[to] = value;
        return true;
    }

    /// <summary>Moves a value to another key. Moved onto its own key it stays.</summary>
    public static bool Move<TKey, TValue>(IDictionary<TKey, TValue> map, TKey from, TKey to, bool canOverride)
    {
        if (!Dup(map, from, to, canOverride))
            return false;

        if (!EqualityComparer<TKey>.Default.Equals(from, to))
            map.Remove(from);
        return true;
    }

    public static int BinarySearch<T>(IBinarySearchableList<T> list, T value, Comparison<T> comparison) =>
        BinarySearch(list, 0, list.Count, value, comparison);

    /// <summary>The place of a value in an ascending list; when it is missing, the place where it belongs.</summary>
    public static int BinarySearch<T>(
        IBinarySearchableList<T> list, int index, int count, T value, Comparison<T> comparison)
    {
        var low = index;
        var high = index + count - 1;
        while (low <= high)
        {
            var middle = low + (high - low) / 2;
            var order = comparison(value, list.Item(middle));
            if (order == 0)
                return middle;
            if (order < 0)
                high = middle - 1;
            else
                low = middle + 1;
        }
        return low;
    }
}
