/*
 * Tests FirstRun.Begin, which gives the first start in a folder an object to hold and later starts
 * null. A later start calls the first one's callback: true keeps the place, false lets the
 * newcomer have it once the first is disposed.
 */
namespace LanternTiles.Engine.Tests;

public sealed class FirstRunTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("run").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_second_start_calls_the_first_and_gets_nothing()
    {
        using var called = new SemaphoreSlim(0);
        using (var first = FirstRun.Begin(folder, () => { called.Release(); return true; }))
        {
            Assert.NotNull(first);
            // Repeated starts show that the first still listens after each call.
            for (var start = 0; start < 20; start++)
            {
                Assert.Null(FirstRun.Begin(folder, () => true));
                Assert.True(called.Wait(TimeSpan.FromSeconds(5), TestContext.Current.CancellationToken));
            }
        }
        using var next = FirstRun.Begin(folder, () => true);
        Assert.NotNull(next);
    }

    [Fact]
    public async Task A_start_while_the_first_one_ends_takes_its_place()
    {
        using var called = new SemaphoreSlim(0);
        var first = FirstRun.Begin(folder, () => { called.Release(); return false; });
        // Begin runs as a task because it can't succeed until the first is disposed below.
        var next = Task.Run(() => FirstRun.Begin(folder, () => true));
        // Disposing only after the call makes sure that the newcomer met a first that was still
        // there.
        await called.WaitAsync(TestContext.Current.CancellationToken);
        first!.Dispose();
        using var second = await next;
        Assert.NotNull(second);
        Assert.Null(FirstRun.Begin(folder, () => true)); // and is called in its turn
    }
}
