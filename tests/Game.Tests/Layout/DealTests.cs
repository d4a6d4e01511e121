using static LanternTiles.MahjongLayout;

namespace LanternTiles.Tests;

public class DealTests
{
    static readonly Config Distances = new()
    {
        data = [.. Enumerable.Range(0, 6).Select(i => new GameDifficultyUnit { difficulty = i, weights = [6 - i, 1, 1, 1, 1, i] })],
    };

    public static TheoryData<string> Mechanics =>
        ["plain", "flowers", "fixed faces", "icing", "armour", "locks", "rocks", "jars", "everything"];

    [Theory]
    [MemberData(nameof(Mechanics))]
    public void AnAcceptedDealIsClearedInItsOrder(string mechanic)
    {
        EditorData level = Level(mechanic);
        int accepted = 0;
        for (int seed = 0; seed < 240; seed++)
        {
            DefaultRandom.Seed(seed);
            level.difficulty = seed % 6;
            level.difficultyArithmetic = seed / 6 % 2;
            MahjongLayout board = Board(level);
            if (board.Generate(fix: false, default) is not { } deal)
                continue;

            // A second deal on the same board finds it as the first one did.
            PlayInOrder(board, deal.Clone());
            deal = board.Generate(fix: false, default) ?? deal;

            accepted++;
            Assert.True(deal.IsSuccess);
            ShuffleResult dealt = deal.Clone();
            dealt.TileDeps = null;
            PlayInOrder(Board(level), dealt);
        }
        Assert.InRange(accepted, 180, 240);
    }

    static void PlayInOrder(MahjongLayout board, ShuffleResult deal)
    {
        board.ApplyShuffleResult(deal);
        var order = new Queue<Tile>(deal.Result.Values);
        while (order.TryDequeue(out Tile tile))
        {
            Tile[] move = GameConfig.isSingleMj(tile.value) ? [tile] : [tile, order.Dequeue()];
            Assert.All(move, taken => Assert.True(board.IsTileFree(taken), taken.ToString()));
            Assert.True(move.Length == 1 || IsPair(move[0].value, move[1].value));
            board.DisposeTileAt(null, [.. move.Select(taken => taken.pos)]);
            if (!needSkipStep(tile))
                board.IncreaseStep();
        }
        Assert.Empty(board.Tiles);
    }

    [Fact]
    public void APlainDealHasTheFacesThatTheLevelAsksFor()
    {
        EditorData level = Level("flowers");
        ShuffleResult deal = Board(level).Generate(fix: false, default)!;
        int[] faces = [.. deal.Result.Values.Select(tile => tile.value)];
        Assert.Equal([51, 52, 53, 54, 61, 62, 63, 64], faces.Where(face => face > 50).Order());
        Assert.Equal(level.pairsCount, faces.Where(face => face < 50).Distinct().Count());
        Assert.All(faces.Where(face => face < 50).CountBy(face => face), face => Assert.True(face.Value is 2 or 4 or 6));
    }

    /// <summary>Settings that no deal can meet.</summary>
    [Theory]
    [InlineData(35, new int[0])]
    [InlineData(1, new[] { 11 })]
    [InlineData(2, new[] { 41, 41, 42, 42 })]
    public void ImpossibleFacesLeaveTheBoardAlone(int pairsCount, int[] fixedFaces)
    {
        EditorData level = Level("plain");
        level.pairsCount = pairsCount;
        List<Tile> tiles = [.. level.units.Select(unit => Unit2Tile(unit, true))];
        for (int i = 0; i < fixedFaces.Length; i++)
            tiles[i] = tiles[i] with { value = fixedFaces[i] };

        MahjongLayout board = Board(level);
        Assert.False(board.ResetTiles(tiles, true, false));
        Assert.Null(board.refreshLayout(tiles, true, default));
        Assert.Empty(board.Tiles);
    }

    [Fact]
    public void AnOddNumberOfCellsIsNeverDealt()
    {
        EditorData level = Level("plain");
        MahjongLayout board = Board(level);
        Assert.NotNull(board.Generate(fix: false, default));
        Tile[] before = [.. board.Tiles.Values];

        Assert.Null(board.refreshLayout(before.Skip(1).Select(tile => tile with { value = 0 }), true, default));
        Assert.Equal(before, board.Tiles.Values);

        level.units = level.units[1..];
        Assert.Null(Board(level).Generate(fix: false, default));
    }

    [Fact]
    public void AnAttemptInTheStepWindowEndsTheSearch()
    {
        EditorData level = Level("narrow");
        MahjongLayout board = Board(level);
        Assert.True(board.ResetTiles(level.units.Select(unit => Unit2Tile(unit, true)), true, false));
        ShuffleParam param = new() { IsIgnoreFillAll = true, MinStep = 7, MaxStep = 7 };
        for (int seed = 0; seed < 200; seed++)
        {
            DefaultRandom.Seed(seed);
            ShuffleResult result = board.GetShuffleResult(param)!;
            Assert.Equal((true, 7), (result.IsFillAll, result.Step));
        }
    }

    [Fact]
    public void ASearchCanBeStopped()
    {
        // Two matching tiles above one another are never free together: the search has no end of its own.
        EditorData level = Level("narrow");
        level.units[0].v = level.units[4].v = 47;
        MahjongLayout board = Board(level);
        board.MaxShuffleTimes = -1;
        using var stop = new CancellationTokenSource(50);
        Assert.Null(board.Generate(fix: false, new ShuffleParam { Cancel = stop.Token }));
    }

    [Fact]
    public void APreparedResultIsAppliedLater()
    {
        EditorData level = Level("everything");
        MahjongLayout board = Board(level);
        ShuffleResult deal = board.Generate(fix: false, default)!;
        Tile[] dealt = [.. board.Tiles.Values];

        ShuffleResult before = board.GetCurrentShuffleResult();
        ShuffleResult other = board.GetShuffleResult(default)!;
        Assert.Equal(dealt, board.Tiles.Values);
        Assert.Equal(dealt.Select(tile => tile.value).Order(), other.Result.Values.Select(tile => tile.value).Order());

        PlayInOrder(board, deal.Clone());
        board.ApplyShuffleResult(before);
        Assert.Equal(dealt, board.Tiles.Values);
        Assert.Equal(0, board.ProgressStep);
    }

    static MahjongLayout Board(EditorData level) =>
        new([.. level.units.Select(unit => Unit2Tile(unit, true))], level.difficulty, level, Distances);

    /// <summary>Three layers of plain tiles, with one mechanic or all.</summary>
    static EditorData Level(string mechanic)
    {
        List<EditorMJUnit> units = mechanic == "narrow"
            ? [.. Layer(0, 2, 2), .. Layer(1, 2, 2), .. Layer(2, 2, 2), .. Layer(3, 2, 2)]
            : [.. Layer(0, 6, 4), .. Layer(1, 4, 2), .. Layer(2, 2, 2)];
        var level = new EditorData { pairsCount = 10, samePairMaxCount = 3 };

        if (Has("flowers"))
            (level.specialType, level.specialCount) = ((int)SpecialType.Both, 1);
        if (Has("fixed faces"))
            Set(units, [0, 3, 8, 11], 47);
        if (Has("icing"))
        {
            Cover(units, 5, 3073);
            Cover(units, 9, 3074);
            Cover(units, 14, 3075);
        }
        if (Has("armour"))
        {
            Cover(units, 4, 3585);
            Cover(units, 17, 3586);
        }
        if (Has("locks"))
        {
            Cover(units, 1, 7169);
            Cover(units, 2, 7170);
            Cover(units, 24, 6913);
            Cover(units, 20, 6914);
        }
        if (Has("rocks"))
            Set(units, [12, 18], 3329);
        if (Has("jars"))
        {
            units.Add(new EditorMJUnit(new Int3(20, 0, 0), 4609, "2"));
            units.Add(new EditorMJUnit(new Int3(20, 1, 0), 0));
            units.Add(new EditorMJUnit(new Int3(20, 2, 0), 0));
            Set(units, [15, 21], 4353);
        }
        level.units = [.. units];
        return level;

        bool Has(string part) => mechanic == part || mechanic == "everything";
    }

    static IEnumerable<EditorMJUnit> Layer(int layer, int width, int depth) =>
        from z in Enumerable.Range(0, depth)
        from x in Enumerable.Range(0, width)
        select new EditorMJUnit(new Int3(2 * x - width, layer, 2 * z - depth), 0);

    static void Set(List<EditorMJUnit> units, int[] indexes, int id)
    {
        foreach (int i in indexes)
            units[i].v = id;
    }

    static void Cover(List<EditorMJUnit> units, int index, int id) => units.Add(new EditorMJUnit(units[index].pos, id));
}
