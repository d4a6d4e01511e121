namespace LanternTiles.Tests;

[Collection("Whole game")]
public class StageTests : GameTest
{
    private static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    [Fact]
    public void A_level_is_dealt_and_enters()
    {
        QuickStart.Run(20);
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true });
        if (Environment.GetEnvironmentVariable("SHOTS") is { } shots) Host.SavePicture(shots + "/stage.png");
        Assert.Equal(88, Board.mjList.Count);
        Assert.Empty(Host.Errors);
    }
}
