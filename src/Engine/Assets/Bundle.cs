using System.Collections.Concurrent;
using System.IO.Compression;

namespace LanternTiles.Engine;

/// <summary>
/// An open file of assets (a zip). An asset is asked for by its full path or its bare name; the ending does not matter,
/// the type asked for decides. Reading is safe on any thread.
/// </summary>
public sealed class Bundle
{
    private readonly ZipArchive zip;
    private readonly HashSet<string> paths;
    private readonly Dictionary<string, List<string>> filesByName = new(StringComparer.OrdinalIgnoreCase);
    private readonly ConcurrentDictionary<(Type, string), object> taken = new();

    public string Name { get; }
    public IEnumerable<string> Files { get; }

    internal Bundle(string path)
    {
        Name = Path.GetFileName(path);
        zip = new ZipArchive(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));
        Files = [.. zip.Entries.Select(entry => entry.FullName)];
        paths = [.. Files];
        foreach (var file in Files)
        {
            var name = WithoutEnding(file);
            Add(name, file);
            if (name.Contains('/'))
                Add(name[(name.LastIndexOf('/') + 1)..], file);
        }
    }

    /// <summary>The asset, made at the first call and kept; null when the bundle has none of that name and type.</summary>
    public T? Load<T>(string name) where T : class => (T?)Load(typeof(T), name);

    public object? Load(Type type, string name)
    {
        if (Find(type, name) is not { } file)
            return null;
        try
        {
            return taken.GetOrAdd((type, file), _ => AssetTypes.Make(type, new AssetFile(this, file)));
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{Name}: {file}");
            return null;
        }
    }

    public bool Has<T>(string name) where T : class => Find(typeof(T), name) is not null;

    /// <summary>The bytes of a file by its exact path.</summary>
    public byte[] Read(string file)
    {
        lock (zip)
        {
            var entry = zip.GetEntry(file) ?? throw new FileNotFoundException($"{Name} has no file {file}");
            var bytes = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    internal void Close(bool withAssets)
    {
        foreach (var asset in taken.Values)
        {
            if (withAssets)
                (asset as IDisposable)?.Dispose();
            else
                (asset as SoundClip)?.Keep();
        }
        lock (zip)
            zip.Dispose();
        taken.Clear();
    }

    /// <summary>A file of exactly that path goes before one that has another ending behind it, as "1.json.txt.orig" has.</summary>
    private string? Find(Type type, string name) => paths.Contains(name) && AssetTypes.CanMake(type, name)
        ? name
        : FindByName(type, name) ?? FindByName(type, WithoutEnding(name));

    private string? FindByName(Type type, string name) =>
        filesByName.GetValueOrDefault(name)?.Find(file => AssetTypes.CanMake(type, file));

    private void Add(string name, string file)
    {
        if (!filesByName.TryGetValue(name, out var files))
            filesByName[name] = files = [];
        files.Add(file);
    }

    // Only the last one: "1.json.txt" is called "1.json", and found by both.
    private static string WithoutEnding(string file) => file[..^Path.GetExtension(file).Length];
}
