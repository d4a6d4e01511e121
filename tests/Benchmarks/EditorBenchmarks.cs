using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;
using SkiaSharp;

namespace LanternTiles.Benchmarks;

/// <summary>A map of 300 units in the level editor: it opens within 0.2 s, and an edit takes less than 4 ms. A page of levels takes less than 50 ms.</summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 20, iterationCount: 100, invocationCount: 1)]
[MedianColumn, MaxColumn]
public class EditorBenchmarks
{
    private readonly SKCanvas window = new SKNoDrawCanvas(1920, 1080);
    private readonly string project = Directory.CreateTempSubdirectory("lantern-tiles-project-").FullName;
    private HeadlessHost host = null!;
    private EditorMap map = null!;
    private MapInfo file = null!;

    [GlobalSetup]
    public void Start()
    {
        Servers.PrepareGames();
        host = new HeadlessHost();
        UnpackLevels();
        Screen.Size = EditorStart.ScreenSize;
        EditorStart.Run(project);
        host.WaitForScene("Editor2D");
        host.Step();
        map = Scenes.Root.GetBelow<EditorMap>()!;

        file = MapEditorScene2D.getInstance()!.getMapInfo("benchmark");
        var level = MapEditorScene2D.createNewMapData();
        level.units =
        [
            .. from layer in Enumerable.Range(0, 5) from x in Enumerable.Range(0, 10) from z in Enumerable.Range(0, 6)
               select new EditorMJUnit(new Int3(2 * x + 1, layer, 2 * z + 1), 0),
        ];
        EditorMap.saveMap(file, level);
        Open();
        host.MoveTo(map.mjLayer.ToWorld(MahjongUnit2D.getPos(new Int3(5, 4, 16))));
    }

    [GlobalCleanup]
    public void End()
    {
        host.Dispose();
        Directory.Delete(project, recursive: true);
    }

    /// <summary>From the file to the first picture.</summary>
    [Benchmark]
    public void Open()
    {
        MapEditorScene2D.removeMapCache(file);
        MapEditorScene2D.getInstance()!.showMap(file);
        Frame();
    }

    /// <summary>A page of nine levels, drawn anew, to its first picture.</summary>
    [Benchmark]
    public void ShowLevels()
    {
        MapEditorScene2D.getInstance()!.showChapters();
        Frame();
    }

    /// <summary>A tile is placed and taken back: two edits.</summary>
    [Benchmark(OperationsPerInvoke = 2)]
    public void Edit()
    {
        map.tryOp(EditorMap.OPType.Attach);
        Frame();
        map.undo();
        Frame();
    }

    private void Frame()
    {
        host.Step();
        Renderer.Draw(window, 1920, 1080);
    }

    /// <summary>The editor works on files; here they come from the packed content.</summary>
    private void UnpackLevels()
    {
        var data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;
        foreach (var path in data.Files)
        {
            var copy = Path.Combine(project, path);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.WriteAllBytes(copy, data.Read(path));
        }
        Assets.Close(data, withAssets: true);
    }
}
