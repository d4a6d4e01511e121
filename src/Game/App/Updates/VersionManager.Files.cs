using System.Text;
using static LanternTiles.EventConfig;

namespace LanternTiles;

// The changed files: found by the list of the server, fetched one by one, and put in their places when all have arrived.
public static partial class VersionManager
{
    /// <summary>Seconds for the next 10 KB of a file.</summary>
    private const int FilePatience = 15;

    private static string remoteList = "";

    /// <summary>What is still to be fetched, and what is still to be put in its place.</summary>
    private static List<VersionElement> diffVersionList = [], diffVersionTmpList = [];
    private static int diffVersionCount;

    /// <summary>The game has gone on with the content that it had, and that stays.</summary>
    private static bool isDownloadStorageTimeout;

    /// <summary>Ends the download that is under way.</summary>
    private static CancellationTokenSource? downloading;

    /// <summary>Files are on their way, or wait for the player to try again.</summary>
    public static bool isDownloading => diffVersionList.Count > 0 && !isDownloadStorageTimeout;

    /// <summary>Asks for the server's list, and again for each new try: meanwhile there may be another version.</summary>
    private static void dealRemoteVersion()
    {
        var url = $"{ContentRoot}/{getPlanDir()}/{VERSION_FILE}";
        AWS3Manager.downloadFile(url, (_, isSuccess, text, _) =>
        {
            FirebaseManager.LogLoadingEvent("GetVersion");
            if (!isSuccess)
            {
                Util.Log($"remoteVersionUrl = {url} download failed", LogLevel.Warning);
                if (AWS3Manager.getRoot() != "")
                    ServiceSettings.Fail(IPConfig.UrlHotUpdateEx, $"no list for {resVersion} has come");
                Tell(GAME.REMOTE_VERSION_FAILED);
                return;
            }
            if (VersionElementData.TryRead(text, resVersion) is not { } remote)
            {
                Util.Log("remote Version file content is not valid", LogLevel.Error);
                ServiceSettings.Fail(IPConfig.UrlHotUpdateEx, $"its {VERSION_FILE} is no list for {resVersion}");
                Tell(GAME.CONFIG_HOTUPDATE_FAILED);
            }
            else if (HasFailed(remote))
            {
                ServiceSettings.Fail(IPConfig.UrlHotUpdateEx, "its update has led to no map, and is left alone");
                Tell(GAME.CONFIG_HOTUPDATE_FAILED);
            }
            else
            {
                remoteList = text;
                compareVersion(remote);
            }
            Tell(GAME.REMOTE_VERSION_FINISHED);
        }, "", 5, 1);
    }

    private static void compareVersion(VersionElementData remote)
    {
        diffVersionTmpList = [.. remote.data.Where(element => !isHere(element))];
        // An earlier try may have fetched some of them.
        diffVersionList = [.. diffVersionTmpList.Where(element => !element.IsAt(InUserFolder(element.file + Remote)))];
        diffVersionCount = diffVersionTmpList.Count;
        FirebaseManager.LogLoadingEvent("CompareVersion");
        Util.Log($"diffVersionList.length = {diffVersionCount}");
        downloadDiffVersionFile();
    }

    private static void downloadDiffVersionFile()
    {
        if (isDownloadStorageTimeout)
            return;
        if (diffVersionList.Find(element => !depsDirList.Any(folder => element.file.StartsWith(folder + "/"))) is { } stranger)
            fail(HotUpdateFault.Unfinished, $"{stranger.file} lies where no content belongs");
        else if (diffVersionList is [var next, ..])
            download(next);
        else if (!putInPlace())
            fail(HotUpdateFault.Disk, "The new files can't be put in their places");
        else
            finish();
    }

    private static void download(VersionElement element)
    {
        var url = $"{ContentRoot}/{getPlanDir()}/{element.file}";
        downloading = new();
        AWS3Manager.downloadKnown(url, element.length, FilePatience, downloading.Token, (bytes, isOther) =>
        {
            if (isDownloadStorageTimeout)
                return;
            if (bytes is null && !isOther)
                fail(HotUpdateFault.Network, $"{element.file} has not arrived");
            else if (bytes is null || !element.Has(bytes))
                fail(HotUpdateFault.Unfinished, $"{element.file} is not what its list says");
            else if (!Util.writeFileBytes(InUserFolder(element.file + Remote), bytes))
                fail(HotUpdateFault.Disk, $"{element.file} can't be kept");
            else
                Arrived();
        });

        void Arrived()
        {
            diffVersionList.Remove(element);
            Tell(GAME.DOWNLOAD_PER_CONFIG_FINISHED, new EVTDownloadPerConfig { leftCount = diffVersionList.Count, totalCount = diffVersionCount });
            downloadDiffVersionFile();
        }
    }

    /// <summary>
    /// From the first file to the last one there is no list: should the program end in between, the next start throws away
    /// what is there. So two versions never mix.
    /// </summary>
    private static bool putInPlace()
    {
        if (diffVersionCount > 0)
        {
            Game.closeAssetBundles(); // not every system replaces an open file
            isDownloadWhole = false;
            if (!Util.deleteFile(ListPath))
                return false;
        }
        foreach (var element in diffVersionTmpList)
        {
            if (!Util.moveFile(InUserFolder(element.file + Remote), InUserFolder(element.file)))
                return false;
        }
        var isListed = Util.writeFileBytes(ListPath, Encoding.UTF8.GetBytes(remoteList));
        isDownloadWhole |= isListed;
        return isListed || diffVersionCount == 0; // a full disk keeps nobody from playing what he has
    }

    private static void finish()
    {
        FirebaseManager.guideLogEvent("0_loaded");
        Tell(GAME.CONFIG_HOTUPDATE_FINISHED, new EVTHotUpdateFinished { totalCount = diffVersionCount });
    }

    /// <summary>The game goes on with what it has.</summary>
    private static void giveUp()
    {
        isDownloadStorageTimeout = true;
        downloading?.Cancel(); // a slow connection is needed for other things now
        deleteWaitingFiles();
    }

    /// <summary>The player decides whether it is tried again.</summary>
    private static void fail(HotUpdateFault fault, string reason)
    {
        if (fault == HotUpdateFault.Disk)
            Log.Warning(reason);
        else
            ServiceSettings.Fail(IPConfig.UrlHotUpdateEx, reason);
        FirebaseManager.LogLoadingEvent("DownloadFail");
        Tell(GAME.ASSETBUNDLE_HOTUPDATE_FAILED, new EVTHotUpdateFailed { fault = fault });
    }

    private static void Tell(GAME name, object? record = null) => EventManager.GetInstance().DispachEvent(name, record);
}
