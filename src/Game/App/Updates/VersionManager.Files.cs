using System.Security.Cryptography;
using System.Text;
using static LanternTiles.EventConfig;

namespace LanternTiles;

// The changed files: found by comparing two lists, fetched one by one, and put in their places when all have arrived.
public static partial class VersionManager
{
    private static Dictionary<string, string> localVersionDic = [];
    private static string remoteList = "";

    /// <summary>What is still to be fetched, and what is still to be put in its place.</summary>
    private static List<VersionElement> diffVersionList = [], diffVersionTmpList = [];
    private static int diffVersionCount;

    /// <summary>The game has gone on with the content that it had, and that stays.</summary>
    private static bool isDownloadStorageTimeout;

    private static void initLocalVersion()
    {
        FirebaseManager.LogLoadingEvent(nameof(initLocalVersion));
        var downloaded = readDownloaded();
        localVersionDic = (downloaded ?? packaged).data
            .Where(element => downloaded is not null || !File.Exists(InUserFolder(element.file))) // what lies there without a list is of no known version
            .ToDictionary(element => element.file, element => element.md5);
    }

    private static void dealRemoteVersion()
    {
        var url = $"{ContentRoot}/{getPlanDir()}/{VERSION_FILE}";
        AWS3Manager.downloadFile(url, (_, isSuccess, text, _) =>
        {
            FirebaseManager.LogLoadingEvent("GetVersion");
            if (!isSuccess)
            {
                Util.Log($"remoteVersionUrl = {url} download failed", LogLevel.Warning);
                Tell(GAME.REMOTE_VERSION_FAILED);
                return;
            }
            if (VersionElementData.TryRead(text, resVersion) is { } remote)
            {
                remoteList = text;
                compareVersion(remote);
            }
            else
            {
                Util.Log("remote Version file content is not valid", LogLevel.Error);
                Tell(GAME.CONFIG_HOTUPDATE_FAILED);
            }
            Tell(GAME.REMOTE_VERSION_FINISHED);
        }, "", 5, 1);
    }

    private static void compareVersion(VersionElementData remote)
    {
        diffVersionList = [.. remote.data.Where(element => localVersionDic.GetValueOrDefault(element.file) != element.md5)];
        diffVersionTmpList = [.. diffVersionList];
        diffVersionCount = diffVersionList.Count;
        FirebaseManager.LogLoadingEvent("CompareVersion");
        Util.Log($"diffVersionList.length = {diffVersionCount}");
        downloadDiffVersionFile();
    }

    private static void downloadDiffVersionFile()
    {
        if (isDownloadStorageTimeout)
            return;
        if (diffVersionList.Find(element => !depsDirList.Any(folder => element.file.StartsWith(folder + "/"))) is { } stranger)
            fail($"{stranger.file} lies where no content belongs");
        else if (diffVersionList is [var next, ..])
            download(next);
        else if (!putInPlace())
            fail("The new files can't be put in their places");
        else
            finish();
    }

    private static void download(VersionElement element)
    {
        var url = $"{ContentRoot}/{getPlanDir()}/{element.file}";
        AWS3Manager.downloadFile(url, (_, isSuccess, _, bytes) =>
        {
            if (!isSuccess || !Convert.ToHexString(MD5.HashData(bytes)).Equals(element.md5, StringComparison.OrdinalIgnoreCase))
            {
                fail($"{url} has not arrived as its list says");
                return;
            }
            diffVersionList.Remove(element);
            Tell(GAME.DOWNLOAD_PER_CONFIG_FINISHED, new EVTDownloadPerConfig { leftCount = diffVersionList.Count, totalCount = diffVersionCount });
            downloadDiffVersionFile();
        }, InUserFolder(element.file + Remote), 30, 1);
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
            if (!Util.deleteFile(ListPath))
                return false;
        }
        while (diffVersionTmpList is [var element, ..])
        {
            if (!Util.moveFile(InUserFolder(element.file + Remote), InUserFolder(element.file)))
            {
                diffVersionList.Add(element); // to be fetched again, as nobody knows what has become of it
                return false;
            }
            diffVersionTmpList.Remove(element);
        }
        return Util.writeFileBytes(ListPath, Encoding.UTF8.GetBytes(remoteList));
    }

    private static void finish()
    {
        FirebaseManager.guideLogEvent("0_loaded");
        Tell(GAME.CONFIG_HOTUPDATE_FINISHED, new EVTHotUpdateFinished { totalCount = diffVersionCount });
    }

    /// <summary>The player decides when it is tried again.</summary>
    private static void fail(string reason)
    {
        Util.Log(reason, LogLevel.Warning);
        FirebaseManager.LogLoadingEvent("DownloadFail");
        Tell(GAME.ASSETBUNDLE_HOTUPDATE_FAILED);
    }

    private static void Tell(GAME name, object? record = null) => EventManager.GetInstance().DispachEvent(name, record);
}
