using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml;
using LanternTiles.Engine;
using Lua;

namespace LanternTiles.Pack;

/// <summary>
/// Puts each file of the content folder into the bundle that its folder belongs to, and writes "version.json", the list
/// of all bundles. A bundle whose files have not changed is left as it is.
/// </summary>
/// <param name="released">
/// The content of a published game, to write an update for it: its own bundles are taken where nothing has changed, as
/// players fetch every one that differs by a byte.
/// </param>
sealed class Packer(string content, string output, string? released = null)
{
    const string Form = "4"; // of what is packed; a new one packs all bundles anew
    const string Resources = "Resources";
    const string Manifest = "AssetBundle/AssetBundle";
    public const string VersionFile = "version.json";
    const string Editor = "MapEditor/"; // what only the level editor needs

    // What merges and editors leave beside a file. Each would be found under the name of that file.
    static readonly string[] leftovers = [".orig", ".rej", ".bak", ".new", ".tmp", "~"];

    // Any other folder below Assets/Update/Game has a bundle of its own name.
    static readonly (string Folder, string Bundle)[] namedBundles =
    [
        ("Assets/Update/Data/", "data"),
        ("Assets/Update/LuaScripts/", "luascripts"),
        ("Assets/Update/Game/Mj/Collection/", "mj_collection"),
        ("Assets/Update/Game/Pet/Common/", "petcommon"),
        ("Assets/Update/Game/Activity/Common/", "activitycom"),
        ("Assets/Update/Game/Activity/RoadWitch/", "roadwitch"),
    ];

    public void Run()
    {
        var bundles = Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(file => file.Contains('/') && !file.StartsWith(Editor) && !Path.GetFileName(file).StartsWith('.') && !leftovers.Any(file.EndsWith))
            .Order(StringComparer.Ordinal)
            .ToLookup(BundleOf);
        var names = bundles.Select(bundle => bundle.Key).Where(name => name != Resources).Order(StringComparer.Ordinal).ToList();

        Directory.CreateDirectory(Path.Combine(output, "AssetBundle"));
        Parallel.ForEach(bundles, bundle => Pack(bundle.Key, [.. bundle.Select(ReadFile)]));
        Pack(Manifest, [("AssetBundleManifest.txt", Encoding.UTF8.GetBytes(string.Join('\n', names.Select(Path.GetFileName))))]);
        WriteVersion([.. names, Manifest]);
    }

    /// <summary>The path of the bundle, below the output folder, that a file belongs to.</summary>
    static string BundleOf(string file)
    {
        if (file.StartsWith(Resources + "/"))
            return Resources;
        foreach (var (folder, bundle) in namedBundles)
            if (file.StartsWith(folder))
                return "AssetBundle/" + bundle;
        return "AssetBundle/" + file.Split('/') switch
        {
            ["Assets", "Update", "Game", "Mj", "Textures", var tileSet, _, ..] => "mj_" + tileSet.ToLowerInvariant(),
            ["Assets", "Update", "Game", var folder, _, ..] => folder.ToLowerInvariant(),
            _ => throw new InvalidDataException($"{file} lies in no folder that has a bundle"),
        };
    }

    /// <summary>Packaged resources are called by their path below that folder, all else by its whole path.</summary>
    (string Name, byte[] Bytes) ReadFile(string file) =>
        (file.StartsWith(Resources + "/") ? file[(Resources.Length + 1)..] : file, File.ReadAllBytes(Path.Combine(content, file)));

    void Pack(string bundle, List<(string Name, byte[] Bytes)> files)
    {
        files.ForEach(CheckText); // first of all: one that can't be read may have been packed before
        var path = Path.Combine(output, bundle);
        var mark = $"{Form} {MarkOf(files)}";
        if (released is not null)
        {
            var old = Path.Combine(released, bundle);
            if (File.Exists(old) && MarkIn(old) == mark)
            {
                if (bundle != Resources)
                    File.Copy(old, path, overwrite: true);
                return;
            }
            if (bundle == Resources)
            {
                Console.WriteLine("Resources have changed too. Players get those only with a new release.");
                return;
            }
        }
        if (File.Exists(path) && MarkIn(path) == mark)
            return;

        Replace(path, stream =>
        {
            using var zip = new ZipArchive(stream, ZipArchiveMode.Create) { Comment = mark };
            foreach (var (name, bytes) in files.AsParallel().AsOrdered().SelectMany(Compile))
            {
                var entry = zip.CreateEntry(name, name.EndsWith(".ogg") ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = new DateTime(2000, 1, 1); // the same files always give the same bundle
                using var target = entry.Open();
                target.Write(bytes);
            }
        });
        Console.WriteLine($"Packed {bundle}: {files.Count} files");
    }

    /// <summary>SVG is packed as what is to be drawn: once as a whole, once in the parts that move on their own.</summary>
    static IEnumerable<(string Name, byte[] Bytes)> Compile((string Name, byte[] Bytes) file)
    {
        if (!file.Name.EndsWith(".svg"))
            return [file];
        try
        {
            return
            [
                (Path.ChangeExtension(file.Name, ".skp"), SvgArt.Read(new MemoryStream(file.Bytes)).Serialize().ToArray()),
                (Path.ChangeExtension(file.Name, ".parts"), Encoding.UTF8.GetBytes(SvgArt.PackParts(Encoding.UTF8.GetString(file.Bytes)))),
            ];
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"{file.Name}: {error.Message}");
        }
    }

    /// <summary>
    /// What the game can't read would leave players without words, levels, dialogs or the map. So would a script that holds
    /// nothing but comments, and that without any error.
    /// </summary>
    public static void CheckText((string Name, byte[] Bytes) file)
    {
        try
        {
            if (file.Name.EndsWith(".json") || file.Name.EndsWith(".json.txt"))
                CheckJson(file.Name, Encoding.UTF8.GetBytes(ReadText()));
            else if (file.Name.EndsWith(".xml"))
            {
                using var reader = XmlReader.Create(new StringReader(ReadText()));
                while (reader.Read())
                {
                }
            }
            else if (file.Name.EndsWith(".lua.txt") && LuaState.Create().Load(ReadText(), "@", null).Proto.Code.Length == 1) // its return
                throw new InvalidDataException($"{file.Name}:1: This script does nothing, so its buttons would be dead. "
                    + "Bring its lines back, or delete it with all that names it");
        }
        catch (JsonException error) // its own message counts lines from 0
        {
            throw new InvalidDataException($"{file.Name}:{error.LineNumber + 1}: {error.Message.Split(" LineNumber:")[0]}");
        }
        catch (XmlException error)
        {
            throw new InvalidDataException($"{file.Name}:{error.LineNumber}: {error.Message}");
        }
        catch (LuaCompileException error) // ":12: unexpected symbol"
        {
            throw new InvalidDataException(file.Name + error.Message);
        }

        string ReadText() => Encoding.UTF8.GetString(file.Bytes).TrimStart('\uFEFF'); // as the game does
    }

    /// <summary>Where a key comes twice, the game takes one of the two or none.</summary>
    static void CheckJson(string name, byte[] text)
    {
        var reader = new Utf8JsonReader(text);
        var keys = new Stack<HashSet<string>>(); // of the objects around the place
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.StartObject)
                keys.Push([]);
            else if (reader.TokenType == JsonTokenType.EndObject)
                keys.Pop();
            else if (reader.TokenType == JsonTokenType.PropertyName && !keys.Peek().Add(reader.GetString()!))
            {
                var line = text.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n') + 1;
                throw new InvalidDataException($"{name}:{line}: \"{reader.GetString()}\" comes twice. Keep one of them");
            }
        }
    }

    /// <summary>Tells the names and bytes of all files; a bundle carries it as its comment.</summary>
    static string MarkOf(List<(string Name, byte[] Bytes)> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var (name, bytes) in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"{name}\n{bytes.Length}\n"));
            hash.AppendData(bytes);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    static string MarkIn(string bundle)
    {
        using var zip = ZipFile.OpenRead(bundle);
        return zip.Comment;
    }

    void WriteVersion(List<string> bundles)
    {
        var version = ReadVersion(content);
        version["data"] = new JsonArray([.. bundles.Select(DescribeBundle)]);
        var text = JsonSerializer.SerializeToUtf8Bytes(version, new JsonSerializerOptions { WriteIndented = true });

        var path = Path.Combine(output, VersionFile);
        if (!File.Exists(path) || !File.ReadAllBytes(path).AsSpan().SequenceEqual(text))
            Replace(path, stream => stream.Write(text));
    }

    /// <summary>
    /// The list of a folder. The game would stop at its title if it couldn't read it, and at each login if it couldn't compare
    /// its version.
    /// </summary>
    public static JsonObject ReadVersion(string folder)
    {
        var file = Path.Combine(folder, VersionFile);
        CheckText((file, File.ReadAllBytes(file)));
        var text = File.ReadAllText(file);
        try
        {
            if (JsonSerializer.Deserialize<Versions>(text)?.resVersion is { } version && Regex.IsMatch(version, @"^[0-9]+(\.[0-9]+){0,3}\z"))
                return JsonNode.Parse(text)!.AsObject();
        }
        catch (JsonException error)
        {
            const string model = """{"resVersion": "1.24.1", "tilesetVersion": "1.0.0", "dynamicVersion": "1.0.0", "exclude": []}""";
            throw new InvalidDataException($"{file}:{error.LineNumber + 1}: The game can't read this. It needs quotes and brackets as in {model}");
        }
        throw new InvalidDataException($"{file} names no resVersion in numbers and points, such as \"1.24.1\"");
    }

    /// <summary>What the game reads of it, besides the bundles.</summary>
    sealed record Versions(string? resVersion, string? tilesetVersion, string? dynamicVersion, string[]? exclude);

    JsonNode DescribeBundle(string bundle)
    {
        var bytes = File.ReadAllBytes(Path.Combine(output, bundle));
        return new JsonObject
        {
            ["file"] = bundle,
            ["md5"] = Convert.ToHexStringLower(MD5.HashData(bytes)),
            ["length"] = bytes.Length,
        };
    }

    /// <summary>Another build that reads the file meanwhile gets the old or the new one, never a part.</summary>
    void Replace(string path, Action<Stream> write)
    {
        var unfinished = Path.Combine(output, $"{Path.GetFileName(path)}.{Environment.ProcessId}");
        try
        {
            using (var stream = File.Create(unfinished))
                write(stream);
            File.Move(unfinished, path, overwrite: true);
        }
        finally
        {
            File.Delete(unfinished);
        }
    }
}
