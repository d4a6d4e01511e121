/*
 * Copies the values under the names in Player.PROP_KEY between the store and a JSON object.
 * handleArchive logs that object and can write it to a file; handleRecover downloads one and hands
 * it to Restore, which writes it to the store. Both directions walk the same enum, so a key added
 * there needs no change here.
 */
using System.Text.Json.Nodes;

namespace LanternTiles;

// A profile as one text, to be looked at, and put in the place of another one.
public sealed partial class SecretDoor
{
    private static void handleArchive(string[] words)
    {
        var archive = new JsonObject();
        foreach (var key in Enum.GetNames<Player.PROP_KEY>())
            archive[key] = Store.Get(key);
        Util.LogF("archive = {0}", archive.ToJsonString());
        // Any second word asks for the file; its text isn't used.
        if (words.Length > 1)
            Util.writeFileText(Path.Combine(UserFolder.Current, "tempate.json"), archive.ToJsonString());
    }

    /// <summary>Stores a profile from the content server. "Reload" goes on with it.</summary>
    private static void handleRecover(string[] words)
    {
        if (words.Length < 2)
        {
            Util.Log("handleRecover param is null", LogLevel.Error);
            return;
        }
        // Escaping keeps the word within one path segment: "a/b" becomes "a%2Fb".
        var url = $"{AWS3Manager.getRoot()}/recover-test/template_{Uri.EscapeDataString(words[1])}";
        Util.showLoadingIndicate("begin to fetch template_" + words[1], 0);
        AWS3Manager.downloadFile(url, (_, isSuccess, text, _) =>
        {
            Util.closeLoadingIndicate();
            if (isSuccess && Util.readObject(text) is { } archive)
                Restore(archive);
            else
                Util.LogF("url = {0} can not been fetched", url);
        }, "", 30, 1);
    }

    private static void Restore(JsonObject archive)
    {
        Util.LogF("content = {0}", archive.ToJsonString());
        foreach (var key in Enum.GetNames<Player.PROP_KEY>())
        {
            // A key that the archive lacks, or holds as null, keeps its stored value.
            if (archive[key] is { } value)
                Store.Set(key, $"{value}");
        }
    }
}
