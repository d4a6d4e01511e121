namespace LanternTiles.Tests;

public class HowToPlayTests : GameTest
{
    [Fact]
    public void The_rules_are_read_page_by_page()
    {
        StartLevel(1);
        Host.Run(3);
        Game.getInstance().showHowToPlay();
        for (var page = 1; page <= 3; page++)
        {
            Host.Run(0.6f);
            SavePicture($"rules{page}");
            Assert.Equal(page == 1, Host.Find("howToPlay").FindBelow("pair")!.IsActive);
            Host.Tap("btnNext");
        }
        Host.Run(0.6f);
        Assert.Null(Util.getCurrentCanvas()!.FindBelow("howToPlay"));

        Game.getInstance().showHowToPlay();
        Host.Run(0.6f);
        Host.Press(Key.Escape);
        Host.Run(0.6f);
        Assert.Null(Util.getCurrentCanvas()!.FindBelow("howToPlay"));
        Assert.Empty(Host.Errors);
    }
}
