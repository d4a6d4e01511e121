namespace LanternTiles;

/// <summary>The level files that were opened in this run.</summary>
public class Mission
{
    private readonly Dictionary<int, EditorData?> maps = [];

    /// <summary>The folder of the level files, or the path of one.</summary>
    public static string getMapPath(int? mapId = null) =>
        "Assets/Update/Data/mission/" + (mapId is null ? "" : $"{mapId}.json.txt");

    public static string? getMissionText(int mapId) => Game.ReadConfig(getMapPath(mapId));

    /// <summary>The level of a map id, always the same record; null when its file is missing or broken.</summary>
    public EditorData? parseMission(int mapId)
    {
        if (!maps.TryGetValue(mapId, out var map))
            maps[mapId] = map = Read(mapId);
        return map;
    }

    private static EditorData? Read(int mapId)
    {
        if (getMissionText(mapId) is not { } text)
            return null;
        try
        {
            return Json.Read<EditorData>(text);
        }
        catch (FormatException error)
        {
            Log.Exception(error, getMapPath(mapId));
            return null;
        }
    }
}
