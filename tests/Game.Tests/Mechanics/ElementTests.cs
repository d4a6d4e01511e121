/*
 * Plays boards where elements fly into jars of limited capacity. A match settles at once which
 * elements leave and which jar is full, while the flight and the jar's exit are shown over the
 * following frames. The tests therefore read the board's tables straight after a tap, and use
 * Host.Run or Host.WaitFor before they look at the nodes.
 */
namespace LanternTiles.Tests;

public class ElementTests : PlayTest
{
    private const int Element = Boards.ElementSmall, Jar = Boards.JarSmall;

    [Fact]
    public void Elements_fly_into_a_jar_that_leaves_when_it_is_full()
    {
        Open($"2 0 2 11, 4 0 2 {Element}, 6 0 2 11, 14 0 2 {Element}, 6 0 22 {Jar} 2, 6 1 22 12, 14 0 22 12, 2 0 8 13, 14 0 8 13", (int)MissionMode.Element);
        var jar = Board.mjSpriteHomes.Values.Single();
        // Kept here because the board's table drops the elements as soon as they set off.
        HomeSpriteUnit2D[] elements = [.. Board.mjHomeSprites.Values];
        SavePicture("element-1");
        TapTiles(0, 1); // nothing holds them, but the jar is covered
        Assert.Equal((2, false), (Board.mjHomeSprites.Count, jar.IsOpen));

        // Taking the 12 on top opens the jar. The two elements fill its 2 places, so the goal is
        // met with the 13s still lying there.
        TapTiles(2, 3);
        Assert.Equal((0, 0, true), (Board.mjHomeSprites.Count, Board.mjSpriteHomes.Count, Board.isGameWin));
        Host.Run(1.3f);
        SavePicture("element-2");
        Host.WaitFor(() => elements.All(element => element.Node.IsBelow(jar.goContent)));
        Assert.Equal(("2/2", true), (jar.txtCapacity.Value, jar.Node.Scale.X > 0.5f));
        Host.Run(0.25f);
        SavePicture("element-3");
        Host.WaitFor(() => !jar.Node.IsActive);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Equal(2, Board.takenUnits.Settlement.collectElements);
        Assert.Empty(Host.Errors);
    }

    /// <summary>
    /// The flight is cut short at two moments, and in both the element is still there.
    /// </summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(1)]
    public void A_flight_ends_when_the_next_map_is_laid_on_the_board(float after)
    {
        Open($"2 0 2 11, 4 0 2 {Element}, 6 0 2 11, 14 0 22 {Jar} 2, 2 0 8 13, 14 0 8 13");
        var element = Board.mjHomeSprites.Values.Single();
        TapTiles(0, 1);
        Host.Run(after);
        Assert.True(element.Exists());
        Board.setGameOver(true);
        Board.regenerate(Board.missionData);
        var hasLanded = false;
        Host.WaitFor(() =>
        {
            // Looked for at each check of the wait, since the flash need not last until the game
            // has started.
            hasLanded |= Board.mjLayer.Find("flash") is not null;
            return Board.isGameStarted;
        });
        Assert.Equal((false, false), (element.Exists(), hasLanded));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_cap_of_a_jar_flies_off_once_while_a_pet_takes_pairs()
    {
        Open($"6 0 8 {Jar} 2, 6 1 8 12, 14 0 8 12, 2 0 14 13, 14 0 14 13, 2 0 2 14, 14 0 2 14", (int)MissionMode.Element);
        var cap = Board.mjSpriteHomes.Values.Single().imgCap.Node;
        // Taken before the start as the highest point allowed; a second launch from the air could
        // pass it.
        var highest = cap.WorldPosition.Y + 86;
        // Two pairs go in one call, and tile 0 is the one that covers the jar.
        Board.HandleMultiDisposel([Tile(0), Tile(1), Tile(2), Tile(3)], 2, true, GameScene2D.DisposeAnimType.SKILL, null);
        for (var frame = 0; frame < 180; frame++)
        {
            Host.Step();
            Assert.True(!cap.Exists() || cap.WorldPosition.Y <= highest + 0.1f);
        }
        Assert.False(cap.Exists());
    }

    [Fact]
    public void An_element_stays_while_its_own_kind_of_jar_has_no_room()
    {
        // The small jar has one place and leaves when that is filled. The second element then
        // finds just the big jar, which takes none of its kind and stays empty.
        Open($"2 0 2 11, 6 0 2 11, 10 0 2 {Element}, 14 0 2 {Element}, 4 0 8 {Jar} 1, 12 0 8 {Boards.JarBig} 4, 2 0 14 12, 6 0 14 12");
        Board.layout.isStrictSprite = true;
        TapTiles(0, 1);
        Assert.Equal((1, 1, 0), (Board.mjHomeSprites.Count, Board.mjSpriteHomes.Count, Board.mjSpriteHomes.Values.Single().UsedCapacity));
        Host.Run(3);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Without_a_way_on_the_board_points_at_elements_and_jars()
    {
        Open($"2 0 2 11, 6 0 2 {Element}, 6 0 8 {Jar}, 14 0 8 {Boards.JarBig}, 12 0 2 {Boards.ElementBig}");
        Board.tipsElements();
        Host.Run(1);
        SavePicture("element-tips");
        // Two elements and two jars make four spots.
        Assert.Equal(4, Board.mjLayer.AllBelow<UnitSpot>().Count());
        Assert.Empty(Host.Errors);
    }
}
