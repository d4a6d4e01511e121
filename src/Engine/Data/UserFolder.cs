namespace LanternTiles.Engine;

/// <summary>Where a program keeps what belongs to its user.</summary>
public static class UserFolder
{
    /// <summary>That of the running program, for all that it writes beside the store. The host sets it.</summary>
    public static string Current { get; internal set; } = "";

    /// <summary>The program's folder below the user's data folder, which on Linux is XDG_DATA_HOME where that is set. Made when missing.</summary>
    public static string Of(string program)
    {
        // Without "Create" a missing data folder gives an empty path.
        var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return Directory.CreateDirectory(Path.Combine(data, program)).FullName;
    }
}
