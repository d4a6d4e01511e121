using System.Text.Json.Nodes;

namespace LanternTiles;

/// <summary>
/// Which outside services this machine uses, and how: "services.json" beside the save, and over it environment variables
/// ("Events" in the file is LANTERN_EVENTS). As shipped there are none, and the game keeps to itself. They can hold secrets:
/// no value goes to the log.
/// </summary>
public static class ServiceSettings
{
    public const string FILE = "services.json", VARIABLE_PREFIX = "LANTERN_";

    /// <summary>The settings besides the addresses, which the table in <see cref="IPConfig"/> names.</summary>
    private static readonly string[] Names =
    [
        EventServices.SETTING, EventCollector.HEADERS_SETTING, FaceBookManager.SETTING, FaceBookManager.CLIENT_SETTING,
        FaceBookManager.SECRET_SETTING, FaceBookManager.SCOPE_SETTING, FileBucket.Scripts, FileBucket.Avatars,
        RemoteCloud.SETTING, TestStore.SETTING, ShowNetwork.SETTING,
    ];

    private static readonly HashSet<(string Name, string Fault)> failed = [];
    private static JsonObject file = [];

    /// <summary>Reads the file anew. One that can't be understood counts as none.</summary>
    public static void Read()
    {
        file = [];
        var path = Path.Combine(UserFolder.Current, FILE);
        Log.Info($"Services are set up in {path}");
        if (!File.Exists(path))
            return;
        try
        {
            file = Util.readObject(File.ReadAllText(path)) ?? throw new FormatException();
        }
        catch (Exception error)
        {
            Util.Log($"{path} can't be read ({error.GetType().Name}): no service is set up", LogLevel.Error);
        }
        foreach (var (name, _) in file.Where(setting => !Names.Contains(setting.Key) && !IPConfig.Keys.Contains(setting.Key)))
            Fail(name, "there is no such setting");
    }

    /// <summary>
    /// Logs for those who run a service why it doesn't do its work. Each reason comes once, as a service may be asked often. Safe
    /// on any thread.
    /// </summary>
    /// <param name="name">The setting.</param>
    /// <param name="fault">Without what could open an account.</param>
    public static void Fail(string name, string fault)
    {
        lock (failed)
        {
            if (!failed.Add((name, fault)))
                return;
        }
        Log.Warning($"The service \"{name}\" fails: {fault}");
    }

    /// <summary>The same for an error, whose outer messages only say that it has an inner one.</summary>
    public static void Fail(string name, Exception error) =>
        Fail(name, error is OperationCanceledException ? "it takes too long" : error.GetBaseException().Message);

    /// <summary>The same for the setting that the address comes from.</summary>
    public static void FailAt(string url, Exception error) => MainThread.Post(() =>
    {
        if (IPConfig.Keys.Concat(Names).Where(name => IPConfig.GetString(name) is { Length: > 0 } address && url.StartsWith(address))
            .MaxBy(name => IPConfig.GetString(name).Length) is { } name)
            Fail(name, error);
    });

    /// <summary>The text of a setting; null when it isn't set.</summary>
    public static string? Find(string name) =>
        Environment.GetEnvironmentVariable(VARIABLE_PREFIX + name.ToUpperInvariant()) ?? file[name]?.ToString();

    /// <summary>The text of a setting, empty when it isn't set.</summary>
    public static string Get(string name) => Find(name) ?? "";
}
