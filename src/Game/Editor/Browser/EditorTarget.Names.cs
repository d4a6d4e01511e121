namespace LanternTiles;

// A map of the pool is called after its goals and what it holds: "Rune-Sprite_Icing-Ghost_12".
public partial class EditorTarget
{
    private const string LEVEL_SPLIT = MapInfo.LevelSplit, LEVEL_INNER_SPLIT = "-", LEVEL_NAME_UNKNOW = "Unknow";

    /// <summary>What a map can hold, in the order of its name.</summary>
    private static readonly (string Name, Predicate<int> Condi)[] attributeNameInfos =
    [
        ("Icing", GameConfig.isIcing),
        ("Rock", GameConfig.isRock),
        ("Armour", GameConfig.isArmour),
        ("Ghost", GameConfig.isGhost),
        ("Armourer", GameConfig.isArmourer),
    ];

    public static string getLevelModeName(IEnumerable<int> modes) =>
        string.Join(LEVEL_INNER_SPLIT, modes.Order().Select(mode => (MissionMode)mode));

    public static string getLevelAttributeName(EditorData data) =>
        getLevelAttributeName(attributeNameInfos.Where(info => data.units.Any(unit => info.Condi(unit.v))).Select(info => info.Name));

    private static string getLevelAttributeName(IEnumerable<string> names) => string.Join(LEVEL_INNER_SPLIT, names);

    /// <summary>The name for a map, with the next free number. On Windows and macOS "normal_7" and "Normal_7" are one file.</summary>
    public static string getLevelName(EditorData data)
    {
        var modes = data.modes.Length > 0 ? getLevelModeName(data.modes) : LEVEL_NAME_UNKNOW;
        var attributes = getLevelAttributeName(data);
        var prefix = attributes == "" ? modes : modes + LEVEL_SPLIT + attributes;
        return $"{prefix}{LEVEL_SPLIT}{getLevelIndex(prefix)}";
    }

    /// <summary>The next free name like that of a map.</summary>
    public static MapInfo FindFreeName(MapInfo mapID) =>
        editor.getMapInfo($"{mapID.NamePrefix}{LEVEL_SPLIT}{getLevelIndex(mapID.NamePrefix)}", PoolFolder);

    private static int getLevelIndex(string prefix) =>
        FindMaps(PoolFolder).Where(map => map.NamePrefix.Equals(prefix, StringComparison.OrdinalIgnoreCase))
            .Select(map => map.Index + 1).DefaultIfEmpty(0).Max();
}
