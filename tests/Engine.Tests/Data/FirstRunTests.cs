namespace LanternTiles.Engine.Tests;

public sealed class FirstRunTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("run").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_second_start_calls_the_first_and_gets_nothing()
    {
        using var called = new SemaphoreSlim(0);
        using (var first = FirstRun.Begin(folder, () => called.Release()))
        {
            Assert.NotNull(first);
            for (var start = 0; start < 20; start++)
            {
                Assert.Null(FirstRun.Begin(folder, () => { }));
                Assert.True(called.Wait(TimeSpan.FromSeconds(5), TestContext.Current.CancellationToken));
            }
        }
        using var next = FirstRun.Begin(folder, () => { });
        Assert.NotNull(next);
    }
}
