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

    private static JsonObject file = [];

    /// <summary>Reads the file anew. One that can't be understood counts as none.</summary>
    public static void Read()
    {
        file = [];
        var path = Path.Combine(UserFolder.Current, FILE);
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
    }

    /// <summary>The text of a setting; null when it isn't set.</summary>
    public static string? Find(string name) =>
        Environment.GetEnvironmentVariable(VARIABLE_PREFIX + name.ToUpperInvariant()) ?? file[name]?.ToString();

    /// <summary>The text of a setting, empty when it isn't set.</summary>
    public static string Get(string name) => Find(name) ?? "";
}
