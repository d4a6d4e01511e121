namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>The state of one laid out board. A boss level has two, of which one is in play.</summary>
    public class LayoutInfo
    {
        /// <summary>Holds the units while another layout is in play.</summary>
        public Node? goRoot;
        public MahjongLayout? layout;
        public int layerNum;
        public EditorData? missionData;
        public readonly LayoutTileInfo generateTileInfo = new();

        /// <summary>All tiles, in the order in which they were made.</summary>
        public readonly List<MahjongUnit2D> mjList = [];

        /// <summary>The tiles that count: all but items, sprites and bubbles.</summary>
        public readonly List<MahjongUnit2D> mjCommonList = [];
        public readonly List<MahjongUnit2D> mjItemList = [];
        public readonly List<MahjongUnit2D> mjRuneList = [];

        /// <summary>The slots that are lit.</summary>
        public readonly List<Rune2D> lstRuneUsed = [];
        public readonly List<MahjongUnit2D> mjRockList = [];
        public readonly List<SpriteUnit2D> mjSpriteList = [];
        public readonly List<GoblinUnit2D> mjGoblinList = [];
        public readonly OrderedDictionary<Int3, SpriteHomeUnit2D> mjSpriteHomes = [];

        /// <summary>Also the jars that were full and have gone.</summary>
        public readonly OrderedDictionary<Int3, SpriteHomeUnit2D> allSpriteHomes = [];
        public readonly OrderedDictionary<Int3, HomeSpriteUnit2D> mjHomeSprites = [];
        public readonly OrderedDictionary<Int3, CollectionUnit2D> mjCollections = [];
        public readonly OrderedDictionary<Int3, GhostUnit2D> mjGhosts = [];
        public readonly OrderedDictionary<Int3, ArmourerUnit2D> mjArmourers = [];
        public readonly Dictionary<Int3, AimingUnit2D> aimedTiles = [];
        public readonly OrderedDictionary<Int3, MahjongUnit2D> mjBubbles = [];
        public readonly SortedDictionary<int, List<MahjongUnit2D>> mjLayerInfo = [];

        /// <summary>What stands at each position: a tile, jar, element, collection, ghost or armourer.</summary>
        public readonly OrderedDictionary<Int3, BaseUnit2D> dictRealBody = [];
        public readonly Dictionary<BaseUnit2D, Tween> dictRealBodyAnim = [];

        // What rides the units. The lists of all keep what was ever there.
        public readonly OrderedDictionary<Int3, IcingUnit2D> mjIcings = [], allIcings = [];
        public readonly OrderedDictionary<Int3, ArmourUnit2D> mjArmours = [], allArmours = [];
        public readonly OrderedDictionary<Int3, LockUnit2D> mjLocks = [];
        public readonly OrderedDictionary<Int3, KeyUnit2D> mjKeys = [];

        /// <summary>The golden marks by place; null until the tile there is marked.</summary>
        public readonly OrderedDictionary<Int3, DTDecorator?> mjDT2s = [];

        /// <summary>Also the places whose tiles have gone.</summary>
        public readonly HashSet<Int3> mjDT2Poss = [];

        /// <summary>The rules of its own that the level has.</summary>
        public readonly List<Gameplay> gameplays = [];

        /// <summary>What stands on the board beside the tiles and holds them in.</summary>
        public IEnumerable<BaseUnit2D> BigUnits =>
            [.. mjSpriteHomes.Values, .. mjHomeSprites.Values, .. mjCollections.Values, .. mjGhosts.Values, .. mjArmourers.Values];

        /// <summary>Everything that is drawn on the board but goblins, which sit on tiles.</summary>
        public IEnumerable<BaseUnit2D> AllUnits => [.. mjList, .. mjSpriteList, .. BigUnits];
    }

    /// <summary>Every unit of the level record, by colour class and position.</summary>
    public class LayoutTileInfo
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
}
