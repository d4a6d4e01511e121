namespace LanternTiles;

// How a map gets into its file, and how it is left.
public partial class EditorMap
{
    private readonly TextField inputSetMission = null!;
    private readonly Template pbDialog = null!;

    /// <summary>What the map was when it was opened or saved last.</summary>
    private string savedContent = "";

    /// <summary>Told after each map that was written, with the text of its file.</summary>
    public static event Action<MapInfo, EditorData, string>? OnMapSaved;

    /// <summary>Says which rule a level breaks first. Empty for a legal one.</summary>
    /// <param name="data">The level.</param>
    /// <param name="nullableStrict">All that the level holds must be among its goals; as the editor is set when left out.</param>
    public static string checkMapLegal(EditorData data, bool? nullableStrict = null) =>
        LevelLegality.checkMapLegal(data, nullableStrict ?? MapEditorScene2D.getInstance()?.config.testConfig.IsStrictModeCheck ?? true);

    /// <summary>Writes a map. False, with the reason in the log, when the game can't play it or the disk refuses it.</summary>
    public static bool saveMap(MapInfo mapID, EditorData data)
    {
        if (checkMapLegal(data) is { Length: > 0 } fault)
        {
            Util.LogF(LogLevel.Error, "save map:{0}, {1}", mapID, fault);
            return false;
        }
        if (data.guid == "")
            data.guid = $"{Guid.NewGuid()}";
        var text = Json.Write(data);
        Util.LogF("save map:{0} path:{1} content: {2}", mapID, mapID.Path, text);
        if (!MapEditorScene2D.trySaveFile(mapID.Path, text, $"save map:{mapID}"))
            return false;
        MapEditorScene2D.removeMapCache(mapID);
        OnMapSaved?.Invoke(mapID, data, text);
        return true;
    }

    public void save()
    {
        if (isFileNewer())
            followFile();
        else
            write();
    }

    /// <summary>False when the map could not be written.</summary>
    private bool write()
    {
        if (dump() is not { } data)
            return false;
        var isWritten = saveMap(mapID, data);
        if (isWritten)
        {
            clearModifyMark(clearHistory: false);
            noteSaved();
            EditorLogger.Tell($"saved: {mapID.Path}");
        }
        updateStarScore(data);
        updateEditorBaseTextInfo();
        return isWritten;
    }

    /// <summary>Saves under a new name and goes on with that map.</summary>
    public void saveAs()
    {
        MapEditorScene2D.removeMapCache(mapID); // the board goes on with its units, which now belong to the new map
        var old = (mapID, cache.guid);
        (mapID, cache.guid) = (editor.getNewMapInfo(), $"{Guid.NewGuid()}");
        if (write())
            return;
        (mapID, cache.guid) = old;
        updateEditorBaseTextInfo();
    }

    /// <summary>Puts a copy of the map in as a new level of the game.</summary>
    public void setMission()
    {
        var number = Util.parseInt(inputSetMission.Text);
        var target = editor.getMapInfo($"{number}", MapEditorScene2D.findDefaultMapDirectory()); // "07" is level 7
        if (Path.GetDirectoryName(mapID.Path) == Path.GetDirectoryName(target.Path))
            Util.Log("设置关卡不可用于章节内关卡 (this is a level of the game already)", LogLevel.Error);
        else if (!target.IsLevel)
            Util.LogF(LogLevel.Error, "设置关卡参数错误: {0} (a level is called by a number from 1)", inputSetMission.Text);
        else if (File.Exists(target.Path))
            Util.LogF(LogLevel.Error, "设置关卡已存在: {0} (there is such a level already)", number);
        else if (dump() is { } data)
        {
            if (!saveMap(target, data))
                return;
            noteFileTime(); // saving the level has written the map of the pool, too
            EditorLogger.Tell($"level {number} is there: {target.Path}");
        }
    }

    // --- Leaving a map

    /// <summary>Asks before something that leaves a changed map.</summary>
    public Action wrapExitAction(Action cb) => () =>
    {
        if (!HasUnsavedWork())
            cb();
        else
            showDialog("提示", "当前关卡未保存\nNot saved yet", "保存 Save", "退出 Leave without saving", save, () =>
            {
                MapEditorScene2D.removeMapCache(mapID); // its units have been worked on
                cb();
            });
    };

    /// <summary>The count of edits may be back at 0 though the map differs, and doesn't know of the settings.</summary>
    private bool HasUnsavedWork() => isModified || savedContent != WriteContent();

    /// <summary>The window closes at once when nothing would be lost, or after the question.</summary>
    private bool MayClose()
    {
        if (!Node.IsActiveInTree || !HasUnsavedWork())
            return true;
        if (Time.Scale > 0)
            wrapExitAction(Loop.Quit)();
        return false;
    }

    /// <summary>Asks a question. Time stands still until it is answered.</summary>
    public void showDialog(string title, string message, string ok, string cancel, Action? okCb, Action? cancelCb)
    {
        var timeScale = Time.Scale;
        Time.Scale = 0;
        Util.showView(pbDialog)!.Get<EditorDialog>()!.init(title, message, ok, cancel, isOk =>
        {
            Time.Scale = timeScale;
            (isOk ? okCb : cancelCb)?.Invoke();
        });
    }

    private void noteSaved()
    {
        savedContent = WriteContent();
        noteFileTime();
    }

    /// <summary>The map as text, without the results of tests; empty while a field can't be read, which differs from every map.</summary>
    private string WriteContent()
    {
        if (dump() is not { } data)
            return "";
        (data.passRate, data.genRate, data.prebuildInfo) = (0, 0, null);
        data.units = [.. data.units.Select(PlainCopy).OrderBy(unit => (unit.y, unit.x, unit.z, unit.v))];
        return Json.Write(data);

        static EditorMJUnit PlainCopy(EditorMJUnit unit) => new(unit.pos, unit.v, unit.param, unit.flopBackForver);
    }
}
