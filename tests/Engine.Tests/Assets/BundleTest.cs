/*
 * Base for tests that need bundles: Open packs texts into a zip in Folder and opens it through
 * Assets. xUnit makes a new instance for each test, so folder and bundles belong to one test.
 */
using System.IO.Compression;

namespace LanternTiles.Engine.Tests;

/// <summary>A test with bundles of its own, which are closed after it.</summary>
public abstract class BundleTest : EngineTest
{
    private readonly List<Bundle> opened = [];

    protected string Folder { get; } = Directory.CreateTempSubdirectory().FullName;

    protected Bundle Open(string name, params (string Name, string Text)[] files)
    {
        var path = Path.Combine(Folder, name);
        using (var zip = ZipFile.Open(path, ZipArchiveMode.Create))
            foreach (var (file, text) in files)
            {
                using var writer = new StreamWriter(zip.CreateEntry(file).Open());
                writer.Write(text);
            }
        opened.Add(Assets.Open(path)!);
        return opened[^1];
    }

    public override void Dispose()
    {
        // Bundles are closed before their files are deleted. One that the test has closed already
        // is closed again here.
        opened.ForEach(bundle => Assets.Close(bundle, withAssets: true));
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
    }
}
