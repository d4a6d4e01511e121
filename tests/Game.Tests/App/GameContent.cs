namespace LanternTiles.Tests;

/// <summary>The packaged configuration, open for all tests that use it. They run one after the other.</summary>
[CollectionDefinition("Game", DisableParallelization = true)]
public sealed class GameContent : ICollectionFixture<GameContent>, IDisposable
{
    private readonly Bundle data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;

    public void Dispose() => Assets.Close(data, withAssets: true);
}
