namespace LanternTiles.Tests;

public class TapTests : PlayTest
{
    [Fact]
    public void First()
    {
        Open(FourInARow);
        Tap(2, 0, 2);
        Assert.Equal(At(2, 0, 2), Board.selectedMJ);
        Tap(8, 0, 2);
        Assert.Null(Board.selectedMJ);
        Assert.Equal(2, Board.mjList.Count);
        Assert.Equal(10, Board.score.getScore());
        Host.Run(0.3f);
        Tap(4, 0, 2);
        Tap(6, 0, 2);
        Assert.Empty(Board.mjList);
        Assert.True(Board.isGameWin);
        Host.Run(5);
        Assert.Empty(Host.Errors);
    }
}
