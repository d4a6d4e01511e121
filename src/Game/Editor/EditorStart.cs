using System.Numerics;

namespace LanternTiles;

/// <summary>Starts the program as level editor.</summary>
public static class EditorStart
{
    /// <summary>The size of the canvas, to be set before the window opens.</summary>
    public static readonly Vector2 ScreenSize = new(1920, 1080);

    /// <summary>Opens the editor without the first scenes. The levels stay out of the bundles: they are edited as files.</summary>
    /// <param name="projectFolder">The folder of the content.</param>
    public static void Run(string projectFolder)
    {
        Game.ProjectFolder = projectFolder;
        LogoScene.isStaticEditor = true;
        GameStart.makeServices();
        Util.isLogOutput = 1; // the log is all that the editor answers with
        GameStart.openContent(except: "data");
        Scenes.Load("init");
    }
}
