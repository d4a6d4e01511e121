namespace LanternTiles;

/// <summary>
/// News of the level on the wooden sign, one after the other. Nobody waits for them. The owner calls <see cref="Update"/>
/// in each frame in which the player can read.
/// </summary>
public sealed class Notices
{
    private const float StayTime = 2;

    private readonly Queue<Func<Node?>> waiting = [];
    private Node? shown;
    private float left;

    /// <param name="show">Makes what is shown, a <see cref="Notice"/>, when its turn comes.</param>
    public void Add(Func<Node?> show) => waiting.Enqueue(show);

    public void Update(float delta)
    {
        left -= delta;
        if (left > 0)
            return;
        TakeAway();
        shown = waiting.TryDequeue(out var show) ? show() : null;
        left = shown is null ? 0 : StayTime;
    }

    /// <summary>The level is over: what was still to be told is no news any more.</summary>
    public void Clear()
    {
        waiting.Clear();
        TakeAway();
    }

    private void TakeAway()
    {
        if (shown.Exists())
            shown.Get<Notice>()?.Leave();
        shown = null;
    }
}
