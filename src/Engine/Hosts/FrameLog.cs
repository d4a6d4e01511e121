namespace LanternTiles.Engine;

/// <summary>Tells every two seconds how the frames went; switched on by the argument --frames.</summary>
internal sealed class FrameLog
{
    private const double Seconds = 2;

    private double since = Time.SinceStart;
    private long allocated = GC.GetTotalAllocatedBytes();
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
        frames++;
        working += worked - begun;
        longest = Math.Max(longest, now - begun);
        if (isDrawn)
        {
            pictures++;
            drawing += now - worked;
        }
        if (now - since >= Seconds)
            Write(now);
    }

    private void Write(double now)
    {
        var bytes = GC.GetTotalAllocatedBytes();
        Log.Info(FormattableString.Invariant(
            $"{frames / (now - since):0} frames a second, {pictures} of {frames} drawn; work {1000 * working / frames:0.00} ms, drawing {1000 * drawing / Math.Max(1, pictures):0.00} ms, longest {1000 * longest:0} ms, {(bytes - allocated) / frames} bytes a frame"));
        (since, allocated, frames, pictures, working, drawing, longest) = (now, bytes, 0, 0, 0, 0, 0);
    }
}
