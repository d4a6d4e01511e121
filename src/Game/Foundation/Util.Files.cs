namespace LanternTiles;

// Changes of files. A failure is reported and otherwise passed over.
public static partial class Util
{
    /// <summary>Writes the whole file, in the place of an old one.</summary>
    public static void writeFileText(string path, string content) =>
        Try(nameof(writeFileText), "path", path, () => File.WriteAllText(path, content));

    public static void deleteFile(string path) => Try(nameof(deleteFile), "path", path, () =>
    {
        if (File.Exists(path))
            File.Delete(path);
    });

    /// <summary>Moves a file, if there is one, in the place of an old one.</summary>
    public static void moveFile(string originPath, string targetPath) => Try(nameof(moveFile), "originPath", originPath, () =>
    {
        if (File.Exists(originPath))
            File.Move(originPath, targetPath, overwrite: true);
    });

    public static void deleteDirectory(string path, bool recursive) => Try(nameof(deleteDirectory), "path", path, () =>
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive);
    });

    public static void createDirectory(string path) => Try(nameof(createDirectory), "path", path, () => Directory.CreateDirectory(path));

    private static void Try(string operation, string pathName, string path, Action change)
    {
        try
        {
            change();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            var report = $"{operation} failed {pathName} = {path}";
            Log(report, LogLevel.Error);
            FirebaseManager.LogEvent(operation, Parameter.Create("param", report));
        }
    }
}
