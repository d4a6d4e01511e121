/*
 * Tests dealing from end to end: a level is built, faces are dealt onto its cells, and the result
 * is played to prove that it can be won. `Level` makes the settings and units, `Board` wraps them
 * in a layout, and `PlayInOrder` removes the tiles in the order of the deal. Other tests cover
 * settings that can't be dealt, the step window, cancelling, and results that are applied later. A
 * seeded random source makes the repeated deals reproducible.
 */
using static LanternTiles.MahjongLayout;
using static LanternTiles.Tests.Boards;

namespace LanternTiles.Tests;

public class DealTests
{
    /// <summary>
    /// Low difficulties favour near pairs and high ones far pairs: difficulty 0 gets the weights 6,
    /// 1, 1, 1, 1, 0 and difficulty 5 gets 1, 1, 1, 1, 1, 5.
    /// </summary>
    private static readonly Config Distances = new()
    {
        data = [.. Enumerable.Range(0, 6).Select(i => new GameDifficultyUnit { difficulty = i, weights = [6 - i, 1, 1, 1, 1, i] })],
    };

    public static TheoryData<string> Mechanics =>
        ["plain", "flowers", "fixed faces", "icing", "armour", "locks", "rocks", "jars", "everything"];

    [Theory]
    [MemberData(nameof(Mechanics))]
    public void An_accepted_deal_is_cleared_in_its_order(string mechanic)
    {
        var level = Level(mechanic);
        for (var seed = 0; seed < 240; seed++)
        {
            Util.SeedRandom(seed);
            // Together with the next line this gives twelve combinations of settings, each met by
            // twenty of the 240 seeds.
            level.difficulty = seed % 6;
            level.difficultyArithmetic = seed / 6 % 2;
            var board = Board(level);
            PlayInOrder(board, board.Generate(fix: false, default)!);

            // The next deal finds the played-out board as the first one did.
            var deal = board.Generate(fix: false, default)!;
            Assert.True(deal.IsSuccess);
            // The deal is now played on a fresh board, and without its `TileDeps` it has to work
            // from its tiles alone.
            deal.TileDeps = null;
            PlayInOrder(Board(level), deal);
        }
    }

    /// <summary>
    /// Relies on the result listing its tiles in clearing order, with partners next to each other.
    /// A tile that is removed alone takes one entry, any other takes two, so a missing partner
    /// makes `Dequeue` throw. The empty board at the end shows that no tile was left out of the
    /// deal.
    /// </summary>
    private static void PlayInOrder(MahjongLayout board, ShuffleResult deal)
    {
        board.ApplyShuffleResult(deal);
        var order = new Queue<Tile>(deal.Result.Values);
        while (order.TryDequeue(out var tile))
        {
            Tile[] move = GameConfig.isSingleMj(tile.value) ? [tile] : [tile, order.Dequeue()];
            Assert.True(board.MakeFreeTiles(move), string.Join(" and ", move));
        }
        Assert.Empty(board.Tiles);
    }

    [Fact]
    public void A_plain_deal_has_the_faces_that_the_level_asks_for()
    {
        var level = Level("flowers");
        var deal = Board(level).Generate(fix: false, default)!;
        int[] faces = [.. deal.Result.Values.Select(tile => tile.value)];
        // With a special count of 1, each of the eight flowers and seasons appears once.
        Assert.Equal([51, 52, 53, 54, 61, 62, 63, 64], faces.Where(face => face > 50).Order());
        Assert.Equal(level.pairsCount, faces.Where(face => face < 50).Distinct().Count());
        // The level allows three pairs of a face, so a face may fill 2, 4 or 6 cells.
        Assert.All(faces.Where(face => face < 50).CountBy(face => face), face => Assert.True(face.Value is 2 or 4 or 6));
    }

    /// <summary>Settings that no deal can meet.</summary>
    [Theory]
    [InlineData(35, new int[0])]
    [InlineData(1, new[] { 11 })]
    [InlineData(2, new[] { 41, 41, 42, 42 })]
    public void Impossible_faces_leave_the_board_alone(int pairsCount, int[] fixedFaces)
    {
        // The 36 cells need 18 pairs. With at most three pairs of a face, one face fills 3 pairs
        // and two faces fill 6, while 35 is more than the 34 faces there are.
        var level = Level("plain");
        level.pairsCount = pairsCount;
        List<Tile> tiles = [.. level.units.Select(unit => Unit2Tile(unit, true))];
        for (var i = 0; i < fixedFaces.Length; i++)
            tiles[i] = tiles[i] with { value = fixedFaces[i] };

        var board = Board(level);
        Assert.False(board.ResetTiles(tiles, true, false));
        Assert.Null(board.refreshLayout(tiles, true, default));
        Assert.Empty(board.Tiles);
    }

    [Fact]
    public void An_odd_number_of_cells_is_never_dealt()
    {
        var level = Level("plain");
        var board = Board(level);
        Assert.NotNull(board.Generate(fix: false, default));
        // Copied into an array, because it must still show the old board after the refused
        // refresh.
        Tile[] before = [.. board.Tiles.Values];

        // Setting the values to 0 opens the cells again, so the odd count of 35 is what stands in
        // the way and not the old faces.
        Assert.Null(board.refreshLayout(before.Skip(1).Select(tile => tile with { value = 0 }), true, default));
        Assert.Equal(before, board.Tiles.Values);

        level.units = level.units[1..];
        Assert.Null(Board(level).Generate(fix: false, default));
    }

    [Fact]
    public void An_attempt_in_the_step_window_ends_the_search()
    {
        var level = Level("narrow");
        var board = Board(level);
        // `GetShuffleResult` works on the tiles that the layout holds, so they have to be set
        // first.
        Assert.True(board.ResetTiles(level.units.Select(unit => Unit2Tile(unit, true)), true, false));
        // With both limits at 7, a result from any other step would show up in the assertion
        // below.
        ShuffleParam param = new() { IsIgnoreFillAll = true, MinStep = 7, MaxStep = 7 };
        for (var seed = 0; seed < 200; seed++)
        {
            Util.SeedRandom(seed);
            var result = board.GetShuffleResult(param)!;
            Assert.Equal((true, 7), (result.IsFillAll, result.Step));
        }
    }

    [Fact]
    public void A_search_can_be_stopped()
    {
        // Two matching tiles above one another are never free together: the search has no end of its own.
        var level = Level("narrow");
        // In this level four cells make a layer, so units 0 and 4 stand in the same column.
        level.units[0].v = level.units[4].v = 47;
        var board = Board(level);
        // Lifts the limit of 1000 that `Board` sets, so that only the token can end the search.
        board.MaxShuffleTimes = -1;
        using var stop = new CancellationTokenSource(50);
        Assert.Null(board.Generate(fix: false, new ShuffleParam { Cancel = stop.Token }));
        // Shows that the null came after the stop and not from a search that gave up early.
        Assert.True(stop.IsCancellationRequested);
    }

    [Fact]
    public void A_prepared_result_is_applied_later()
    {
        var level = Level("everything");
        var board = Board(level);
        var deal = board.Generate(fix: false, default)!;
        Tile[] dealt = [.. board.Tiles.Values];

        // Has to be taken before the board is played out, as it is the way back to the dealt
        // state.
        var before = board.GetCurrentShuffleResult();
        var other = board.GetShuffleResult(default)!;
        // Searching for another result must not touch the board. The new result spreads the same
        // faces over the cells, so only their sorted values are compared.
        Assert.Equal(dealt, board.Tiles.Values);
        Assert.Equal(dealt.Select(tile => tile.value).Order(), other.Result.Values.Select(tile => tile.value).Order());

        PlayInOrder(board, deal);
        board.ApplyShuffleResult(before);
        Assert.Equal(dealt, board.Tiles.Values);
        Assert.Equal(0, board.ProgressStep);
    }

    private static MahjongLayout Board(EditorData level) =>
        new([.. level.units.Select(unit => Unit2Tile(unit, true))], level.difficulty, level, Distances) { MaxShuffleTimes = 1000 };

    /// <summary>Three layers of plain tiles, with one mechanic or all.</summary>
    internal static EditorData Level(string mechanic)
    {
        // The normal shape has 36 cells: indexes 0 to 23 at the bottom, 24 to 31 above them and 32
        // to 35 on top. Covers and the jar are appended, so these indexes keep their meaning. The
        // mechanics below use different indexes, which lets "everything" combine them without one
        // overwriting another.
        List<EditorMJUnit> units = mechanic == "narrow"
            ? [.. Layer(0, 2, 2), .. Layer(1, 2, 2), .. Layer(2, 2, 2), .. Layer(3, 2, 2)]
            : [.. Layer(0, 6, 4), .. Layer(1, 4, 2), .. Layer(2, 2, 2)];
        var level = new EditorData { star = [10, 20, 30], pairsCount = mechanic == "narrow" ? 6 : 10, samePairMaxCount = 3 };

        if (Has("flowers"))
            (level.specialType, level.specialCount) = ((int)SpecialType.Both, 1);
        if (Has("fixed faces"))
            Set(units, [0, 3, 8, 11], 47);
        if (Has("icing"))
        {
            Cover(units, 5, IcingHalf);
            Cover(units, 9, IcingFull);
            Cover(units, 14, IcingHalfVertical);
        }
        if (Has("armour"))
        {
            Cover(units, 4, ArmourOpen);
            Cover(units, 17, ArmourClose);
        }
        if (Has("locks"))
        {
            Cover(units, 1, Lock1);
            Cover(units, 2, Lock1 + 1);
            Cover(units, 24, Key1);
            Cover(units, 20, Key1 + 1);
        }
        if (Has("rocks"))
            Set(units, [12, 18], Rock);
        if (Has("jars"))
        {
            level.modes = [(int)MissionMode.Element];
            // The jar's param of 2 matches the two elements set below. The two open cells on top
            // of it make up for the two cells that the elements take, so the number of cells to
            // pair stays even.
            units.Add(new EditorMJUnit(new Int3(20, 0, 0), JarSmall, "2"));
            units.Add(new EditorMJUnit(new Int3(20, 1, 0), 0));
            units.Add(new EditorMJUnit(new Int3(20, 2, 0), 0));
            Set(units, [15, 21], ElementSmall);
        }
        level.units = [.. units];
        return level;

        bool Has(string part) => mechanic == part || mechanic == "everything";
    }

    /// <summary>
    /// Lists x fastest, then z. In the bottom layer, index 8 is column 2 of row 1, which gives x =
    /// 2 * 2 - 6 = -2 and z = 2 * 1 - 4 = -2.
    /// </summary>
    private static IEnumerable<EditorMJUnit> Layer(int layer, int width, int depth) =>
        from z in Enumerable.Range(0, depth)
        from x in Enumerable.Range(0, width)
        select new EditorMJUnit(new Int3(2 * x - width, layer, 2 * z - depth), 0);

    private static void Set(List<EditorMJUnit> units, int[] indexes, int id)
    {
        foreach (var i in indexes)
            units[i].v = id;
    }

    /// <summary>
    /// Adds a second unit at the same place, so the covered cell keeps its own value.
    /// </summary>
    private static void Cover(List<EditorMJUnit> units, int index, int id) => units.Add(new EditorMJUnit(units[index].pos, id));
}
