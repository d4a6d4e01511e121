namespace LanternTiles;

/// <summary>A place for files: a folder, or an address of the web below which they lie.</summary>
/// <param name="name">The setting that names the place. Without it that is a folder of this name beside the player's progress.</param>
public sealed class FileBucket(string name)
{
    /// <summary>What scripts read, and the pictures of players.</summary>
    public const string Scripts = "Files", Avatars = "Pictures";

    /// <summary>Seconds for the next part of a file.</summary>
    private const int Patience = 60;

    /// <summary>One answer, in a later frame; null when there is no such file or the download is cancelled.</summary>
    public void Download(string path, Action<int, int>? progress, CancellationToken cancel, Action<byte[]?> answer)
    {
        var place = ServiceSettings.Find(name) ?? name.ToLowerInvariant();
        if (!VersionElementData.IsPath(path)) // it could lead anywhere
        {
            Util.Log($"{name} has no {path}", LogLevel.Warning);
            MainThread.Post(() => answer(null));
        }
        else if (place.Contains("://"))
            AWS3Manager.downloadBytes($"{place.TrimEnd('/')}/{path}", Patience, (_, current, total) => progress?.Invoke(current, total), cancel, answer);
        else
            Worker.Start(() => Read(Path.Combine(UserFolder.Current, place, path), progress, cancel, answer));
    }

    private bool Read(string file, Action<int, int>? progress, CancellationToken cancel, Action<byte[]?> answer)
    {
        byte[]? bytes = null;
        try
        {
            bytes = File.ReadAllBytes(file);
        }
        catch (Exception error)
        {
            Util.Log($"Can't read {file}: {error.Message}", LogLevel.Warning);
            if (ServiceSettings.Find(name) is { } place && !Directory.Exists(Path.Combine(UserFolder.Current, place)))
                ServiceSettings.Fail(name, "there is no such folder");
        }
        MainThread.Post(() =>
        {
            if (cancel.IsCancellationRequested)
                bytes = null;
            if (bytes is not null)
                Guard.Call(() => progress?.Invoke(bytes.Length, bytes.Length));
            answer(bytes);
        });
        return bytes is not null;
    }
}
