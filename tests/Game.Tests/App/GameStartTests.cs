namespace LanternTiles.Tests;

[Collection("Whole game")]
public class GameStartTests : GameTest
{
    [Fact]
    public void The_game_starts()
    {
        GameStart.enterGame();
        Host.WaitFor(() => StartModule.Instance is { IsLoaded: true });
        Assert.Empty(Host.Errors);
    }
}
