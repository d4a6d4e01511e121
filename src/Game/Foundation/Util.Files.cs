namespace LanternTiles;

// Changes of files. A failure is reported, and told by the answer.
public static partial class Util
{
    /// <summary>Writes the whole file, in the place of an old one.</summary>
    public static bool writeFileText(string path, string content) =>
        Try(nameof(writeFileText), "path", path, () => File.WriteAllText(path, content));

    /// <summary>As <see cref="writeFileText"/>, but even a power cut leaves either the old file or the whole new one.</summary>
    public static bool writeFileBytes(string path, byte[] content) => Try(nameof(writeFileBytes), "path", path, () =>
    {
        var unfinished = path + ".part";
        try
        {
            using (var stream = File.Create(unfinished))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(unfinished, path, overwrite: true);
        }
        catch
        {
            deleteFile(unfinished); // half a file would keep a full disk full
            throw;
        }
    });

    public static bool deleteFile(string path) => Try(nameof(deleteFile), "path", path, () =>
    {
        if (File.Exists(path))
            File.Delete(path);
    });

    /// <summary>Moves a file in the place of an old one.</summary>
    public static bool moveFile(string originPath, string targetPath) =>
        Try(nameof(moveFile), "originPath", originPath, () => File.Move(originPath, targetPath, overwrite: true));

    public static bool deleteDirectory(string path, bool recursive) => Try(nameof(deleteDirectory), "path", path, () =>
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive);
    });

    public static bool createDirectory(string path) => Try(nameof(createDirectory), "path", path, () => Directory.CreateDirectory(path));

    private static bool Try(string operation, string pathName, string path, Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            var report = $"{operation} failed {pathName} = {path}";
            Log(report, LogLevel.Error);
            FirebaseManager.LogEvent(operation, Parameter.Create("param", report));
            return false;
        }
    }
}
