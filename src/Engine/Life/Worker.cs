namespace LanternTiles.Engine;

/// <summary>Long work beside the main thread, on its own copy of the data.</summary>
public static class Worker
{
    private static int running;

    /// <summary>Jobs that have not ended yet. The headless host waits for them between frames.</summary>
    public static int Running => Volatile.Read(ref running);

    /// <summary>Starts a job whose end somebody asks for.</summary>
    public static Task<T> Start<T>(Func<T> job)
    {
        Interlocked.Increment(ref running);
        return Task.Run(() =>
        {
            try
            {
                return job();
            }
            finally
            {
                Interlocked.Decrement(ref running);
            }
        });
    }

    /// <summary>The same for a job that mostly waits, as for a server.</summary>
    public static async Task StartWaiting(Func<Task> job)
    {
        Interlocked.Increment(ref running);
        try
        {
            await Task.Run(job);
        }
        finally
        {
            Interlocked.Decrement(ref running);
        }
    }

    /// <summary>
    /// Runs a job and hands its result to the main thread in a later frame, if the owner still exists then.
    /// An error is logged and gives the result's default.
    /// </summary>
    public static void Run<T>(Func<T> job, Action<T?> then, IMortal owner, float afterSeconds = 0) => Start<T?>(() =>
    {
        T? result = default;
        try
        {
            result = job();
        }
        catch (Exception error)
        {
            Log.Exception(error, "Worker");
        }
        MainThread.Post(() =>
        {
            if (owner.Exists())
                then(result);
        }, afterSeconds);
        return result;
    });
}
