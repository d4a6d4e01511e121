using System.Diagnostics;
using System.Runtime;

namespace LanternTiles.Engine;

/// <summary>Tells every two seconds how the frames went, and of each one that a player may notice; switched on by the argument --frames.</summary>
internal sealed class FrameLog
{
    private const double Seconds = 2;
    private const double Noticed = 0.025;

    private Usage atStart = Usage.Now;
    private Usage atFrame = Usage.Now;
    private bool hasPicture;
    private int frames;
    private int pictures;
    private double working;
    private double drawing;
    private double longest;

    /// <param name="begun">When the frame began, as the other times in seconds since the start.</param>
    /// <param name="worked">When everything had its new place.</param>
    /// <param name="isDrawn">The picture has changed.</param>
    public void Add(double begun, double worked, bool isDrawn)
    {
        var now = Usage.Now;
        frames++;
        working += worked - begun;
        longest = Math.Max(longest, now.Time - begun);
        if (isDrawn)
        {
            pictures++;
            drawing += now.Time - worked;
        }
        if (!hasPicture && isDrawn)
            Write($"first picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start");
        hasPicture |= isDrawn;
        if (now.Time - begun > Noticed)
            Write($"at {begun:0.00} s a frame of {Ms(now.Time - begun):0} ms: work {Ms(worked - begun):0}, drawing {Ms(now.Time - worked):0}; of it compiling {Ms(now.Compiling - atFrame.Compiling):0}, collecting {Ms(now.Collecting - atFrame.Collecting):0}");
        if (now.Time - atStart.Time >= Seconds)
            WriteAll(now);
        atFrame = Usage.Now;
    }

    private void WriteAll(Usage now)
    {
        Write($"{frames / (now.Time - atStart.Time):0} frames a second, {pictures} of {frames} drawn; work {Ms(working) / frames:0.00} ms, drawing {Ms(drawing) / Math.Max(1, pictures):0.00} ms, longest {Ms(longest):0} ms, all processors {Ms(now.Processors - atStart.Processors) / frames:0.0} ms a frame, {(now.Allocated - atStart.Allocated) / frames} bytes a frame, {Environment.WorkingSet >> 20} MB");
        (atStart, frames, pictures, working, drawing, longest) = (now, 0, 0, 0, 0, 0);
    }

    private static double Ms(double seconds) => 1000 * seconds;
    private static void Write(FormattableString line) => Log.Info(FormattableString.Invariant(line));

    /// <summary>What was used since the start of the program: seconds, and bytes of the main thread.</summary>
    private readonly record struct Usage(double Time, double Processors, double Compiling, double Collecting, long Allocated)
    {
        public static Usage Now => new(
            Engine.Time.SinceStart,
            Environment.CpuUsage.TotalTime.TotalSeconds,
            JitInfo.GetCompilationTime(currentThread: true).TotalSeconds,
            GC.GetTotalPauseDuration().TotalSeconds,
            GC.GetAllocatedBytesForCurrentThread());
    }
}
