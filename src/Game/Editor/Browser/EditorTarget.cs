namespace LanternTiles;

/// <summary>The map pool: all maps that designers have, nine at a time.</summary>
public sealed partial class EditorTarget : Behaviour
{
    private readonly LevelGrid lstLevels = null!;
    private readonly Node goClipboard = null!;
    private readonly Button btnPrevPage = null!, btnNextPage = null!, btnJumpPage = null!;
    private readonly Button btnGenerateMeta = null!, btnExportMission = null!, btnReset = null!, btnSortLevel = null!;
    private readonly TextField inputJump = null!;
    private readonly Text txtTotalPage = null!, txtNoMap = null!;
    private readonly Toggle toggleAutoSort = null!;
    private readonly EditorChapter editorChapter = null!;

    private List<MapInfo> levels = [], realLevels = [];
    private int page;

    /// <summary>The maps that the filters let through.</summary>
    public IReadOnlyList<MapInfo> RealLevels => realLevels;

    private static MapEditorScene2D editor => MapEditorScene2D.getInstance()!;

    private int LastPage => Math.Max(realLevels.Count - 1, 0) / LevelGrid.PAGE_SIZE;

    protected override void Started()
    {
        initMeta();
        initFilters();
        initEvents();
        editor.updateWorkDirectory("");
        updateLevels();
        updateFilter();
        editorChapter.init(this);
        editor.ChaptersChanged += RefreshPage;
    }

    protected override void Destroyed() => EditorMap.OnMapSaved -= OnMapSaved;

    private void initEvents()
    {
        EditorMap.OnMapSaved += OnMapSaved;
        editor.ChaptersShown += RefreshPage;
        btnPrevPage.Clicked = () => switchPage(page - 1, forceUpdate: true);
        btnNextPage.Clicked = () => switchPage(page + 1, forceUpdate: true);
        btnJumpPage.Clicked = () =>
        {
            if (int.TryParse(inputJump.Text, out var number))
                switchPage(number, forceUpdate: true);
        };
        btnGenerateMeta.Clicked = () => RefreshAfter(generateMeta);
        btnExportMission.Clicked = askForExport;
        btnReset.Clicked = resetFilter;
        btnSortLevel.Clicked = () =>
        {
            if (toggleAutoSort.IsOn)
                return;
            sortLevels();
            updateFilter();
        };
        toggleAutoSort.Changed += isOn =>
        {
            if (isOn)
                RefreshPage();
        };
    }

    /// <summary>Shows the same page again, with what the files hold and are called by now.</summary>
    public void RefreshPage()
    {
        Util.Log("target refresh");
        followTables();
        updateLevels();
        applyFilter();
        switchPage(Math.Clamp(page, 0, LastPage), forceUpdate: true);
    }

    /// <summary>Does something that may change any level.</summary>
    public void RefreshAfter(Action change)
    {
        change();
        RefreshPage();
        editorChapter.RefreshPage();
    }

    public void switchPage(int pageID, bool forceUpdate)
    {
        if (pageID < 0 || pageID == page && !forceUpdate)
            return;
        if (pageID > LastPage)
        {
            Util.LogF(LogLevel.Warning, "unexpect page: {0}, level count: {1}", pageID, realLevels.Count);
            return;
        }
        page = pageID;
        inputJump.Text = $"{page}";
        lstLevels.Show(page, realLevels, GetLevelConfig, goClipboard);
    }

    private void updateLevels()
    {
        levels = [.. FindMaps(PoolFolder)];
        if (toggleAutoSort.IsOn)
            sortLevels();
    }

    /// <summary>None without the folder.</summary>
    public static IEnumerable<MapInfo> FindMaps(string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + MapInfo.MapFileSubfix).Select(file => new MapInfo(file)) : [];

    private void sortLevels() => levels.Sort(levelSorter);

    private static int levelSorter(MapInfo a, MapInfo b)
    {
        var order = string.Compare(a.NamePrefix, b.NamePrefix, StringComparison.OrdinalIgnoreCase);
        return order != 0 ? order : a.Index.CompareTo(b.Index);
    }

    /// <summary>
    /// Whether work would be lost when this file is replaced: the map isn't empty, and no other file has the same. For a map of the
    /// pool the level that plays it doesn't count, as that file is replaced too.
    /// </summary>
    public bool IsOnlyOne(MapInfo mapID)
    {
        if (MapEditorScene2D.getMapDataWrap(mapID) is not { data.units.Length: > 0 } map)
            return false;
        var others = IsIn(PoolFolder, mapID) ? FindMaps(PoolFolder) : FindMaps(PoolFolder).Concat(FindMaps(GameFolder));
        return !others.Any(other => other.Path != mapID.Path && MapEditorScene2D.getMapDataWrap(other)?.jsonStr == map.jsonStr);
    }

    /// <summary>Puts a copy in the place of another map. A file of the pool keeps its guid: with that of the copy both would be one map.</summary>
    public static void Replace(MapInfo target, EditorData map)
    {
        var copy = map.ShallowCopy();
        if (IsIn(PoolFolder, target) && MapEditorScene2D.getMapData(target) is { } old)
            copy.guid = old.guid;
        EditorMap.saveMap(target, copy);
    }

    /// <summary>
    /// The file of a map of the pool that has got another name. Null while the map is where it was, and when no file has it.
    /// </summary>
    public static MapInfo? FindRenamed(MapInfo mapID, string guid)
    {
        return IsIn(PoolFolder, mapID) && !IsMap(mapID) ? FindMaps(PoolFolder).FirstOrDefault(IsMap) : null;

        bool IsMap(MapInfo file) => MapEditorScene2D.getMapData(file)?.guid == guid;
    }

    /// <summary>The map's name in the pool belongs to another one by now.</summary>
    public static bool HasLostName(MapInfo mapID, string guid) =>
        IsIn(PoolFolder, mapID) && MapEditorScene2D.getMapData(mapID) is { } map && map.guid != guid;

    /// <summary>
    /// The file of a map in the pool. After a merge its name may belong to another map. Null when no file has the map.
    /// </summary>
    private static MapInfo? FindMap(MapMetaUnit map)
    {
        var named = editor.getMapInfo(map.path, PoolFolder);
        return MapEditorScene2D.getMapData(named)?.guid == map.guid ? named : FindRenamed(named, map.guid);
    }

    /// <summary>A map as it is by now, whatever its file is called. Null when it is gone.</summary>
    public EditorData? ReadNewest(string guid, MapInfo mapID)
    {
        var poolMap = mapMeta.GetUnit(guid) is { } unit ? FindMap(unit) : null;
        var map = MapEditorScene2D.getMapData(poolMap ?? mapID);
        return map?.guid == guid ? map : null;
    }
}
