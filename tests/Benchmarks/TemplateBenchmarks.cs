/*
 * Times three steps from bundle to board: opening a zip, parsing template text and making nodes.
 * WriteBundle packs the same tile 500 times into a temporary file and loads one template from it,
 * which Make300Tiles then copies. ReadTemplate needs no bundle, since it parses the constant
 * directly.
 */
using System.IO.Compression;
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>A board makes 300 tiles from one template; goal: within 50 ms. Opening a bundle and reading a template: below 1 ms each.</summary>
[MemoryDiagnoser]
public class TemplateBenchmarks
{
    /// <summary>
    /// The TilePart attributes are matched by name to the fields of the class below, and parts
    /// refers to four of the inner nodes.
    /// </summary>
    private const string Tile = """
        <node name="tile" size="97 126">
          <TilePart parts="#shadow, #ground, #face, #mask" />
          <node name="shadow" position="6 -8" size="160 196"><TilePart strength="0.5" /></node>
          <node name="ground" size="160 196"><TilePart /></node>
          <node name="face" size="160 196"><TilePart strength="1" title="face" /></node>
          <node name="back" size="160 196" isActive="false"><TilePart /></node>
          <node name="mask" size="160 196" isActive="false"><TilePart /></node>
          <node name="attachments" fills="true">
            <node name="lock" position="30 -40" /><node name="key" position="30 40" /><node name="snow" position="-30 -40" />
          </node>
        </node>
        """;

    private readonly string path = Path.GetTempFileName();
    private Template tile = null!;

    [GlobalSetup]
    public void WriteBundle()
    {
        // The archive must be disposed before Assets.Open, because a zip gets its directory of
        // entries only then.
        using (var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create))
            for (var i = 0; i < 500; i++)
            {
                // A zip being created allows one open entry at a time, so each writer is closed
                // before the next entry.
                using var writer = new StreamWriter(zip.CreateEntry($"Assets/Update/Game/Game/Prefabs/tile{i}.xml").Open());
                writer.Write(Tile);
            }
        tile = Assets.Open(path)!.Load<Template>("tile0")!;
    }

    [Benchmark]
    public void OpenBundleOf500Files() => Assets.Close(Assets.Open(path)!, withAssets: true);

    [Benchmark]
    public Template ReadTemplate() => new("tile.xml", Tile);

    [Benchmark]
    public void Make300Tiles()
    {
        var board = new Node("board");
        for (var i = 0; i < 300; i++)
            tile.Make(board);
        Loop.BeginFrame(0);
        // Without this, the boards of earlier runs would pile up.
        board.Destroy();
    }
}

public class TilePart : Behaviour
{
    public Node[] parts = [];
    public float strength;
    public string title = "";
}
