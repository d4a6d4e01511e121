namespace LanternTiles.Engine;

/// <summary>Where a program keeps what belongs to its user.</summary>
public static class UserFolder
{
    /// <summary>That of the running program, for all that it writes beside the store. The host sets it.</summary>
    public static string Current { get; internal set; } = "";

    /// <summary>
    /// The program's folder below the user's data folder, which on Linux is XDG_DATA_HOME where that is set. Made when
    /// missing, if the disk allows.
    /// </summary>
    public static string Of(string program)
    {
        // Without "DoNotVerify" a missing data folder gives an empty path.
        var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var folder = Path.Combine(data, program);
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, folder);
        }
        return folder;
    }
}
