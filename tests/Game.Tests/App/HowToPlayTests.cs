/*
 * Steps through the rules with btnNext, whose third tap closes the view, and closes them with
 * Escape from the first page. It then checks that the same button position, tapped once more, does
 * no harm.
 */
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
            // The node "pair" belongs to the first page alone, so its state tells whether the page
            // was turned.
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

    /// <summary>Behind the rules "Map" would be under the finger.</summary>
    [Fact]
    public void One_tap_too_many_at_their_end_leaves_no_level()
    {
        StartLevel(1);
        Host.Run(3);
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnHowToPlay");
        Host.Run(1);
        // The position is kept because the button is gone after the third tap; the fourth hits
        // whatever lies there.
        var next = Host.Find("btnNext").WorldPosition;
        for (var tap = 1; tap <= 4; tap++)
        {
            Host.Tap(next);
            Host.Run(0.4f);
        }
        Host.Run(1);
        Assert.NotNull(Scenes.Root.GetBelow<PauseView>());
        Assert.Empty(Host.Errors);
    }
}
