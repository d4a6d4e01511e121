namespace LanternTiles;

/// <summary>
/// The model of one level's board: the tiles by position, what holds them, and the removal step.
/// One thread at a time may use it; a search on a worker works on a <see cref="Copy"/>.
/// </summary>
public partial class MahjongLayout
{
    /// <summary>Where a neighbour lies. Up is towards +z, top one layer above.</summary>
    public enum DIR { LEFT = 1, RIGHT, TOP, BOTTOM, UP, DOWN }

    public const int MIN_DIFFICULTY = 0;
    public const int MAX_DIFFICULTY = 5;
    public const int DEFAULT_MAX_SHUFFLE_TIMES = 20;
    public const float DEFAULT_MAX_SHUFFLE_TIME = -1;

    readonly Config? config;
    readonly EditorData data;

    /// <summary>The level's units, with what stands on the tiles.</summary>
    readonly List<Tile> srcData;

    /// <summary>The board: the units that take a cell of their own.</summary>
    OrderedDictionary<Int3, Tile> tiles = [];
    readonly List<Tile> freeTiles = [];

    readonly int pairCount;
    readonly int samePairMaxCount;
    readonly SpecialType specialType;
    readonly int specailCount;
    readonly DifficultyArithmetic difficultyArithmetic;

    DepSetInfo depSetInfo;

    /// <summary>The rule of each position that has one; all others follow the default rule.</summary>
    OrderedDictionary<Int3, DepInfo> tileDeps = [];

    public OrderedDictionary<Int3, SpriteHomeDepInfo> spriteHomeInfos { get; private set; } = [];
    public OrderedDictionary<Int3, HomeSpriteDepInfo> homeSpriteInfos { get; private set; } = [];
    public OrderedDictionary<Int3, LockDepInfo> lockDeps { get; private set; } = [];
    public OrderedDictionary<Int3, KeyInfo> keyInfos { get; private set; } = [];

    public MahjongLayout(List<Tile> srcData, int difficulty, EditorData data, Config? config)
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
        depSetInfo = new DepSetInfo([]);
        UpdateDeps(srcData);
    }

    /// <summary>A copy with all its state, for a search on a worker.</summary>
    public MahjongLayout Copy() => throw new NotImplementedException();

    public OrderedDictionary<Int3, Tile> Tiles => tiles;
    public int Difficulty { get; set => field = Math.Clamp(value, MIN_DIFFICULTY, MAX_DIFFICULTY); }
    public int MaxShuffleTimes { get; set; } = DEFAULT_MAX_SHUFFLE_TIMES;

    /// <summary>In seconds; 0 or less: no limit.</summary>
    public float MaxShuffleTime { get; set; } = DEFAULT_MAX_SHUFFLE_TIME;
    public int LastGenerateFailTimes { get; private set; }
    public int LastShuffleSuccesTimes { get; set; }

    /// <summary>How many removals counted as a step. Armour turns with it.</summary>
    public int ProgressStep { get; set; }
    public bool isStrictSprite { get; set; }

    /// <summary>Leaves the list of free tiles alone: the game's board keeps its own.</summary>
    public bool SkipUpdateFreeTiles { get; set; }

    /// <summary>A key only marks its lock as opening, until its flight there was shown.</summary>
    public bool SkipUpdateLockTiles { get; set; }

    /// <summary>Rebuilds every rule and the neighbour index from the level's units.</summary>
    public void UpdateDeps(IReadOnlyList<Tile> units) => throw new NotImplementedException();

    // Questions

    /// <summary>Whether the tile may be taken; a step delta of 1 asks how it will be after the next step.</summary>
    public bool IsTileFree(Tile tile, OrderedDictionary<Int3, Tile>? from = null, int stepDelta = 0) =>
        throw new NotImplementedException();

    /// <summary>The same for the deal search, which no booster changes.</summary>
    public bool IsTileFreeGen(Tile tile, OrderedDictionary<Int3, Tile>? from = null) => throw new NotImplementedException();

    /// <summary>Whether something lies on the tile.</summary>
    public bool IsTileOutside(Tile tile, OrderedDictionary<Int3, Tile>? from = null) => throw new NotImplementedException();

    /// <summary>Whether removing the unit leaves the step as it is.</summary>
    public bool needSkipStep(Tile tile) => throw new NotImplementedException();

    /// <summary>Whether two ids match: equal ones, any two flowers, any two seasons.</summary>
    public static bool IsPair(int value1, int value2) => throw new NotImplementedException();

    public static Tile Unit2Tile(EditorMJUnit unit, bool checkGen) =>
        new(unit.pos, unit.v, checkGen && GameConfig.isCommonMJ(unit.v), unit.param, unit.flopBackForver);

    // Changes

    /// <summary>Marks every rock group for a new answer.</summary>
    public void updateRockGroup() => throw new NotImplementedException();

    /// <summary>Opens the locks that leave their place and those that the leaving keys fit.</summary>
    public void updateDisposeLock(bool isForce, params ReadOnlySpan<Int3> poss) => throw new NotImplementedException();

    /// <summary>Stamps the jars that can receive from now on.</summary>
    public void updateSpriteHomeOpenStatus(OrderedDictionary<Int3, Tile> from, int step) =>
        throw new NotImplementedException();

    /// <summary>
    /// Sends one element into a jar: the one open first, then the one with the least room. Gives none when all are full.
    /// </summary>
    SpriteHomeDepInfo? receiveHomeSprite(Tile homeSprite, OrderedDictionary<Int3, Tile> from) =>
        throw new NotImplementedException();
}
