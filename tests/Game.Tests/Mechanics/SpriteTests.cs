/*
 * Checks the sprites, which stand below a column of tiles and climb as it is cleared. Taking or
 * moving tiles changes a sprite's Pos or drops it from Board.mjSpriteList at once, while its node
 * follows in the next frames. A sprite with no tile left above it counts as rescued.
 */
namespace LanternTiles.Tests;

public class SpriteTests : PlayTest
{
    private const int Sprite = 2305;

    [Fact]
    public void A_sprite_climbs_to_the_next_tile_and_flies_off_when_none_is_left()
    {
        Open($"2 0 4 11, 2 0 8 12, 8 0 4 11, 8 0 8 12, 12 0 4 13, 14 0 4 13, 2 0 0 {Sprite}", mode: (int)MissionMode.Sprite);
        var sprite = Assert.Single(Board.mjSpriteList);
        var place = sprite.Node.Position;
        TapTiles(0, 2);
        // It stops two below the next tile: 8 - 2 = 6.
        Assert.Equal(6, sprite.Pos.z);
        Host.Run(4);
        Assert.Equal(place + new System.Numerics.Vector2(0, 6 * MahjongUnit2D.GRID_LENGTH), sprite.Node.Position);

        TapTiles(1, 3);
        Assert.Empty(Board.mjSpriteList);
        // Rescuing the sprite wins this mode although the 13s are left.
        Assert.Equal((1, true), (Board.takenUnits.Settlement.rescueSpriteNum, Board.isGameWin));
        Host.Run(4);
        Assert.False(sprite.Exists());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_tile_that_moves_away_frees_the_sprite_and_one_that_comes_holds_it()
    {
        Open($"2 0 4 11, 8 0 4 11, 12 0 4 13, 14 0 4 13, 2 0 0 {Sprite}, 8 0 0 {Sprite}");
        var move = new GameScene2D.MoveParam();
        move.Units.Add(new(Tile(0), Tile(0).Pos, new Int3(8, 0, 8)));
        Board.handleMoveMJ(move);
        Assert.Equal(8, Assert.Single(Board.mjSpriteList).Pos.x);
        Host.Run(1.5f);
        // The tile that moved now lies in the second sprite's column, so this one pair clears it.
        TapTiles(1, 0);
        Host.Run(4);
        Assert.Equal(2, Board.takenUnits.Settlement.rescueSpriteNum);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_sprite_finds_the_room_that_a_higher_one_has_left()
    {
        Open($"2 0 8 11, 2 0 14 12, 8 0 4 11, 8 0 8 12, 12 0 4 13, 14 0 4 13, 2 0 6 {Sprite}, 2 0 2 {Sprite}");
        TapTiles(0, 2);
        // The higher one goes first, to 14 - 2 = 12, and the lower one stops two below it, at 10.
        Assert.Equal([12, 10], Board.mjSpriteList.Select(sprite => sprite.Pos.z));
        TapTiles(1, 3);
        Assert.Empty(Board.mjSpriteList);
    }
}
