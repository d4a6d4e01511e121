/*
 * Plays a board whose small creature is held between two tiles and whose big one lies under a
 * third, and follows both as matches set them free.
 */
namespace LanternTiles.Tests;

public class CollectionTests : PlayTest
{
    private const int Small = (int)GameConfig.COLLECTION.CollectionSmall, Big = (int)GameConfig.COLLECTION.CollectionBig;

    [Fact]
    public void A_creature_jumps_off_when_nothing_holds_it()
    {
        // Creatures are not numbered, so tiles 0 and 1 are the 11s, 2 and 3 the 12s.
        Open($"2 0 2 11, 4 0 2 {Small}, 6 0 2 11, 12 0 4 {Big}, 12 1 4 12, 2 0 8 12, 2 0 14 13, 6 0 14 13", (int)MissionMode.Collect);
        var (small, big) = (Board.mjCollections.Values.First(), Board.mjCollections.Values.Last());
        Host.Run(2);
        SavePicture("collection-1");

        Host.Tap(small.Node);
        Assert.False(small.IsIdel);
        Host.WaitFor(() => small.IsIdel);

        TapTiles(0, 1);
        Assert.Equal((1, 1), (Board.takenUnits.collectCollectionNum, Board.mjCollections.Count));
        Host.Run(0.6f);
        SavePicture("collection-2");
        Host.WaitFor(() => !small.Exists());
        Assert.True(big.Exists());
        TapTiles(2, 3);
        // The pair of 13s is still there: the goal asks for the creatures, not the tiles.
        Assert.True(Board.isGameWin);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Empty(Host.Errors);
    }
}
