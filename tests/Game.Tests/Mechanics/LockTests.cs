/*
 * Checks how locks hold tiles and how keys set them free. Board.mjKeys and Board.mjLocks are
 * looked up by the position of the carrying tile, and a tile under a lock counts as fixed. When
 * the tile of a key is taken or moved, the rules free the locked tile at once, while the key's
 * flight and the opening of the lock follow as animation over the next frames. The tests therefore
 * ask for the state right after an action and for the pictures only after Host has run.
 */
using static LanternTiles.GameScene2D;

namespace LanternTiles.Tests;

public class LockTests : PlayTest
{
    private const int Lock1 = Boards.Lock1, Key1 = Boards.Key1, Lock2 = Lock1 + 1, Key2 = Key1 + 1;

    /// <summary>The first tile carries a key, the third the lock for it, under the fifth; another lock waits on the seventh.</summary>
    private static readonly string board = "2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 10 1 2 13, 2 0 8 13, 6 0 8 14, 10 0 8 14, "
        + $"2 0 2 {Key1}, 10 0 2 {Lock1}, 14 0 2 {Key2}, 6 0 8 {Lock2}";

    [Fact]
    public void A_key_flies_to_its_lock_when_its_tile_is_taken()
    {
        Open(board);
        var (key, itsLock) = (Board.mjKeys[Tile(0).Pos], Board.mjLocks[Tile(2).Pos]);
        TapTiles(4, 5);
        Host.Run(1.5f);
        // The tile above it is gone by now, so the lock alone still holds it.
        Assert.True(Tile(2).isFixed());

        TapTiles(0, 1);
        // Free before the key has arrived: the player need not wait for the flight.
        Assert.False(Tile(2).isFixed());
        Host.Run(1.3f);
        SavePicture("lock-key");
        Assert.True(key.Exists());
        // Either no animation plays yet or it stands at its start, so the lock is still shut while
        // the key flies.
        Assert.Equal(0, itsLock.animGraphic.Playing()?.Time ?? 0);
        Host.Run(0.4f);
        SavePicture("lock-open");
        Assert.False(key.Exists());
        Assert.NotNull(itsLock.animGraphic.Playing());

        TapTiles(2, 3); // which sets the other key free
        TapTiles(6, 7);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Empty(Host.Errors);
    }

    /// <summary>A pet takes several pairs. The next one goes while the key is still on its way.</summary>
    [Fact]
    public void A_lock_waits_for_its_key_whatever_else_goes_and_springs_open_once()
    {
        Open(board);
        var (key, itsLock) = (Board.mjKeys[Tile(0).Pos], Board.mjLocks[Tile(2).Pos]);
        Board.HandleMultiDisposel([Tile(0), Tile(1), Tile(4), Tile(5)], 2, true, DisposeAnimType.SKILL, null);
        var (openings, before) = (0, 0f);
        for (var frame = 0; frame < 300; frame++)
        {
            Host.Step();
            var time = itsLock.animGraphic.Playing()?.Time ?? 0;
            // An opening begins when the time leaves zero or jumps back: 0, 0.1, 0.2, 0.1 would
            // count as two.
            if (time > 0 && (before == 0 || time < before))
                openings++;
            Assert.False(time > 0 && key.Exists());
            before = time;
        }
        Assert.Equal(1, openings);
    }

    [Fact]
    public void What_lies_above_a_lock_lets_the_key_shine_through()
    {
        Open(board);
        TapTiles(0, 1);
        Host.Run(1.1f);
        SavePicture("lock-covered");
        // Tile 4 lies above the lock and turns half transparent for the flight, while tile 5,
        // which covers nothing, stays opaque.
        Assert.InRange(Tile(4).Node.Alpha, Board.sceneConfig.lockTopAlpha, 0.8f);
        Assert.Equal(1, Tile(5).Node.Alpha);
        Host.Run(3);
        Assert.Equal(1, Tile(4).Node.Alpha);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_lock_opens_when_its_tile_moves_and_a_key_then_flies()
    {
        Open(board);
        // These two are no pair: the lock lies on tile 6 and its key on tile 3, while the key of
        // tile 0 belongs to the lock on tile 2.
        var (itsLock, key) = (Board.mjLocks[Tile(6).Pos], Board.mjKeys[Tile(0).Pos]);
        var move = new MoveParam();
        move.Units.Add(new(Tile(6), Tile(6).Pos, new Int3(14, 0, 8)));
        move.Units.Add(new(Tile(0), Tile(0).Pos, new Int3(2, 0, 14)));
        Board.handleMoveMJ(move);
        Assert.False(Tile(6).isFixed());
        Assert.Equal(new Int3(14, 0, 8), itsLock.Pos);
        Host.Run(4);
        Assert.True(itsLock.animGraphic.Playing() is { IsOver: true });
        Assert.False(key.Exists());
        // Tile 2 has not moved; it is freed because the tile with its key has.
        Assert.False(Board.layout.IsTileLockDep(Tile(2).Pos));

        TapTiles(6, 7);
        Assert.DoesNotContain(Tile(6), Board.mjList);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_lock_goes_with_its_tile_and_its_key_finds_none()
    {
        Open(board);
        var key = Board.mjKeys[Tile(3).Pos];
        // Takes the second lock away before its key on tile 3 is released by the next call, so
        // that key has nowhere to fly and must still vanish.
        Board.handleDispelExt(Tile(6), Tile(7), 0, false, DisposeAnimType.SKILL, null);
        Board.handleDispelExt(Tile(2), Tile(3), 0, false, DisposeAnimType.SKILL, null);
        Host.Run(1.5f);
        Assert.False(key.Exists());
        Assert.Empty(Board.mjLocks);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Locks_and_keys_still_know_each_other_when_the_board_was_shuffled()
    {
        Open(board);
        Board.handleShuffle(true, null);
        Host.WaitFor(() => !Board.isTouchLock());
        var (key, itsLock) = (Board.mjKeys.Values.First(), Board.mjLocks.Values.First());
        // Both keep their places and only the tiles under them change, so the carrier has to be
        // asked for anew.
        Assert.Equal((new Int3(2, 0, 2), new Int3(10, 0, 2)), (key.Pos, itsLock.Pos));
        var carrier = (MahjongUnit2D)key.goAttached!;
        Assert.True(Board.layout.IsTileLockDep(itsLock.Pos));
        // Takes the pair without taps, so it does not matter whether the shuffle has left the
        // partner covered or locked.
        Board.handleDispelExt(carrier, Board.getPairMJExcept(carrier)!, 0, false, DisposeAnimType.SKILL, null);
        Host.Run(4);
        Assert.False(key.Exists());
        Assert.False(Board.layout.IsTileLockDep(itsLock.Pos));
        Assert.Empty(Host.Errors);
    }
}
