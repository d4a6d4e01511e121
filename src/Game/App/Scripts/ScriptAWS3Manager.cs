using Lua;

namespace LanternTiles;

/// <summary>
/// Downloads for scripts. A file is kept below the user's folder, in a folder like "dynamic-tileset/AssetBundle", never where
/// the player's progress or the game's own content and scripts lie.
/// </summary>
[LuaObject]
public sealed partial class ScriptAWS3Manager
{
    [LuaMember("getRoot")]
    public static string GetRoot() => AWS3Manager.getRoot();

    [LuaMember("getPlatformRoot")]
    public static string GetPlatformRoot() => AWS3Manager.getPlatformRoot();

    /// <param name="cb">Gets the address, whether it was a success, and the text.</param>
    [LuaMember("downloadFile")]
    public static void DownloadFile(string url, LuaFunction cb, string saveFileName, int timeoutSecs, int tryTime)
    {
        if (FindPlace(saveFileName) is { } place)
            AWS3Manager.downloadFile(url, Finished(cb), place, timeoutSecs, tryTime);
        else
            Refuse(url, cb, saveFileName);
    }

    /// <param name="progressCb">Gets the address, the bytes that have arrived, and all bytes.</param>
    [LuaMember("downloadFileAsync")]
    public static void DownloadFileAsync(string url, string saveFileName, LuaFunction cb, LuaFunction? progressCb, int timeoutSecs)
    {
        AWS3Manager.downloadProgress? progress = progressCb is null ? null : (file, current, total) => ScriptHost.Call(progressCb, file, current, total);
        if (FindPlace(saveFileName) is { } place)
            AWS3Manager.downloadFileAsync(url, place, Finished(cb), progress, timeoutSecs);
        else
            Refuse(url, cb, saveFileName);
    }

    private static AWS3Manager.downloadedFinished Finished(LuaFunction cb) =>
        (file, isSuccess, content, _) => ScriptHost.Call(cb, file, isSuccess, content);

    /// <summary>Makes room for a file. Empty when nothing is to be kept, null when a script may not write there.</summary>
    internal static string? FindPlace(string saveFileName)
    {
        if (saveFileName == "")
            return "";
        var isOpen = VersionElementData.IsPath(saveFileName) && saveFileName.Split('/') is [var folder, _, ..]
            && !folder.Equals("AssetBundle", StringComparison.OrdinalIgnoreCase);
        if (!isOpen)
            return null;
        var place = Path.Combine(UserFolder.Current, saveFileName);
        Util.createDirectory(Path.GetDirectoryName(place)!);
        return place;
    }

    internal static void Refuse(string url, LuaFunction cb, string saveFileName)
    {
        Util.Log($"Scripts can't write {saveFileName}", LogLevel.Error);
        MainThread.Post(() => ScriptHost.Call(cb, url, false, ""));
    }
}
