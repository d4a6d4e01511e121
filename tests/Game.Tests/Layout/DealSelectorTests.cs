/*
 * Checks how a deal picks the two places of a pair from a list of candidates. One selector is
 * steered by weights per difficulty and the other takes list neighbours. The picks are random, so
 * the tests repeat them and check ranges or relations.
 */
using static LanternTiles.MahjongLayout;

namespace LanternTiles.Tests;

public class DealSelectorTests
{
    /// <summary>
    /// The uneven gaps spread the fifteen possible distances from 2 to 20. The three shortest are
    /// 2, 3 and 4, the three longest 15, 18 and 20.
    /// </summary>
    private static readonly List<Tile> row = [.. new[] { 0, 2, 5, 9, 14, 20 }.Select(x => new Tile(x, 0, 0, 11))];

    [Theory]
    [InlineData(new[] { 1, 0, 0, 0, 0, 0 }, 2, 4)]
    [InlineData(new[] { 0, 0, 0, 0, 0, 9 }, 15, 20)]
    public void Weights_decide_how_far_apart_a_pair_lies(int[] weights, int nearest, int farthest)
    {
        for (var i = 0; i < 50; i++)
            Assert.InRange(SelectedDistance(weights), nearest, farthest);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(new int[0])]
    [InlineData(new[] { 0, 0 })]
    [InlineData(new[] { 0, 0, 0, 0, 0, 0, 5 })]
    public void A_pair_is_chosen_without_usable_weights(int[]? weights) =>
        Assert.InRange(SelectedDistance(weights), 2, 20);

    [Fact]
    public void The_easiest_deal_takes_neighbours_of_the_list()
    {
        for (var i = 0; i < 50; i++)
        {
            var pair = new DefaultPosSelector().SelectPair(row, 0);
            // The modulo lets the last tile pair with the first.
            Assert.Equal((row.IndexOf(pair[0]) + 1) % row.Count, row.IndexOf(pair[1]));
        }
    }

    private static int SelectedDistance(int[]? weights)
    {
        // The entry's difficulty must equal the 3 passed to `SelectPair`, or the weights would not
        // apply.
        var config = new Config { data = weights is null ? [] : [new GameDifficultyUnit { difficulty = 3, weights = weights }] };
        var pair = new PhysicsDistancePosSelector(config).SelectPair(row, 3);
        return Math.Abs(pair[0].pos.x - pair[1].pos.x);
    }
}
