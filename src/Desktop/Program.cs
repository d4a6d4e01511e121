using LanternTiles.Engine;

namespace LanternTiles.Desktop;

internal static class Program
{
    [STAThread] // links and dialogs of Windows want it
    private static int Main(string[] args)
    {
        if (args is ["--levels"])
        {
            LevelTable.Print();
            return 0;
        }

        Log.Written += entry => Console.WriteLine(entry.Level == LogLevel.Log ? entry.Message : $"{entry.Level}: {entry.Message}");

        if (args is ["--editor", ..])
            return EditLevels(args.ElementAtOrDefault(1) ?? "content");

        // For developers: "--level 7" begins with that level, "--frames" tells how fast it goes.
        if (args is ["--level", ..])
            return PlayLevel(args.ElementAtOrDefault(1));
        return Play("Lantern Tiles", InitializeOnLoad.Initialize);
    }

    private static int Play(string title, Action start)
    {
#if !COMPILED
        _ = CompileAhead.Start(typeof(Game).Assembly);
#endif
        return DesktopHost.Run(title, "ui/app-icon", "ui/surroundings", start);
    }

    private static int PlayLevel(string? level)
    {
        if (!int.TryParse(level, out var number) || !LevelTable.HasLevel(number))
        {
            Console.Error.WriteLine($"There is no level \"{level}\". Give its number: --level 7");
            return 1;
        }
        return Play("Lantern Tiles Level", () => // as with the editor, the player's progress stays as it is
        {
            QuickStart.Run(number);
            Util.isLogOutput = 1; // what the board tells is what the developer came for
        });
    }

    private static int EditLevels(string project)
    {
        if (!Directory.Exists(Path.Combine(project, Mission.getMapPath())))
        {
            Console.Error.WriteLine($"There are no levels in {Path.GetFullPath(project)}. Name the folder of the content: --editor FOLDER");
            return 1;
        }
        Screen.Size = EditorStart.ScreenSize;
        var hasStarted = false;
        // A name of its own gives it a user folder of its own: the player's progress stays as it is, and the game may run beside it.
        var exitCode = DesktopHost.Run("Lantern Tiles Editor", "ui/app-icon", "ui/surroundings", Start, Path.GetFullPath(project));
        if (exitCode == 0 && !hasStarted)
            Console.Error.WriteLine("The level editor is open already, for the folder in its title. Close it to open another one.");
        return exitCode;

        void Start()
        {
            hasStarted = true;
            EditorStart.Run(project);
        }
    }
}
