using LanternTiles;
using LanternTiles.Engine;

if (args is ["--levels"])
{
    LevelTable.Print();
    return 0;
}

Log.Written += entry => Console.WriteLine(entry.Level == LogLevel.Log ? entry.Message : $"{entry.Level}: {entry.Message}");

// For developers: "--level 7" begins with that level, "--frames" tells how fast it goes.
Action start = args is ["--level", var level, ..] ? () => QuickStart.Run(int.Parse(level)) : InitializeOnLoad.Initialize;
_ = CompileAhead.Start(typeof(Game).Assembly);
return DesktopHost.Run("Lantern Tiles", "ui/app-icon", "ui/surroundings", start);
