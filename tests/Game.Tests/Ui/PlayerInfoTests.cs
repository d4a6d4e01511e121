/*
 * Starts the map and checks what its PlayerInfoView bar shows of hearts and coins, and when it
 * hides. Tests change Player directly and let the host run, since countdowns and counting coins
 * need time to move. The shop has a PlayerInfoView of its own, so some checks compare two bars.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class PlayerInfoTests : GameTest
{
    private readonly PlayerInfoView bar;

    private static Player Player => Game.getInstance().player;

    public PlayerInfoTests()
    {
        StartMap();
        bar = Host.Find("PlayerInfoView").Get<PlayerInfoView>()!;
    }

    [Theory]
    [InlineData(2, 0, "2 20:00")]
    [InlineData(5, 0, "5 Full")]
    [InlineData(8, 0, "8 Full")]
    [InlineData(2, 3700, "1 hour")]
    public void Hearts_are_shown_with_the_time_to_the_next_one_or_endless(int hearts, int infinite, string shown)
    {
        // Five hearts already read "Full", and eight, which is beyond that, do so too.
        Player.setHeart(hearts);
        if (infinite > 0)
            Player.setItemNum(K_INFINITE_HEART, infinite, "TEST");
        Host.Run(infinite > 0 ? 0 : 1); // endless ones are counted from the first moment on
        // Only visible texts are joined, in this order: two hearts give "2 20:00", while endless
        // ones leave just "1 hour" for 3700 seconds.
        var texts = new[] { bar.heartText, bar.countdown, bar.infiniteCountdown }.Where(text => text.Node.IsActive);
        // After a second of running the countdown may already say 19:59, which counts as 20:00
        // here.
        Assert.Equal(shown, string.Join(' ', texts.Select(text => text.Value)).Replace("19:59", "20:00"));
    }

    [Fact]
    public void The_bar_makes_room_for_the_heart_dialog_and_comes_back()
    {
        Host.Tap("btnBuyHeart");
        Host.Run(1);
        Assert.False(bar.Node.IsActive);
        Host.Tap(Host.Find("best").Find("button")!); // there are no coins for it
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.True(bar.Node.IsActive);
        Host.Tap("btnBuyCoin");
        Host.Run(1);
        // Looks at the shop's own bar, which offers no hearts.
        Assert.False(Host.Find("ShopView").GetBelow<PlayerInfoView>()!.btnBuyHeart.Node.IsActive);
    }

    [Fact]
    public void New_coins_are_counted_when_they_have_flown_in_and_a_newer_number_ends_that()
    {
        Player.setCoin(1500, "TEST");
        // The new number waits for the event below, so the old one still stands.
        Assert.Equal("0", bar.coinText.Value);
        EventManager.GetInstance().DispachEvent(GAME.REFRESH_COIN_ADD_ANIM);
        Host.Run(1);
        // About halfway to 1500 after one second. The comma is removed because int.Parse does not
        // accept it by default.
        Assert.InRange(int.Parse(bar.coinText.Value.Replace(",", "")), 600, 900);
        // Comes in the middle of the counting. The bar has to end at 1500 - 500 = 1,000 and not
        // run on to the old goal.
        Player.addCoin(-500, "TEST");
        Host.Run(2);
        Assert.Equal("1,000", bar.coinText.Value);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Coins_that_come_in_the_shop_are_announced_only_there()
    {
        Host.Tap("btnBuyCoin");
        Host.Run(1);
        Player.setCoin(300, "TEST");
        Host.Run(0.5f);
        // The map's bar comes first and the shop's second. Only the second announces the coins,
        // but both show 300 in the end.
        var bars = Scenes.Root.AllBelow<PlayerInfoView>().ToArray();
        Assert.Equal([false, true], bars.Select(bar => bar.addTxt.Node.IsActive));
        Host.Run(2);
        Assert.Equal(["300", "300"], bars.Select(bar => bar.coinText.Value));
    }
}
