namespace LanternTiles.Tests;

[Collection("Game")]
public class ShippedLevelTests
{
    [Fact]
    public void Every_level_can_be_dealt()
    {
        var data = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;
        try
        {
            var config = Json.Read<MahjongLayout.Config>(data.Load<string>("gameDifficultyDis.json")!);
            foreach (var file in data.Files.Where(file => file.Contains("/mission/")))
            {
                var level = Json.Read<EditorData>(data.Load<string>(file)!);
                Assert.Empty(MahjongLayout.FindLevelFaults(level, config));
                Assert.All(MahjongLayout.Test(config, level, 2), report => Assert.Null(report.err));
            }
        }
        finally
        {
            Assets.Close(data, withAssets: true);
        }
    }
}
