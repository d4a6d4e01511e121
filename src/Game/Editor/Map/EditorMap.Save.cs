namespace LanternTiles;

// How a map gets into its file.
public partial class EditorMap
{
    /// <summary>Told after each map that was written, with the text of its file.</summary>
    public static event Action<MapInfo, EditorData, string>? OnMapSaved;

    /// <summary>Writes a map. One that the game can't play is refused, with the reason in the log.</summary>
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
        MapEditorScene2D.saveFile(mapID.Path, text);
        MapEditorScene2D.removeMapCache(mapID);
        OnMapSaved?.Invoke(mapID, data, text);
        return true;
    }
}
