namespace LanternTiles.Tests;

[Collection("Game")]
public sealed class ContentTests : IDisposable
{
    private readonly Bundle[] bundles = [.. Directory.GetFiles(Path.Combine(Assets.Folder, "AssetBundle")).Select(file => Assets.Open(file)!)];
    private readonly List<string> errors = [];

    public ContentTests() => Log.Written += Note;

    [Fact]
    public void Packaged_bundles_lie_beside_the_program()
    {
        Assert.True(Assets.Resources!.Has<byte[]>("Audio/button"));
        Assert.True(Assets.Has<string>("Assets/Update/Data/mission/50.json.txt"));
    }

    [Fact]
    public void Every_template_loads_with_all_assets_that_it_names()
    {
        var hidden = new Node { IsActive = false }; // nothing is created below it
        foreach (var bundle in bundles.Append(Assets.Resources!))
            foreach (var file in bundle.Files.Where(file => file.EndsWith(".xml")))
                bundle.Load<Template>(file)?.Make(hidden);
        Assert.Empty(errors);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        foreach (var bundle in bundles)
            Assets.Close(bundle, withAssets: true);
    }

    private void Note(LogEntry entry)
    {
        if (entry.Level is LogLevel.Error or LogLevel.Exception)
            errors.Add(entry.Message);
    }
}
