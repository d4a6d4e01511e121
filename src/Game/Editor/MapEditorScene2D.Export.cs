/*
 * Writes one CSV row of counts and settings for each map, and takes the settings from such a table
 * back into the map files. On the way out each map is read through the cache of getMapData,
 * measured by exportMapInfo and turned into text by ExportInfo. On the way back a row is parsed
 * into an ExportInfo, whose BaseEditorData part goes onto a copy of the map's record, which is
 * then saved. GetLevelTable names the table for both ways, so an import finds what an export with
 * the same isChapter wrote.
 */
using System.Globalization;
using static LanternTiles.GameConfig;

namespace LanternTiles;

// Levels to a spreadsheet and back.
public partial class MapEditorScene2D
{
    /// <summary>
    /// Asking for a path already makes the folder, through MakeFolder, so even a check for an
    /// existing table can create it.
    /// </summary>
    private static string InExportFolder(string file) => Path.Combine(MakeFolder(ExportPath), file);

    /// <summary>
    /// Keeps the two sets apart in one folder: "LevelInfo.csv" becomes "ChapterLevelInfo.csv" for
    /// the game's levels.
    /// </summary>
    private static string getExportFileName(string name, bool isChapter) => isChapter ? "Chapter" + name : name;

    private static string GetLevelTable(bool isChapter) => InExportFolder(getExportFileName("LevelInfo.csv", isChapter));

    /// <summary>All levels of the game, or all maps of the pool, by their names; which order the system lists them in is up to it.</summary>
    private IReadOnlyList<MapInfo> FindMaps(bool isChapter) =>
    [
        .. EditorTarget.FindMaps(findMapDirectory(isChapter)).Where(map => map.IsLevel || !isChapter)
            .OrderBy(map => map.Name.Length).ThenBy(map => map.Name, StringComparer.Ordinal),
    ];

    /// <summary>Writes a line for each map of the folder.</summary>
    public void ExportAllMaps(bool isChapter)
    {
        var path = GetLevelTable(isChapter);
        // ToLookup reads every map at once and splits them by whether they could be read. A key
        // without maps gives an empty sequence, so neither side needs a check.
        var maps = FindMaps(isChapter).ToLookup(map => getMapData(map) is not null);
        var rows = maps[true].Select(map => $"{exportMapInfo(map, getMapData(map)!)}");
        // The empty last item ends the text with a line break, which ReadAllLines doesn't return
        // as a further row on import.
        if (!trySaveFile(path, string.Join('\n', [ExportInfo.CsvTitle, .. rows, ""]), "export"))
            return;
        EditorLogger.Tell($"批量导出关卡信息： {path} (levels exported)");
        if (maps[false].Any())
            Util.LogF(LogLevel.Error, "damaged and so not among them: {0}", string.Join(", ", maps[false]));
    }

    /// <summary>Writes a file for one map.</summary>
    public void exportMap(MapInfo mapID, EditorData data, bool isChapter)
    {
        // A file of its own for one map; ImportAllMaps reads only the common table.
        var path = InExportFolder(getExportFileName($"Level{mapID}Info.csv", isChapter));
        if (trySaveFile(path, $"{ExportInfo.CsvTitle}\n{exportMapInfo(mapID, data)}", "export"))
            EditorLogger.Tell($"导出关卡信息： {path} (level exported)");
    }

    public static ExportInfo exportMapInfo(MapInfo mapID, EditorData data)
    {
        var (left, right, bottom, top, layer) = calBoundary(data.units);
        // Kinds are counted by tile id, except FlopNum, which counts a flag of the unit.
        // RuneTypeNum counts different ids: runes with ids 5, 5 and 7 give RuneNum 3 and
        // RuneTypeNum 2.
        var info = new ExportInfo
        {
            FileName = mapID.Name,
            Width = right - left,
            Height = top - bottom,
            MaxLayer = layer,
            CommonNum = Count(id => isCommonMJ(id) || isEmptyMj(id)),
            ItemNum = Count(isItem),
            ItemWandNum = Count(id => id == (int)ITEM_TABLET.WAND),
            RuneNum = Count(isRune),
            RuneTypeNum = data.units.Where(unit => isRune(unit.v)).Distinct(unitValueCmp).Count(),
            SpriteSmallNum = Count(id => id == (int)SPRITE.SpriteSmall),
            SpriteBigNum = Count(id => id == (int)SPRITE.SpriteBig),
            GoblinSmallNum = Count(id => id == (int)GOBLIN.GoblinSmall),
            GoblinMidNum = Count(id => id == (int)GOBLIN.GoblinMid),
            GoblinBigNum = Count(id => id == (int)GOBLIN.GoblinBig),
            IcingHalfNum = Count(id => id == (int)ICING.IcingHalf),
            IcingHalfVerticalNum = Count(id => id == (int)ICING.IcingHalfVertical),
            IcingFullNum = Count(id => id == (int)ICING.IcingFull),
            RockNum = Count(isRock),
            ArmourNum = Count(isArmour),
            GhostSmallNum = Count(id => id == (int)GHOST.GhostSmall),
            GhostBigNum = Count(id => id == (int)GHOST.GhostBig),
            ArmourerNum = Count(id => id == (int)ARMOURER.Armourer),
            FlopNum = data.units.Count(unit => unit.flopBackForver),
        };
        // Needs the counts above, so it can't stand in the initializer. Sprites, goblins, icing,
        // rocks and the like aren't added.
        info.UnitNum = info.CommonNum + info.ItemNum + info.RuneNum;
        CopyHelper.CopyParent<BaseEditorData>(info, data);
        // A shorter array is replaced whole, not filled up: [5, 8] becomes [0, 0, 0].
        if (info.star.Length < 3)
            info.star = [0, 0, 0];
        return info;

        int Count(Predicate<int> isKind) => data.units.Count(unit => isKind(unit.v));
    }

    /// <summary>How far units reach, in cells, and their highest layer. All 0 without units.</summary>
    public static (int Left, int Right, int Bottom, int Top, int Layer) calBoundary(IReadOnlyCollection<EditorMJUnit> units)
    {
        // Without this the starting values below would come back, and right - left would overflow
        // to 1.
        if (units.Count == 0)
            return default;
        var (left, right, bottom, top, layer) = (int.MaxValue, int.MinValue, int.MaxValue, int.MinValue, 0);
        foreach (var unit in units)
        {
            // A unit reaches w and l to both sides of its middle. With w = 1, units at x = 4 and x
            // = 6 give left 3 and right 7, a width of 4.
            getMJWL(unit.v, out var w, out var l);
            (left, right) = (Math.Min(left, unit.x - w), Math.Max(right, unit.x + w));
            (bottom, top) = (Math.Min(bottom, unit.z - l), Math.Max(top, unit.z + l));
            layer = Math.Max(layer, unit.y);
        }
        return (left, right, bottom, top, layer);
    }

    // --- Back again

    /// <summary>Asks before it imports: an old table takes back all that was set since.</summary>
    public void askForImport(bool isChapter)
    {
        var table = new FileInfo(GetLevelTable(isChapter));
        if (!table.Exists)
        {
            ImportAllMaps(isChapter); // which tells that there is none
            return;
        }
        var date = table.LastWriteTime.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        map.showDialog("From CSV", $"All maps get the settings that they have in the table\nof {date}.",
            "Take them over", "Cancel", () => ImportAllMaps(isChapter), null);
    }

    /// <summary>Gives each level the settings that its line has now.</summary>
    public void ImportAllMaps(bool isChapter)
    {
        var path = GetLevelTable(isChapter);
        if (!File.Exists(path))
        {
            Util.LogF(LogLevel.Error, "ImportAllMaps: file:{0} don`t exist", path);
            return;
        }
        var line = "";
        try
        {
            // Skips the title. Each row is saved before the next is read, so an error that ends
            // the loop leaves the earlier rows taken over; line keeps the current row for the log.
            foreach (var row in File.ReadAllLines(path).Skip(1))
                ImportMapInfo(line = row, findMapDirectory(isChapter));
            EditorLogger.Tell($"settings taken over from {path}");
        }
        catch (FormatException error)
        {
            Util.LogF(LogLevel.Error, "ImportMapInfo: {0} in {1}", error.Message, line);
        }
        catch (IOException error) // a spreadsheet still has it open
        {
            Util.LogF(LogLevel.Error, "ImportAllMaps: {0}", error.Message);
        }
    }

    /// <summary>Raises an error that names the column whose number can't be read.</summary>
    public void ImportMapInfo(string line, string? directory = null)
    {
        var info = new ExportInfo();
        if (!info.FromString(line))
        {
            Util.LogF(LogLevel.Error, "ImportMapInfo: unexpect info: {0}", line);
            return;
        }
        var map = getMapInfo(info.FileName, directory);
        if (getMapData(map)?.ShallowCopy() is not { } data) // the known record stays as it is when the new one is refused
        {
            // getMapData gives null both for a missing and for an unreadable file; only
            // File.Exists tells which it was.
            Util.LogF(LogLevel.Error, File.Exists(map.Path) ? "ImportMapInfo: illegal map file: {0}:{1}" : "ImportMapInfo: unexist map file: {0}:{1}", map, info.FileName);
            return;
        }
        // The target comes first, the other way round than in exportMapInfo. The counts in the row
        // have no effect on the map.
        CopyHelper.CopyParent<BaseEditorData>(data, info);
        EditorMap.saveMap(map, data);
    }
}
