namespace LanternTiles;

// The program as level editor: it has no player, and works on the content's files where the game reads its bundles.
public partial class Game
{
    /// <summary>Where the content lies as files, for the level editor; null in play. All paths of the editor count from it.</summary>
    public static string? ProjectFolder { get; set; }

    /// <summary>The full path of a file of the project.</summary>
    public static string getProjectPath(string path) => Path.GetFullPath(path, Path.GetFullPath(ProjectFolder ?? "."));

    private static string? readProjectFile(string path) =>
        ProjectFolder is not null && File.Exists(getProjectPath(path)) ? File.ReadAllText(getProjectPath(path)) : null;

    private void startEditor()
    {
        parseConfig();
        initLuaLoader();
        loadScene("Editor2D");
    }
}
