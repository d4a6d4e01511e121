/*
 * Checks that Worker.Run does a job on another thread and hands its result to a follow-up in a
 * frame on the main thread, as long as the owner still exists. Each test waits for the job first,
 * so that only the frames decide when the follow-up comes.
 */
namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class WorkerTests : EngineTest
{
    private readonly Node owner = new("owner");
    private readonly List<string> followed = [];

    /// <summary>
    /// Running counts jobs and not waiting follow-ups. A job that hangs fails the test after 5
    /// seconds.
    /// </summary>
    private static void AwaitJobs() => Assert.True(SpinWait.SpinUntil(() => Worker.Running == 0, 5000));

    [Fact]
    public void The_follow_up_runs_in_a_later_frame_on_the_main_thread()
    {
        var main = Environment.CurrentManagedThreadId;
        Worker.Run(() => Environment.CurrentManagedThreadId, thread => followed.Add($"{thread != main} {Environment.CurrentManagedThreadId == main}"), owner);
        AwaitJobs();
        Assert.Empty(followed);
        Frame();
        Assert.Equal(["True True"], followed);
    }

    [Fact]
    public void It_runs_after_a_failure_too_and_waits_when_asked()
    {
        // The failed job passes null on. Two frames make 0.5 seconds, short of 0.6; the third
        // reaches 0.75.
        Worker.Run<string>(() => throw new InvalidOperationException("no deal"), deal => followed.Add(deal ?? "none"), owner, afterSeconds: 0.6f);
        AwaitJobs();
        Frames(2);
        Assert.Empty(followed);
        Frame();
        Assert.Equal(["none"], followed);
        Assert.Contains(Logged, entry => entry.Level == LogLevel.Exception && entry.Message.Contains("no deal"));
    }

    [Fact]
    public void It_is_dropped_when_its_owner_is_gone_by_then()
    {
        Worker.Run(() => 1, _ => followed.Add("late"), owner);
        AwaitJobs();
        owner.Destroy();
        Frame();
        Assert.Empty(followed);
    }
}
