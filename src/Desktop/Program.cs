using LanternTiles;
using LanternTiles.Engine;

Log.Written += entry => Console.WriteLine(entry.Level == LogLevel.Log ? entry.Message : $"{entry.Level}: {entry.Message}");
return DesktopHost.Run("Lantern Tiles", InitializeOnLoad.Initialize);
