using System.Diagnostics.CodeAnalysis;

namespace LanternTiles;

/// <summary>
/// The model of one level's board: the tiles by position, what holds them, and the removal step.
/// One thread at a time may use it; a search on a worker works on a <see cref="Copy"/>.
/// </summary>
public partial class MahjongLayout
{
    /// <summary>Where a neighbour lies: top one layer above, up towards +z.</summary>
    public enum DIR { LEFT = 1, RIGHT, TOP, BOTTOM, UP, DOWN }

    public const int MIN_DIFFICULTY = 0;
    public const int MAX_DIFFICULTY = 5;
    public const int DEFAULT_MAX_SHUFFLE_TIMES = 20;
    public const float DEFAULT_MAX_SHUFFLE_TIME = -1;

    private readonly Config? config;
    private readonly EditorData data;

    /// <summary>The level's units, with what stands on the tiles.</summary>
    private readonly IReadOnlyList<Tile> srcData;

    private readonly int pairCount;
    private readonly int samePairMaxCount;
    private readonly SpecialType specialType;
    private readonly int specailCount;
    private readonly DifficultyArithmetic difficultyArithmetic;

    /// <summary>The board: the units that take a cell of their own.</summary>
    private OrderedDictionary<Int3, Tile> tiles = [];
    private List<Tile> freeTiles = [];

    /// <summary>The rule of each position that has one of its own.</summary>
    private OrderedDictionary<Int3, DepInfo> tileDeps = [];
    private DepInfo defaultDepInfo;

    /// <summary>Armour and lock queries look at the board and the step of the last question.</summary>
    private DepInfoParam lastQuestion;

    /// <summary>The board stays empty until a deal fills it.</summary>
    public MahjongLayout(IReadOnlyList<Tile> srcData, int difficulty, EditorData data, Config? config)
    {
        this.srcData = srcData;
        this.data = data;
        this.config = config;
        Difficulty = difficulty;
        pairCount = data.pairsCount;
        samePairMaxCount = data.samePairMaxCount;
        specialType = (SpecialType)data.specialType;
        specailCount = data.specialCount;
        difficultyArithmetic = (DifficultyArithmetic)data.difficultyArithmetic;
        isStrictSprite = data.isStrictSprite;
        defaultDepInfo = new DepSetDepInfo(this, MahjongLayoutTools.DirsTLR);
        lastQuestion = new DepInfoParam(Tile.Empty, tiles, 0);
        goblins = SeatGoblins();
        UpdateDeps(srcData);
    }

    public OrderedDictionary<Int3, Tile> Tiles => tiles;

    /// <summary>The neighbours of every unit on the board.</summary>
    public DepSetInfo depSetInfo { get; private set; }

    public int Difficulty { get; set => field = Math.Clamp(value, MIN_DIFFICULTY, MAX_DIFFICULTY); }
    public int MaxShuffleTimes { get; set; } = DEFAULT_MAX_SHUFFLE_TIMES;

    /// <summary>In seconds; 0 or less: no limit.</summary>
    public float MaxShuffleTime { get; set; } = DEFAULT_MAX_SHUFFLE_TIME;
    public int LastGenerateFailTimes { get; private set; }

    /// <summary>How many removals counted as a step. Armour turns with it, also that of rocks.</summary>
    public int ProgressStep
    {
        get;
        set
        {
            field = value;
            updateRockGroup();
        }
    }

    /// <summary>Leaves the list of free tiles alone: the game's board keeps its own.</summary>
    public bool SkipUpdateFreeTiles { get; set; }

    /// <summary>A key only marks its lock as opening, until its flight there was shown.</summary>
    public bool SkipUpdateLockTiles { get; set; }

    /// <summary>Overrides the rule of some tiles, for <see cref="IsTileFree"/> alone.</summary>
    public ICustomDepInfo? CustomDep { get; set; }

    /// <summary>A copy with all its state, for a search that runs beside the game.</summary>
    public MahjongLayout Copy()
    {
        var copy = (MahjongLayout)MemberwiseClone();
        copy.tiles = new(tiles);
        copy.freeTiles = [.. freeTiles];
        copy.goblins = new(goblins);
        copy.depSetInfo = depSetInfo.Copy();
        copy.lastQuestion = new DepInfoParam(Tile.Empty, copy.tiles, ProgressStep);
        copy.CustomDep = null; // it looks at the running game

        var rules = new RuleCopier(copy);
        copy.defaultDepInfo = rules.Copy(defaultDepInfo);
        copy.tileDeps = rules.Copy(tileDeps);
        copy.rockGroups = rules.Copy(rockGroups);
        copy.spriteHomeInfos = rules.Copy(spriteHomeInfos);
        copy.homeSpriteInfos = rules.Copy(homeSpriteInfos);
        copy.icingDeps = rules.Copy(icingDeps);
        copy.armourDeps = rules.Copy(armourDeps);
        copy.lockDeps = rules.Copy(lockDeps);
        copy.keyInfos = new(keyInfos.Select(key => KeyValuePair.Create(key.Key, key.Value.Copy())));
        return copy;
    }

    /// <summary>Makes every rule and the neighbour index anew from the level's units.</summary>
    [MemberNotNull(nameof(depSetInfo))]
    public void UpdateDeps(IReadOnlyList<Tile> units)
    {
        spriteHomeInfos = [];
        homeSpriteInfos = [];
        ClearDeps();
        UpdateRockDep(units);
        CreateGroups(units);

        // What stands on a tile wraps its rule, the lock outermost.
        AddEach(units, GameConfig.isIcing, AddIcing);
        AddEach(units, GameConfig.isArmour, AddArmour);
        AddEach(units, GameConfig.isLock, AddLock);
        AddEach(units, GameConfig.isKey, AddKey);

        var bodies = new OrderedDictionary<Int3, Tile>(units.Count);
        AddEach(units, GameConfig.isRealBodyMj, unit => bodies[unit.pos] = unit);
        depSetInfo = new DepSetInfo(bodies);
    }

    /// <summary>Frees the units of all that holds them beside their neighbours. Jars and elements keep their rules.</summary>
    public void ClearDeps()
    {
        var before = tileDeps;
        tileDeps = [];
        rockGroups = [];
        icingDeps = [];
        armourDeps = [];
        lockDeps = [];
        keyInfos = [];
        foreach (var (pos, rule) in spriteHomeInfos)
            Keep(pos, rule);
        foreach (var (pos, rule) in homeSpriteInfos)
            Keep(pos, rule);

        void Keep(Int3 pos, DepInfo rule)
        {
            if (before.GetValueOrDefault(pos)?.Includes(rule) == true) // still on the board
                tileDeps[pos] = rule;
        }
    }

    private static void AddEach(IReadOnlyList<Tile> units, Func<int, bool> isKind, Action<Tile> add)
    {
        foreach (var unit in units)
        {
            if (isKind(unit.value))
                add(unit);
        }
    }

    // --- Questions

    /// <summary>Whether the tile may be taken. A step delta of 1 asks how it will be after the next step.</summary>
    public bool IsTileFree(Tile tile, OrderedDictionary<Int3, Tile>? from = null, int stepDelta = 0)
    {
        lastQuestion = new DepInfoParam(tile, from ?? tiles, ProgressStep + stepDelta);
        var rule = GetDepInfo(tile.pos);
        return CustomDep is not null && CustomDep.NeedOveride(lastQuestion, rule)
            ? !CustomDep.IsDep(lastQuestion, rule)
            : !rule.IsDep(lastQuestion);
    }

    /// <summary>The same for the deal search, which no booster changes.</summary>
    public bool IsTileFreeGen(Tile tile, OrderedDictionary<Int3, Tile>? from = null) =>
        !GetDepInfo(tile.pos).IsDep(new DepInfoParam(tile, from ?? tiles, ProgressStep));

    /// <summary>Whether something lies on the tile, despite the name.</summary>
    public bool IsTileOutside(Tile tile, OrderedDictionary<Int3, Tile>? from = null) =>
        MahjongLayoutTools.IsDepTop(tile, from ?? tiles);

    /// <summary>The directions in which the tile at a position is held.</summary>
    public List<DIR> GetTileDepDirs(Int3 pos, OrderedDictionary<Int3, Tile>? from = null)
    {
        lastQuestion = new DepInfoParam(new Tile(pos, -1), from ?? tiles, ProgressStep);
        return GetDepInfo(pos).FindAllDepDirs(lastQuestion);
    }

    public DepInfo GetDepInfo(Int3 pos) => tileDeps.GetValueOrDefault(pos, defaultDepInfo);

    /// <summary>The rule of one kind at a position, if it still stands there: rules outlast their units, as a deal may be applied again.</summary>
    private T? StandingRule<T>(OrderedDictionary<Int3, T> rules, Int3 pos) where T : DepInfo =>
        rules.TryGetValue(pos, out var rule) && GetDepInfo(pos).Includes(rule) ? rule : null;

    public bool IsDefaultDepInfo(Int3 pos) => !tileDeps.ContainsKey(pos);
    public bool IsTileExist(Int3 pos) => tiles.ContainsKey(pos);

    /// <summary>Whether the unit would overlap another one on its layer.</summary>
    public bool IsTileConflict(Tile tile, params ReadOnlySpan<Int3> ignores) => depSetInfo.IsTileConflict(tile, ignores);

    /// <summary>The smallest gap to another unit on the layer.</summary>
    public int CalcTileMinDis(Tile tile, params ReadOnlySpan<Int3> ignores) => depSetInfo.CalcTileMinDis(tile, ignores);

    /// <summary>Whether two ids match: equal ones, any two flowers, any two seasons.</summary>
    public static bool IsPair(int value1, int value2)
    {
        if (GameConfig.isSingleMj(value1) || GameConfig.isSingleMj(value2))
            return false;

        return value1 == value2
            || (GameConfig.isFlower(value1) && GameConfig.isFlower(value2))
            || (GameConfig.isSeason(value1) && GameConfig.isSeason(value2));
    }

    /// <summary>Whether removing the unit leaves the step as it is.</summary>
    public static bool needSkipStep(Tile tile) => GameConfig.isRock(tile.value) || GameConfig.isGroup(tile.value);

    /// <summary>A level's unit as a tile. With <paramref name="checkGen"/> the deal keeps the faces that were placed.</summary>
    public static Tile Unit2Tile(EditorMJUnit unit, bool checkGen) =>
        new(unit.pos, unit.v, checkGen && GameConfig.isCommonMJ(unit.v), unit.param, unit.flopBackForver);

    // --- Changes. The effects collect the positions that got other neighbours.

    /// <summary>Removes tiles and gives their number. Elements go to jars, keys open locks.</summary>
    public int DisposeTileAt(List<Int3>? effects, params ReadOnlySpan<Int3> poss)
    {
        depSetInfo.RemoveAll(effects, poss);
        updateDisposeSpriteHome(poss);
        updateDisposeLock(false, poss);

        var count = 0;
        foreach (var pos in poss)
        {
            if (!tiles.Remove(pos))
                continue;
            tileDeps.Remove(pos);
            count++;
        }
        updateRockGroup();
        return count;
    }

    /// <summary>Adds tiles where none stand and gives their number.</summary>
    public int AddMJTile(List<Int3>? effects, params ReadOnlySpan<Tile> added)
    {
        var count = 0;
        foreach (var tile in added)
        {
            if (!tiles.TryAdd(tile.pos, tile))
                continue;
            depSetInfo.Add(effects, tile);
            count++;
        }
        updateRockGroup();
        return count;
    }

    /// <summary>Moves tiles to free places, with their rules, and gives their number.</summary>
    public int MoveMJTile(List<Int3>? effects, ReadOnlySpan<Int3> fromPoss, ReadOnlySpan<Int3> toPoss)
    {
        var emptied = new List<Int3>();
        for (var i = 0; i < Math.Min(fromPoss.Length, toPoss.Length); i++)
        {
            var (from, to) = (fromPoss[i], toPoss[i]);
            if (tiles.ContainsKey(to) || !tiles.Remove(from, out var tile))
                continue;

            tile.pos = to;
            tiles.Add(to, tile);
            depSetInfo.Remove(from, effects);
            depSetInfo.Add(effects, tile);
            CollectHelper.Move(tileDeps, from, to, true);
            MoveRule(icingDeps, from, to);
            MoveRule(armourDeps, from, to);
            MoveSpriteHome(from, to);
            emptied.Add(from);
        }
        updateSpriteHomeOpenStatus(tiles);
        updateDisposeLock(false, [.. emptied]);
        updateRockGroup();
        return emptied.Count;
    }

    /// <summary>Lets a rule go with its tile, which has moved.</summary>
    private bool MoveRule<T>(OrderedDictionary<Int3, T> rules, Int3 from, Int3 to) where T : DepInfo =>
        rules.TryGetValue(from, out var rule) && GetDepInfo(to).Includes(rule) && CollectHelper.Move(rules, from, to, true);

    /// <summary>Gives the tile at a position another face.</summary>
    public void UpdateMJTile(Int3 pos, int value)
    {
        if (tiles.TryGetValue(pos, out var tile))
            tiles[pos] = tile with { value = value };
    }

    public void IncreaseStep() => ProgressStep++;
}
