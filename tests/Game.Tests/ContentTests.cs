namespace LanternTiles.Tests;

public class ContentTests
{
    [Fact]
    public void Packaged_bundles_lie_beside_the_program()
    {
        Assert.NotNull(Assets.Resources);
        Assert.True(Assets.Has<byte[]>("Audio/button"));

        var data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;
        Assert.True(data.Has<string>("Assets/Update/Data/mission/50.json.txt"));
        Assets.Close(data, withAssets: true);
    }
}
