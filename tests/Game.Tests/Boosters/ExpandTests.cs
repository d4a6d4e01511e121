/*
 * Builds boards from lists of "x y z face" entries and lays their tiles out flat, through
 * expandTils on a list of tiles or layOutFlat on the running board. The tests then check that the
 * flat tiles come free, stay between the buttons and can be played to a win. Opening, tapping and
 * the passing of time come from PlayTest.
 */
namespace LanternTiles.Tests;

public class ExpandTests : PlayTest
{
    [Fact]
    public void Tiles_laid_flat_can_all_be_taken_and_leave_jars_alone()
    {
        // Towers, a lock and armour; the jar stands where the flat tiles would lie.
        Open("20 0 2 11, 20 1 2 12, 20 2 2 13, 22 0 2 11, 24 0 2 12, 26 0 2 13, 26 0 4 14, 26 0 6 14, 22 0 2 7169, 24 0 2 3586, 7 0 2 4609");
        var jar = Board.layout.spriteHomeInfos.Values.Single();
        List<Tile> tiles = [.. Board.layout.Tiles.Values];
        Board.expandTils(tiles);

        Assert.Equal(tiles, Board.layout.Tiles.Values);
        // Eight tiles and the jar have places of their own, which makes 9; the entries 7169 and
        // 3586 repeat the places of an 11 and a 12 and add none.
        Assert.Equal(9, tiles.Select(tile => tile.pos).Distinct().Count());
        Assert.Equal(jar.SelfTile.pos, tiles.Single(tile => tile.value == 4609).pos);
        foreach (var tile in tiles)
        {
            Assert.Equal(tile.value != 4609, Board.layout.IsTileFree(tile)); // an empty jar stays
            Assert.False(Board.layout.IsTileConflict(tile, tile.pos));
        }
        Assert.False(Board.mjLocks.Values.Single().Node.IsActive);
    }

    [Fact]
    public void However_many_tiles_are_laid_flat_they_stay_between_the_bars()
    {
        // Fills layers of 49: i = 137 gets x 8, y 2, z 10 and face 16. As i / 2 picks the face,
        // each even i shares its face with the next one.
        Open(string.Join(", ", Enumerable.Range(0, 138).Select(i => $"{2 * (i % 7)} {i / 49} {2 * (i / 7 % 7)} {11 + i / 2 % 9}")));
        Board.layOutFlat(Board.getCurrentMJTile());
        Host.Run(1);
        Assert.All(Board.mjList, mj => Assert.False(mj.isFixed()));
        var places = Board.mjList.Select(mj => mj.Node.WorldPosition).ToArray();
        Assert.InRange(places.Min(place => place.X), 20, 700);
        Assert.InRange(places.Min(place => place.Y), Board.btnHelp.Node.WorldPosition.Y + 60, 1280);
        Assert.InRange(places.Max(place => place.Y), 0, Board.btnPause.Node.WorldPosition.Y - 60);
        SavePicture("flat");
    }

    [Fact]
    public void A_board_laid_flat_can_be_won_with_its_bubbles_and_frees_its_sprites()
    {
        Open("4 0 0 11, 4 1 0 12, 8 0 4 11, 10 0 4 12, 14 0 4 13, 18 0 4 13, 14 0 0 2305");
        // The first 11 lies under a 12 while it is taken, and one bubble has to be left.
        Board.HandleMultiDisposel([Tile(0), Tile(2)], 1, true, GameScene2D.DisposeAnimType.HAMMER, null);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Single(Board.mjBubbles);
        Board.layOutFlat(Board.getCurrentMJTile());
        Assert.Empty(Board.mjSpriteList);
        Host.Run(1);

        // Stops when fewer than two tiles come back, won or not, so the win is checked afterwards.
        while (Board.getFreePairMJ() is [var first, var second, ..])
        {
            Host.Tap(first.Node);
            Host.Tap(second.Node);
            Host.Run(1);
        }
        Assert.True(Board.isGameWin);
        Assert.Empty(Board.layout.Tiles);
        Assert.Empty(Host.Errors);
    }
}
