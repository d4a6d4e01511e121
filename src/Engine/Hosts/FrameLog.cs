using System.Diagnostics;
using System.Runtime;

namespace LanternTiles.Engine;

/// <summary>Tells every two seconds how the frames went, and of each one that a player may notice; switched on by the argument --frames.</summary>
internal sealed class FrameLog
{
    private const double Seconds = 2;
    private const double Noticed = 0.025;

    private double since = Time.SinceStart;
    private long allocated = GC.GetTotalAllocatedBytes();
    private TimeSpan compiled;
    private TimeSpan collected;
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
        var now = Time.SinceStart;
        if (compiled == default)
            Log.Info(FormattableString.Invariant($"first picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start"));
        frames++;
        working += worked - begun;
        longest = Math.Max(longest, now - begun);
        if (isDrawn)
        {
            pictures++;
            drawing += now - worked;
        }
        if (now - begun > Noticed)
            WriteSlow(begun, worked, now);
        compiled = JitInfo.GetCompilationTime(currentThread: true);
        collected = GC.GetTotalPauseDuration();
        if (now - since >= Seconds)
            Write(now);
    }

    private void WriteSlow(double begun, double worked, double now) => Log.Info(FormattableString.Invariant(
        $"at {begun:0.00} s a frame of {1000 * (now - begun):0} ms: work {1000 * (worked - begun):0}, drawing {1000 * (now - worked):0}; of it compiling {(JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds:0}, collecting {(GC.GetTotalPauseDuration() - collected).TotalMilliseconds:0}"));

    private void Write(double now)
    {
        var bytes = GC.GetTotalAllocatedBytes();
        Log.Info(FormattableString.Invariant(
            $"{frames / (now - since):0} frames a second, {pictures} of {frames} drawn; work {1000 * working / frames:0.00} ms, drawing {1000 * drawing / Math.Max(1, pictures):0.00} ms, longest {1000 * longest:0} ms, {(bytes - allocated) / frames} bytes a frame, {Environment.WorkingSet >> 20} MB"));
        (since, allocated, frames, pictures, working, drawing, longest) = (now, bytes, 0, 0, 0, 0, 0);
    }
}
