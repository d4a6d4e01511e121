using System.IO.Compression;

namespace LanternTiles.Tests;

/// <summary>
/// The prices, gifts, tasks, witches, charms, products and levels that tests count on. The files beside this one take the place
/// of those in "content", which can change without a word to the tests.
/// </summary>
internal static class OwnConfig
{
    private const string Bundle = "data", Folder = "Assets/Update/Data/config/";

    private static readonly string path = Pack();

    /// <summary>The game takes a bundle that is open already.</summary>
    public static void Open()
    {
        Assets.Open(path);
        var values = ((LocalCloud)FirebaseManager.Cloud).RemoteValues;
        foreach (var key in Enum.GetNames<FirebaseManager.REMOTE_CONFIG_KEY>())
            values[key] = ""; // which counts as none
        values[nameof(FirebaseManager.REMOTE_CONFIG_KEY.GameVideoConfig)] =
            """{"unlockLevel": 15, "maxStreak": 3, "preGameOpen": true, "gameOpen": true, "isSoftConditionOn": true}""";
    }

    /// <summary>From now on all is as players get it.</summary>
    public static void Close()
    {
        Assets.Close(Game.getAssetBundleByName(Bundle)!, withAssets: true);
        ((LocalCloud)FirebaseManager.Cloud).RemoteValues.Clear();
    }

    private static string Pack()
    {
        var folder = Directory.CreateTempSubdirectory("lantern-config-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var bundle = Path.Combine(folder, Bundle);
        File.Copy(Path.Combine(Assets.Folder, "AssetBundle", Bundle), bundle);
        using var zip = ZipFile.Open(bundle, ZipArchiveMode.Update);
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Config")))
        {
            zip.GetEntry(Folder + Path.GetFileName(file))!.Delete();
            zip.CreateEntryFromFile(file, Folder + Path.GetFileName(file));
        }
        return bundle;
    }
}
