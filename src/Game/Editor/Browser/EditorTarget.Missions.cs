namespace LanternTiles;

// Each map that is saved passes here: a map of the pool is called after what it holds, and the level that plays it gets
// its file. A level that is saved gets its map in the pool.
public partial class EditorTarget
{
    private bool isInGenerateMeta;

    private static string GameFolder => MapEditorScene2D.findDefaultMapDirectory();

    private static string PoolFolder => MapEditorScene2D.MakeFolder(MapEditorScene2D.MissionPath);

    public void OnMapSaved(MapInfo mapID, EditorData data, string content)
    {
        if (!canNote())
            return;
        if (IsIn(GameFolder, mapID))
        {
            if (data.guid == "")
                return;
            generateOneMeta(mapID);
        }
        else if (!NotePoolMap(mapID, data, getMD5(content)))
        {
            return;
        }
        saveMeta(true);
    }

    private static bool IsIn(string folder, MapInfo mapID) =>
        Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) == Path.GetDirectoryName(Path.GetFullPath(mapID.Path));

    /// <summary>False when nothing has changed.</summary>
    private bool NotePoolMap(MapInfo mapID, EditorData data, string md5)
    {
        RenameByContent(mapID, data);
        if (mapMeta.GetUnit(data.guid) is not { } unit)
        {
            unit = new MapMetaUnit { guid = data.guid, md5 = md5, path = mapID.RelativePath };
            mapMeta.EnsureUnitExist(data.guid, unit);
            historyMeta.AddUnit(unit);
            return true;
        }
        if (unit.md5 == md5 && unit.path == mapID.RelativePath)
            return false;
        var hadLevelChanged = missionMeta.tryGetUnit(unit.guid, out int levelID) && HasChangedOutside(levelID);
        (unit.md5, unit.path) = (md5, mapID.RelativePath);
        historyMeta.UpdateUnit(unit);
        if (hadLevelChanged && HasChangedOutside(levelID)) // the level is neither the old map nor the one saved just now
            askToReplace(levelID);
        else
            tryOverwriteMission(unit.guid, needSaveMeta: false);
        return true;
    }

    private void askToReplace(int levelID) => editor.map.showDialog(
        $"Replace level {levelID} too?", "Somebody else has changed it\nsince this map was saved last.", "Replace it", "Keep it",
        () => RefreshAfter(() => tryOverwriteMission(levelID, needSaveMeta: true)), null);

    /// <summary>Calls the map's file after what the map holds. An editor that has the map open goes on with the new name.</summary>
    private void RenameByContent(MapInfo mapID, EditorData data)
    {
        var target = editor.getMapInfo(getLevelName(data), PoolFolder);
        if (target.NamePrefix == mapID.NamePrefix)
            return;
        Util.LogF("old: {0}\nnew:{1}", mapID.RelativePath, target.RelativePath);
        File.Move(mapID.Path, target.Path);
        MapEditorScene2D.removeMapCache(mapID);
        MapEditorScene2D.removeMapCache(target);
        editor.map.follow(mapID.Path, target.Path);
        mapID.Path = target.Path;
    }

    // --- From the game into the pool

    public void generateMeta()
    {
        if (!canNote())
            return;
        isInGenerateMeta = true;
        try
        {
            foreach (var map in FindMaps(GameFolder).OrderBy(map => map.Index))
                generateOneMeta(map);
        }
        finally
        {
            isInGenerateMeta = false;
        }
        saveMeta(true);
    }

    /// <summary>Takes a level into the pool. False when there is none, or when its map can't be played.</summary>
    public bool generateOneMeta(MapInfo mapID)
    {
        if (!mapID.IsLevel || MapEditorScene2D.getMapDataWrap(mapID) is not { } level)
            return false;
        if (level.data.guid == "" && !EditorMap.saveMap(mapID, level.data))
            return false;
        var (data, text) = MapEditorScene2D.getMapDataWrap(mapID)!;
        missionMeta.updateUnit(data.guid, FindLevelID(mapID));
        if (mapMeta.GetUnit(data.guid) is not { } unit)
            return SaveAsNew();
        if (FindMap(unit) is { } poolMap)
            return unit.md5 == getMD5(text) || EditorMap.saveMap(poolMap, data);
        var former = editor.getMapInfo(unit.path, PoolFolder); // free, that of another map, or damaged, which saving leaves alone
        return MapEditorScene2D.getMapData(former) is null ? EditorMap.saveMap(former, data) : SaveAsNew();

        bool SaveAsNew() => EditorMap.saveMap(editor.getMapInfo(getLevelName(data), PoolFolder), data);
    }

    /// <summary>The level of the chapters that plays a file, else the number of the map.</summary>
    private static int FindLevelID(MapInfo mapID)
    {
        var mission = Game.getInstance().missionConfig.units.FirstOrDefault(unit => unit.MapID == $"{mapID.Index}");
        return mission is null ? mapID.Index : Util.parseInt(mission.LevelID);
    }

    // --- From the pool into the game

    /// <summary>Asks before levels are replaced that have changed outside the editor, as a pull changes them.</summary>
    private void askForExport()
    {
        if (!canNote())
            return;
        var levels = Game.getInstance().missionConfig.units.Select(mission => mission.LevelID);
        string[] changed = [.. levels.Where(level => HasChangedOutside(Util.parseInt(level)))];
        if (changed.Length == 0)
        {
            RefreshAfter(exportMission);
            return;
        }
        var some = string.Join(", ", changed.Take(8)) + (changed.Length > 8 ? " ..." : "");
        editor.map.showDialog("Replace changed levels?", $"Somebody else has changed them since their\nmaps were saved: {some}",
            "Replace them", "Cancel", () => RefreshAfter(exportMission), null);
    }

    /// <summary>The file of a level isn't that of its map, as the editor would have left it.</summary>
    private bool HasChangedOutside(int levelID) =>
        tryGetMapMeta(levelID) is { } map && MapEditorScene2D.getMapDataWrap(FindFile(levelID)) is { } level && getMD5(level.jsonStr) != map.md5;

    public void exportMission()
    {
        if (!canNote())
            return;
        foreach (var mission in Game.getInstance().missionConfig.units)
        {
            var mapID = editor.getMapInfo(mission.MapID, GameFolder);
            if (MapEditorScene2D.getMapDataWrap(mapID) is not null)
                tryOverwriteMission(Util.parseInt(mission.LevelID), needSaveMeta: false);
        }
        saveMeta(true);
    }

    public void tryOverwriteMission(string guid, bool needSaveMeta)
    {
        if (missionMeta.tryGetUnit(guid, out int levelID))
            tryOverwriteMission(levelID, needSaveMeta);
    }

    /// <summary>The file that a level plays.</summary>
    private static MapInfo FindFile(int levelID) => editor.getMapInfo(FindMission(levelID)?.MapID ?? $"{levelID}", GameFolder);

    /// <summary>Gives a level the file of its map, unless it has that already.</summary>
    public void tryOverwriteMission(int levelID, bool needSaveMeta)
    {
        var level = FindFile(levelID);
        var file = MapEditorScene2D.getMapDataWrap(level);
        if (!missionMeta.tryGetUnit(levelID, out string guid))
        {
            if (file is { data.guid: not "" } && !hasLevelID(file.data.guid)) // else another level plays that map by now
                Register(file.data.guid);
            return;
        }
        if (mapMeta.GetUnit(guid) is not { } unit)
        {
            Util.LogF(LogLevel.Warning, "mission {0}, need update, but no map {1}", levelID, guid);
            return;
        }
        if (file?.data.guid == guid && getMD5(file.jsonStr) == unit.md5)
            return;
        Register(guid);
        if (FindMap(unit) is not { } poolMap)
        {
            Util.LogF(LogLevel.Warning, "mission {0}, need update, but no map {1}, path:{2}", levelID, guid, unit.path);
            return;
        }
        if (!MapEditorScene2D.trySaveFile(level.Path, File.ReadAllText(poolMap.Path), $"mission {levelID}"))
            return;
        MapEditorScene2D.removeMapCache(level);
        Util.LogF("mission {0} update: {1}", levelID, poolMap.Path);

        void Register(string map)
        {
            missionMeta.updateUnit(map, levelID);
            if (needSaveMeta)
                saveMeta(true);
        }
    }
}
