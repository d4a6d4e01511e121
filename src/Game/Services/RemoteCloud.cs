using System.Text.Json.Nodes;

namespace LanternTiles;

/// <summary>
/// Remote values from a web server, or from a file on this machine: a JSON object with a value for each key. The last good
/// one holds until there is a new one, also in later runs.
/// </summary>
public class RemoteCloud : LocalCloud
{
    /// <summary>The setting that names the address or the file.</summary>
    public const string SETTING = "RemoteValues";

    private const string LAST_GOOD_KEY = "REMOTE_VALUES";
    private const int Patience = 2; // seconds

    private readonly string source;
    private string fetched;

    private RemoteCloud(string source)
    {
        this.source = source;
        fetched = Store.Get(LAST_GOOD_KEY);
        TakeFetched();
    }

    public static void Start()
    {
        if (ServiceSettings.Get(SETTING) is { Length: > 0 } source)
            FirebaseManager.Cloud = new RemoteCloud(source);
    }

    public override void Fetch(Action<string?> answer)
    {
        if (source.Contains("://"))
            AWS3Manager.downloadFile(source, (_, _, text, _) => answer(Keep(text)), "", Patience, 1);
        else
            MainThread.Post(() => answer(Keep(ReadFile(Path.Combine(UserFolder.Current, source)))));
    }

    public override void Activate(Action done)
    {
        Store.Set(LAST_GOOD_KEY, fetched);
        TakeFetched();
        base.Activate(done);
    }

    /// <returns>What is wrong with it, or null.</returns>
    private string? Keep(string text)
    {
        if (!Util.isValidJson(text))
        {
            ServiceSettings.Fail(SETTING, "no JSON object has come");
            return "no JSON object has come";
        }
        fetched = text;
        return null;
    }

    private static string ReadFile(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ServiceSettings.Fail(SETTING, error.Message);
            return "";
        }
    }

    private void TakeFetched()
    {
        RemoteValues.Clear();
        foreach (var (key, value) in Util.readObject(fetched) ?? [])
            RemoteValues[key] = value is JsonValue ? value.ToString() : value?.ToJsonString() ?? "";
    }
}
