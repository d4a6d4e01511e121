/*
 * Loses levels, or opens the dialog before one, and checks which offers appear, in which order,
 * and what buying them changes. Lose brings a stuck level to its ReviveView, Offers turns the
 * strip there into words, and Buy presses through a purchase. Wait moves the host's clock between
 * losses, because offers depend on the time of day and on what was shown before. State in Player
 * and Game carries over from one loss to the next within a test.
 */
using System.Numerics;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>What the store offers where a level may be lost, and before hard ones.</summary>
public class OfferTests : PlayTest
{
    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;

    /// <summary>
    /// An offer with a "witch" node below it reads as "road", any other as "bag". The words keep
    /// the order of the strip, so "bag road" and "road bag" differ, and an empty strip gives "".
    /// </summary>
    private static string Offers => string.Join(' ', FindOffers().Select(offer => offer.FindBelow("witch") is null ? "bag" : "road"));

    public OfferTests() => File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), """{"Store":"test"}""");

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Fact]
    public void Lost_levels_bring_offers_which_change_places()
    {
        Lose();
        Assert.Equal("bag road", Offers);
        Assert.Equal([1, 0.5f], FindOffers().Select(offer => offer.Alpha));
        var strip = Host.Find("offers");
        var grip = strip.WorldPosition + new Vector2(100, 100);
        Host.Drag(grip, grip - new Vector2(330, 0)); // it goes on to the second one by itself
        Host.Run(4);
        // Rounded to three places, so that a tiny rest of the fade does not fail the comparison.
        Assert.Equal([0.5f, 1], FindOffers().Select(offer => MathF.Round(offer.Alpha, 3)));
        Assert.Equal(360, FindOffers()[1].WorldPosition.X, 1f);
        Lose();
        Assert.Equal("road bag", Offers);
        // Who has the road privilege gets no road offer. One offer is left, and the dots for
        // changing between several are hidden.
        Player.hasRoadPrivilege = true;
        Lose();
        Assert.Equal("bag", Offers);
        Assert.False(Host.Find("ReviveView").FindBelow("dots")!.IsActive);
    }

    [Fact]
    public void The_bag_is_there_for_half_an_hour_a_day_until_it_is_bought()
    {
        Lose();
        // Takes the road offer out, so that an empty string below means that the bag is gone.
        Player.hasRoadPrivilege = true;
        // One minute more than the half hour that began with the first loss.
        Wait(TimeSpan.FromMinutes(31));
        Lose();
        Assert.Equal("", Offers);
        Wait(TimeSpan.FromDays(1));
        Lose();
        Assert.Equal("bag", Offers);
        Buy(FindOffers()[0]);
        Assert.Equal(800, Player.getCoin());
        Lose();
        Assert.Equal("", Offers);
    }

    [Fact]
    public void The_witch_saves_the_level_at_once()
    {
        Lose();
        Buy(FindOffers()[1]);
        Host.Run(2);
        // Lose left no shuffles, and there are still none: the purchase used one revive and let
        // the level go on.
        Assert.Equal((1, false, 0), (Board.retryReviveTimes, Board.isGameOver, Player.getItemNum(K_ITEM_SHUFFLE)));
        Assert.True(Player.hasRoadPrivilege);
    }

    [Theory]
    [InlineData(15, true)]
    [InlineData(12, false)]
    public void Boosters_are_offered_before_hard_levels(int mission, bool isOffered)
    {
        StartMap();
        Player.resetLevel(1, 14, 1000, 3); // all of them are known by then
        (Game.preGame.currentSelectChapterId, Game.preGame.currentSelectMissionId) = (0, mission);
        Game.preGame.show(true, false);
        Host.Run(1);
        var offer = Host.Find("PreGameView").FindBelow("bundle")!.Find("offer");
        Assert.Equal(isOffered, offer is not null);
        if (offer is null)
            return;
        // Only the difference counts, so the test does not depend on how many hints the player
        // starts with.
        var before = Player.getItemNum(K_TABLET_TIPS);
        Buy(offer);
        Assert.Equal(before + 8, Player.getItemNum(K_TABLET_TIPS));
    }

    private static Node[] FindOffers() => [.. Scenes.Root.FindBelow("ReviveView")!.FindBelow("strip")!.Children];

    /// <summary>
    /// With no shuffle in stock, taps on the first two tiles of the stuck level end it. The last
    /// second lets the offers settle before they are read.
    /// </summary>
    private void Lose()
    {
        Open(Stuck);
        Game.isRoadWitchVaild = true;
        Player.setItemNum(K_ITEM_SHUFFLE, 0, "TEST");
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
    }

    /// <summary>The player comes back after a while.</summary>
    private void Wait(TimeSpan time)
    {
        // The clock jumps while the game is minimised, and the step after Restore lets it react to
        // the new time.
        Host.Minimise();
        Host.UtcNow += time;
        Host.Restore();
        Host.Step();
    }

    private void Buy(Node offer)
    {
        // Two presses are needed: the offer's own button, then "btnRight" in what opens. Each gets
        // a second to take effect.
        Host.Tap(offer.Find("button")!);
        Host.Run(1);
        Host.Tap("btnRight");
        Host.Run(1);
    }
}
