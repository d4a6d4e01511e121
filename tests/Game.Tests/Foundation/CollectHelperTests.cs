/*
 * Checks the list, dictionary and random helpers on small inputs whose results can be worked out
 * by hand. Where chance is involved, the tests look at what holds for each draw, or count many
 * draws and allow a margin. Only the test of equal likelihood brings a seeded source of its own.
 */
namespace LanternTiles.Tests;

public class CollectHelperTests
{
    [Fact]
    public void Sort_ext_keeps_the_order_of_equal_elements()
    {
        List<(int, char)> list = [(2, 'a'), (1, 'b'), (2, 'c'), (1, 'd')];
        // Compares the numbers alone, so the letters reveal whether equal elements kept their
        // order.
        CollectHelper.SortExt(list, (a, b) => a.Item1.CompareTo(b.Item1));
        Assert.Equal([(1, 'b'), (1, 'd'), (2, 'a'), (2, 'c')], list);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 1)]
    [InlineData(5, 2)]
    [InlineData(9, 3)]
    public void Binary_search_gives_the_place_where_a_value_belongs(int value, int place)
    {
        int[] numbers = [1, 3, 7];
        var list = new CollectHelper.BinarySearchableListWrapper<int>(i => numbers[i], numbers.Length);
        // The result is the index of the first element that isn't smaller: 5 isn't in the list and
        // gives 2, the place of 7, and 9 gives 3, the length.
        Assert.Equal(place, CollectHelper.BinarySearch(list, value, (a, b) => a.CompareTo(b)));
    }

    [Fact]
    public void Shuffle_group_moves_whole_blocks()
    {
        List<int> list = [.. Enumerable.Range(0, 60)];
        CollectHelper.ShuffleGroup(list, 3);
        Assert.NotEqual(Enumerable.Range(0, 60), list);
        Assert.All(list.Chunk(3), block => Assert.Equal([block[0], block[0] + 1, block[0] + 2], block));
        Assert.Equal(Enumerable.Range(0, 60), list.Order());
        // 60 elements can't be cut into blocks of 7, which is refused.
        Assert.Throws<ArgumentException>(() => CollectHelper.ShuffleGroup(list, 7));
    }

    [Fact]
    public void Every_order_is_equally_likely()
    {
        var counts = new Dictionary<string, int>();
        var random = new RandomSource();
        // The fixed seed makes the counts the same in each run, so the range below can't fail by
        // bad luck now and then.
        random.Seed(1);
        for (var i = 0; i < 6000; i++)
        {
            char[] list = ['a', 'b', 'c'];
            CollectHelper.Shuffle(list, random);
            string order = new(list);
            counts[order] = counts.GetValueOrDefault(order) + 1;
        }
        Assert.Equal(6, counts.Count);
        // 6000 shuffles over 6 orders make 1000 each; the margin of 150 is about five standard
        // deviations.
        Assert.All(counts.Values, count => Assert.InRange(count, 850, 1150));
    }

    [Fact]
    public void Values_move_between_keys()
    {
        Dictionary<string, int> map = new() { ["a"] = 1, ["b"] = 2 };
        Assert.False(CollectHelper.Move(map, "a", "b", canOverride: false));
        // A move onto itself must not delete the entry, as storing and then removing the same key
        // would.
        Assert.True(CollectHelper.Move(map, "a", "a", canOverride: true));
        Assert.Equal(1, map["a"]);
        Assert.True(CollectHelper.Move(map, "a", "b", canOverride: true));
        Assert.Equal([new("b", 1)], map);
    }

    [Fact]
    public void Weights_decide_a_random_index()
    {
        // Without weights there is no index to give, hence -1.
        Assert.Equal(-1, Util.RandomIndex([]));
        Assert.All(Enumerable.Range(0, 20), _ => Assert.Equal(2, Util.RandomIndex([0, 0, 5])));
        Assert.Equal([0, 1], Enumerable.Range(0, 200).Select(_ => Util.RandomIndex([1, 1], 10)).Distinct().Order());
        Assert.Equal([-2, 0, 2], Enumerable.Range(0, 200).Select(_ => Util.RandomEvenNumber(-3, 3)).Distinct().Order());
        // No even number lies between 3 and 3, and the answer is then 0.
        Assert.Equal(0, Util.RandomEvenNumber(3, 3));
    }
}
