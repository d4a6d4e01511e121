namespace LanternTiles.Tests;

/// <summary>Tests that use what a whole program shares, without playing. They run one after the other.</summary>
[CollectionDefinition("Game", DisableParallelization = true)]
public static class SharedState;

/// <summary>All packaged bundles, open for a test that looks into them.</summary>
public sealed class GameContent : IDisposable
{
    private readonly Bundle[] opened = [.. Directory.GetFiles(Path.Combine(Assets.Folder, "AssetBundle")).Select(file => Assets.Open(file)!)];

    /// <summary>With the resources that are always open.</summary>
    public IEnumerable<Bundle> Bundles => opened.Append(Assets.Resources!);

    public void Dispose()
    {
        foreach (var bundle in opened)
            Assets.Close(bundle, withAssets: true);
    }
}
