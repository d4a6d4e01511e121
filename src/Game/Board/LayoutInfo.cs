namespace LanternTiles;

/// <summary>
/// What stands where on one laid out board. Everybody may read its lists, which go along with the board; only it changes them.
/// A boss level has two such boards, of which one is in play.
/// </summary>
public sealed partial class LayoutInfo
{
    private readonly List<MahjongUnit2D> tiles = [], commonTiles = [], itemTiles = [], runes = [], rocks = [];
    private readonly OrderedDictionary<Int3, MahjongUnit2D> bubbles = [];
    private readonly List<SpriteUnit2D> sprites = [];
    private readonly List<GoblinUnit2D> goblins = [];
    private readonly OrderedDictionary<Int3, BaseUnit2D> bigUnits = [];
    private readonly OrderedDictionary<Int3, SpriteHomeUnit2D> jars = [];
    private readonly OrderedDictionary<Int3, BaseUnit2D> bodies = [];
    private readonly Dictionary<int, List<MahjongUnit2D>> layers = [];

    /// <summary>Holds the units while another layout is in play.</summary>
    public Node? goRoot;

    /// <summary>The rules of the board: which tile is free, what holds it.</summary>
    public MahjongLayout? layout;
    public EditorData? missionData;
    public readonly LayoutTileInfo generateTileInfo = new();

    /// <summary>The rules of its own that the level has.</summary>
    public IReadOnlyList<Gameplay> gameplays { get; set; } = [];

    // --- Tiles

    /// <summary>All tiles, in the order in which they were made.</summary>
    public IReadOnlyList<MahjongUnit2D> mjList => tiles;

    /// <summary>The tiles that count: all but items, sprites and bubbles.</summary>
    public IReadOnlyList<MahjongUnit2D> mjCommonList => commonTiles;
    public IReadOnlyList<MahjongUnit2D> mjItemList => itemTiles;
    public IReadOnlyList<MahjongUnit2D> mjRuneList => runes;
    public IReadOnlyList<MahjongUnit2D> mjRockList => rocks;
    public IReadOnlyDictionary<Int3, MahjongUnit2D> mjBubbles => bubbles;

    // --- Other units

    public IReadOnlyList<SpriteUnit2D> mjSpriteList => sprites;
    public IReadOnlyList<GoblinUnit2D> mjGoblinList => goblins;

    /// <summary>What stands on the board beside the tiles and holds them in.</summary>
    public IEnumerable<BaseUnit2D> BigUnits => bigUnits.Values;

    /// <summary>Those of one kind as they stand now, by place.</summary>
    public IReadOnlyDictionary<Int3, T> UnitsOf<T>() where T : BaseUnit2D =>
        new OrderedDictionary<Int3, T>(bigUnits.Values.OfType<T>().Select(unit => KeyValuePair.Create(unit.Pos, unit)));

    /// <summary>Also the jars that were full and have gone.</summary>
    public IReadOnlyDictionary<Int3, SpriteHomeUnit2D> allSpriteHomes => jars;

    /// <summary>Everything that is drawn on the board but goblins, which sit on tiles.</summary>
    public IEnumerable<BaseUnit2D> AllUnits => [.. tiles, .. sprites, .. BigUnits];

    /// <summary>What stands at each position: a tile, jar, element, collection, ghost or armourer.</summary>
    public IReadOnlyDictionary<Int3, BaseUnit2D> dictRealBody => bodies;
}

/// <summary>Every unit of the level record, by colour class and position.</summary>
public sealed class LayoutTileInfo
{
    private readonly OrderedDictionary<int, OrderedDictionary<Int3, Tile>> tiles = [];

    public void AddTile(Tile t, int c)
    {
        if (!tiles.TryGetValue(c, out var ofClass))
            tiles[c] = ofClass = [];
        ofClass[t.pos] = t;
    }

    public void Clear() => tiles.Clear();
    public OrderedDictionary<Int3, Tile>? GetTilesDict(int c) => tiles.GetValueOrDefault(c);
    public List<Tile>? GetTiles(int c) => GetTilesDict(c)?.Values.ToList();
}
