/*
 * Checks by numbered objects which ones a pool keeps, drops and hands out again, and that a
 * counting lock opens with its last release.
 */
namespace LanternTiles.Tests;

public class ObjectPoolTests
{
    [Fact]
    public void A_full_pool_drops_what_comes_back()
    {
        int made = 0;
        List<int> dropped = [];
        var pool = new ObjectPool<int>(() => ++made, dropped.Add) { MaxIdle = 2 };
        List<int> taken = [.. Enumerable.Range(0, 4).Select(_ => pool.Get())];

        taken.ForEach(pool.Put);
        // With MaxIdle 2 the pool still takes 1, 2 and 3, and drops 4.
        Assert.Equal([4], dropped);
        Assert.Equal((3, 0), (pool.Count, pool.UsingCount));
        Assert.Equal(3, pool.Get());

        pool.Reserve(5);
        // Two are idle after the Get, so reserving 5 makes three more: 4 + 3 = 7.
        Assert.Equal((5, 7), (pool.Count, made));
    }

    [Fact]
    public void A_lock_is_free_when_every_owner_released_it()
    {
        var pause = new LockInt();
        pause.Lock();
        pause.Lock();
        pause.Unlock();
        Assert.True(pause.IsLocked);
        pause.Unlock();
        // One release too many leaves the count at 0, so the next Lock works.
        pause.Unlock();
        Assert.Equal(0, pause.LockNum);
    }
}
