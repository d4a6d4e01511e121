/*
 * Maps tile ids to the pictures of one of several tile sets and keeps the loaded sets. An id is
 * split into colour and value, these choose a file name, and the set's TileSetConfig turns that
 * into an asset path and a bundle. Sets load when first asked for through getTile and are shared
 * by id in tileInfos, while currentTileInfo holds the one that MahjongImage draws with. Clearing a
 * set drops it from tileInfos and then disposes its stacked pictures and its bundle, unless the
 * current set uses that bundle.
 */
using static LanternTiles.GameConfig;
using static LanternTiles.MahjongUnit2D;

namespace LanternTiles;

public partial class MahjongUnit2D
{
    /// <summary>The looks that tiles can have. Their numbers are stored.</summary>
    public enum TileSetId
    {
        /// <summary>
        /// The numbers count up from Classic, so Magic is 2 and Fruit 3; a new set belongs at the
        /// end, as one put in between would renumber all after it. The names matter too: bundle
        /// names and asset paths are built from them.
        /// </summary>
        Classic = 1, Magic, Fruit, Dessert, Pet, Toy, Farm, Sea, Christmas, Forest, Spring, Fashion, Summer, Food, kitchen,
        Halloween, Sport, Traffic, Furniture, Valentine, Autumn, Thanksgiving, Winter, Easter, Alchemy,
    }
}

// The tile sets: where their pictures lie, which are loaded, and which one is in use.
public partial class MahjongImage
{
    /// <summary>
    /// Goes between a set's own path and the file name, so each set brings its own copies of these
    /// pictures.
    /// </summary>
    private const string Common = "common_mj/";
    private const string DynamicPath = "/dynamic-tileset/AssetBundle/";

    /// <summary>Where a set lies.</summary>
    public class TileSetConfig
    {
        public TileSetId id;
        public string name = "";
        public string path = "";
        public string ABName = "";
        public string rootPath = "";

        /// <summary>Comes from the network, not with the game.</summary>
        public bool isDynamic;

        public string BundlePath => isDynamic ? DynamicPath : Game.AssetBundlePath;

        /// <summary>
        /// These sets share one root and differ by subfolder: "1.png" of Classic is
        /// "Assets/Update/Game/Mj/Textures/Classic/1.png" in the bundle "mj_classic".
        /// </summary>
        public static TileSetConfig CreateStatic(TileSetId id) => new()
        {
            id = id,
            name = id.ToString(),
            path = $"{id}/",
            ABName = $"mj_{id}".ToLowerInvariant(),
            rootPath = "Assets/Update/Game/Mj/Textures/",
        };

        /// <summary>
        /// The root already contains the id, so path stays empty; Magic has the bundle
        /// "dynamic-tileset-magic".
        /// </summary>
        public static TileSetConfig CreateDynamic(TileSetId id) => new()
        {
            id = id,
            name = id.ToString(),
            ABName = $"dynamic-tileset-{id}".ToLowerInvariant(),
            rootPath = $"Assets/Update/Dynamic/TileSet/Dynamic-TileSet-{id}/Textures/",
            isDynamic = true,
        };
    }

    /// <summary>A loaded set.</summary>
    public class TileInfo(TileSetConfig config)
    {
        /// <summary>
        /// Keyed by shadow, ground and face in that order, null for a part that is missing. The
        /// face may come from another set, as MahjongImage.setId allows.
        /// </summary>
        private readonly Dictionary<(Picture?, Picture?, Picture?), Picture> stacks = [];

        public TileSetConfig config { get; } = config;
        public TileSetId ID => config.id;

        /// <summary>A picture of the set by its file name.</summary>
        public Picture? getSprite(string name) => getSpriteByPath(config.path + name, config.rootPath, config.ABName);

        /// <summary>Parts of a tile as one picture, made once for all tiles that look the same.</summary>
        internal Picture? Stack(Picture? shadow, Picture? ground, Picture? face)
        {
            if (!stacks.TryGetValue((shadow, ground, face), out var whole))
            {
                Picture[] parts = [.. new[] { shadow, ground, face }.OfType<Picture>()];
                // Nothing is stored for three missing parts, so a later call looks again.
                if (parts is [])
                    return null;
                stacks[(shadow, ground, face)] = whole = Picture.Stack(parts);
            }
            return whole;
        }

        /// <summary>
        /// Frees only the stacked pictures, which this set made itself; the parts belong to the
        /// bundle. The entries stay in the dictionary, so the set must not be asked for a stack
        /// afterwards.
        /// </summary>
        internal void Dispose()
        {
            foreach (var whole in stacks.Values)
                whole.Dispose();
        }
    }

    public static readonly IReadOnlyDictionary<TileSetId, TileSetConfig> mapPath = Enum.GetValues<TileSetId>().ToDictionary(
        id => id, id => id is TileSetId.Classic or TileSetId.Pet ? TileSetConfig.CreateStatic(id) : TileSetConfig.CreateDynamic(id));

    /// <summary>The pictures of the faces of each colour, by value.</summary>
    private static readonly Dictionary<COLOR, string[]> faces = new()
    {
        [COLOR.TIAO] = Numbered(10, 11, 12, 13, 14, 15, 16, 17, 18),
        [COLOR.WAN] = Numbered(1, 2, 3, 4, 5, 6, 7, 8, 9),
        [COLOR.TONG] = Numbered(19, 20, 21, 22, 23, 24, 25, 26, 27),
        [COLOR.ZI] = Numbered(31, 32, 33, 34, 28, 29, 30),
        [COLOR.HUA] = Numbered(39, 40, 41, 42),
        [COLOR.JIJIE] = Numbered(35, 36, 37, 38),
        [COLOR.ITEM] = InCommon("mb", "fire", "item_tips", "dj_fz", "item_timer", "tg_dessert"),
        [COLOR.RUNE] = InCommon([.. Enumerable.Range(1, 15).Select(number => $"rune{number}")]),
        [COLOR.DESSERT] = InCommon("tg_1", "tg_2", "tg_3", "tg_8", "tg_9", "tg_10", "tg_11"),
        [COLOR.ROCK] = InCommon("st_1"),
        [COLOR.ITEM_REPLACE_DESSERT] = InCommon("tg_dessert"),
        [COLOR.BUBBLE] = InCommon("pp_1"),
        [COLOR.BOSS] = InCommon("tg_4_1"),
        [COLOR.MAGIC] = InCommon("tg_4", "tg_5", "tg_6", "tg_7", "tg_4_1", "tg_5_1", "tg_6_1", "tg_7_1"),
    };

    /// <summary>
    /// Holds only sets that loaded; one that failed is tried again at the next request.
    /// </summary>
    private static readonly Dictionary<TileSetId, TileInfo> tileInfos = [];
    private static TileInfo? currentTileInfo;

    /// <summary>The set in use, Classic when none was chosen.</summary>
    public static TileInfo? CurrentTileInfo
    {
        get
        {
            // Stays null if Classic can't be loaded either, which is why readers check for null,
            // and the next read tries again.
            if (currentTileInfo is null)
                SelectTile(TileSetId.Classic);
            return currentTileInfo;
        }
        set => currentTileInfo = value;
    }

    /// <summary>Takes a set into use. False when it can't be loaded.</summary>
    public static bool SelectTile(TileSetId tileID)
    {
        // A failure also drops the set used before, so the next read of CurrentTileInfo falls back
        // to Classic.
        currentTileInfo = getTile(tileID);
        return currentTileInfo is not null;
    }

    public static TileInfo? getTile(TileSetId tileID)
    {
        // When the set is neither stored nor loadable, info is still the null that TryGetValue
        // left.
        if (!tileInfos.TryGetValue(tileID, out var info) && loadTile(tileID) is { } loaded)
            tileInfos[tileID] = info = loaded;
        return info;
    }

    /// <summary>
    /// Makes a new TileInfo at each call and doesn't store it; getTile is the way to the shared
    /// one.
    /// </summary>
    public static TileInfo? loadTile(TileSetId selectedId)
    {
        return !mapPath.TryGetValue(selectedId, out var config) // chosen in a newer game, on another computer
            || Game.loadAssetBundle(config.ABName, config.BundlePath, config.isDynamic, ignoreNull: config.isDynamic) is null
            ? null
            : new TileInfo(config);
    }

    /// <summary>Forgets a set, with its bundle unless that is in use.</summary>
    public static void ClearTile(TileSetId tileID)
    {
        // Asks the field, not the property, which could load Classic just to compare names.
        if (tileInfos.Remove(tileID, out var info) && info.config.ABName != currentTileInfo?.config.ABName)
            Unload(info);
    }

    /// <summary>Forgets all sets but the current one.</summary>
    public static void ClearUnusedTiles()
    {
        // The ids are copied first because ClearTile removes entries from the dictionary they come
        // from.
        foreach (var tileID in tileInfos.Keys.Where(id => id != currentTileInfo?.ID).ToArray())
            ClearTile(tileID);
    }

    private static void Unload(TileInfo info)
    {
        info.Dispose();
        Game.unloadAssetBundleHard(info.config.ABName);
    }

    /// <summary>The set can be loaded.</summary>
    public static bool isTileExist(int tileID) =>
        mapPath.TryGetValue((TileSetId)tileID, out var config) && Game.isAssetBundleFileExist(config.ABName, config.BundlePath, config.isDynamic);

    /// <summary>The bundles of the sets that come from the network, for the scripts.</summary>
    public static string GetAllDynamicTileSetABNamesJson() =>
        Json.Write(new BundleNames { names = [.. mapPath.Values.Where(config => config.isDynamic).Select(config => config.ABName)] });

    private class BundleNames
    {
        public string[] names = [];
    }

    /// <summary>The face of a tile id.</summary>
    public static Picture? getSpriteById(int id) => getSpriteById(id, CurrentTileInfo);

    public static Picture? getSpriteById(int id, TileSetId tileID) => getSpriteById(id, getTile(tileID));

    private static Picture? getSpriteById(int id, TileInfo? tileInfo)
    {
        // Values count from 1: value 5 of ZI takes names[4], "28.png". A value beyond the colour's
        // list throws, unlike an unknown colour, which is logged and gives null.
        var (color, value) = getColorAndValue(id);
        if (tileInfo is null)
            Util.Log("mj sprite don`t exist!!!!!!!!!!!", LogLevel.Error);
        else if (!faces.TryGetValue((COLOR)color, out var names))
            Util.LogF(LogLevel.Error, "mj sprite don`t exist color:{0}!!!!!!!!!!!", color);
        else
            return tileInfo.getSprite(names[value - 1]);
        return null;
    }

    /// <summary>What the face of a tile id lies on.</summary>
    public static Picture? getBGSpriteById(int id) => CurrentTileInfo?.getSprite(Common + groundOf(id));

    public static Picture? getBGSpriteById(int id, TileSetId tileID) => getTile(tileID)?.getSprite(Common + groundOf(id));

    /// <summary>
    /// The first arm that fits wins, so the single ids stand before the colours, and MAGIC from
    /// MagicSpecial1 up before the rest of MAGIC. MahjongImage.Draw also asks with id 0 while a
    /// tile has no ground yet.
    /// </summary>
    private static string groundOf(int id) => getColor(id) switch
    {
        _ when id == (int)ITEM_TABLET.WAND => "fzmjd.png",
        _ when id == (int)ITEM_TABLET.DESSERT => "mjd.png",
        COLOR.ITEM => "tsmjd.png",
        COLOR.RUNE => "fwmjd.png",
        COLOR.ROCK => "stmjd.png",
        COLOR.BUBBLE => "ppmjd.png",
        COLOR.MAGIC when id >= (int)MAGIC.MagicSpecial1 => "ysmjd.png",
        COLOR.MAGIC or COLOR.BOSS => "mfmjd.png",
        _ => "mjd.png",
    };

    public static Picture? getBackSprite() => CurrentTileInfo?.getSprite(Common + "pbm.png");

    /// <summary>Darkens a tile.</summary>
    public static Picture? getMaskSprite() => CurrentTileInfo?.getSprite(Common + "cover.png");

    public static Picture? getSpriteByPath(string subPath, string rootPath, string ABName) =>
        Game.loadAssetS<Picture>(rootPath + subPath, ABName);

    /// <summary>
    /// Keeps the order given, which is what ties a file to a tile value.
    /// </summary>
    private static string[] Numbered(params int[] numbers) => [.. numbers.Select(number => $"{number}.png")];
    private static string[] InCommon(params string[] names) => [.. names.Select(name => $"{Common}{name}.png")];
}
