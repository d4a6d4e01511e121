namespace LanternTiles;

/// <summary>Files from the content server.</summary>
public static class AWS3Manager // TODO: fetches them
{
    /// <summary>Where the remote table of addresses lies.</summary>
    public const string DefaultURLRoot = "";

    /// <param name="file">The address that was asked.</param>
    public delegate void downloadedFinished(string file, bool isSuccess, string content, byte[] bytes);

    /// <summary>Where the content lies; empty without a server.</summary>
    public static string getRoot() => "";

    /// <param name="cb">Called once, in a later frame.</param>
    /// <param name="saveFileName">Where to keep the file; nowhere when empty.</param>
    public static void downloadFile(string url, downloadedFinished cb, string saveFileName, int timeoutSecs, int tryTime) =>
        MainThread.Post(() => cb(url, false, "", []));
}
