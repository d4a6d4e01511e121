using System.Text.Json;
using System.Xml;
using System.Xml.Linq;

namespace LanternTiles;

/// <summary>
/// The files that designers share. One may be damaged: cut off, or with the marks of a merge conflict in it. It is named in
/// the log, all others go on, and nothing is written over it before it is mended.
/// </summary>
public static class ContentFile
{
    /// <summary>Those that were named.</summary>
    private static readonly HashSet<string> damaged = [];

    /// <summary>A record with the text of its file; null when there is no file, or none that can be read.</summary>
    public static (T Record, string Text)? Read<T>(string path) where T : new()
    {
        if (!File.Exists(path))
            return null;
        try
        {
            var text = File.ReadAllText(path);
            var record = Json.Read<T>(text);
            damaged.Remove(path);
            return (record, text);
        }
        catch (Exception error) when (error is FormatException or IOException or UnauthorizedAccessException)
        {
            Name(path, error);
            return null;
        }
    }

    /// <summary>Names all of the content that is damaged, also what was read before anybody could see the log.</summary>
    public static void CheckAll()
    {
        foreach (var path in Directory.GetFiles(Game.getProjectPath(""), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            if (FindDamage(path) is { } error)
                Name(path, error);
        }
    }

    /// <summary>Null for a whole file, for one that isn't there, and for what is neither JSON, XML, a picture nor a script.</summary>
    public static Exception? FindDamage(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            if (Path.GetFileName(path).Contains(".json"))
                JsonDocument.Parse(File.ReadAllText(path)).Dispose();
            else if (Path.GetExtension(path) is ".xml" or ".svg")
                XDocument.Parse(File.ReadAllText(path));
            else if (path.EndsWith(".lua.txt"))
                ScriptHost.Load(File.ReadAllText(path), Path.GetFileName(path));
            return null;
        }
        catch (Exception error) when (error is JsonException or XmlException or ScriptException or IOException or UnauthorizedAccessException)
        {
            return error;
        }
    }

    private static void Name(string path, Exception error)
    {
        if (damaged.Add(path))
            Util.LogF(LogLevel.Error, "{0} is damaged and left as it is: {1}", Path.GetRelativePath(Game.getProjectPath(""), path), error.Message);
    }
}
