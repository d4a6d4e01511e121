/*
 * Gives each editor test a running level editor on its own temporary copy of the project's data,
 * so that saving and deleting never reach the real levels. The constructor copies the folders
 * first and then starts the editor on them; Reopen starts it again on the same copy, and Dispose
 * removes the copy. Derived tests reach the editor through Editor and Map and find places by Level
 * and PlaceOf.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace LanternTiles.Tests;

/// <summary>A test of the level editor, which works on a copy of the project's levels.</summary>
public abstract class EditorTest : GameTest
{
    protected string Project { get; } = Directory.CreateTempSubdirectory("lantern-tiles-project-").FullName;

    /// <summary>
    /// Asked for anew each time, so it stays right after Reopen.
    /// </summary>
    protected static MapEditorScene2D Editor => MapEditorScene2D.getInstance()!;

    protected static EditorMap Map => Editor.goMapView.Get<EditorMap>()!;

    protected EditorTest()
    {
        PlayAsShipped();
        foreach (var folder in (string[])["Assets/Update/Data", "MapEditor"])
            CopyFolder(Path.Combine(Content(), folder), Path.Combine(Project, folder));
        Start();
    }

    /// <summary>The designer starts the editor anew.</summary>
    protected void Reopen()
    {
        // The user folder lies inside the project copy and is deleted with it.
        Restart(Directory.CreateDirectory(Path.Combine(Project, "user")).FullName);
        Start();
    }

    private void Start()
    {
        Screen.Size = EditorStart.ScreenSize;
        EditorStart.Run(Project);
        // The editor's instance appears only after some steps, and the properties above need it.
        Host.WaitFor(() => MapEditorScene2D.getInstance() is not null);
        Host.Run(0.1f);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(Project, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>A map of the game.</summary>
    protected static MapInfo Level(string name) => Editor.getMapInfo(name, MapEditorScene2D.findDefaultMapDirectory());

    /// <summary>The place on screen of a cell of the layer that is edited.</summary>
    protected static Vector2 PlaceOf(int x, int z, int layer = 0) => Map.mjLayer.ToWorld(MahjongUnit2D.getPos(new Int3(x, layer, z)) + new Vector2(5, 5));

    /// <summary>
    /// The compiler fills in this source file's path; three folders up from Editor lies the root
    /// that holds content.
    /// </summary>
    private static string Content([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..", "..", "content");

    private static void CopyFolder(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Throws if the file exists, so the target must be fresh.
            File.Copy(file, copy);
        }
    }
}
