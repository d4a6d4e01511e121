namespace LanternTiles.Engine;

/// <summary>
/// All tweens that run. Asking, ending and completing by target reaches tweens that run alone, and a sequence only when
/// it was given that target; never the single steps of a sequence.
/// </summary>
public static class Tweens
{
    private static readonly List<Tween?> running = [];
    private static int step;
    private static bool isStepping;

    public static int Count => running.Count(static tween => tween is { IsAlive: true });

    public static bool IsMoving(TweenTarget target) => Of(target).Count > 0;

    public static void Kill(TweenTarget target)
    {
        foreach (var tween in Of(target))
            tween.Kill();
    }

    public static void Complete(TweenTarget target)
    {
        foreach (var tween in Of(target))
            tween.Complete();
    }

    private static List<Tween> Of(TweenTarget target)
    {
        var found = new List<Tween>();
        foreach (var tween in running)
        {
            if (tween is { IsAlive: true } && tween.Target == target)
                found.Add(tween);
        }
        return found;
    }

    internal static void Start(Tween tween, Behaviour owner)
    {
        if (owner.IsDestroyed || tween.IsAlive)
            return;
        if (tween.Slot >= 0)
            running[tween.Slot] = null; // ended in this frame and started again
        tween.Slot = running.Count;
        tween.Since = isStepping ? step : step - 1;
        running.Add(tween);
        tween.Begin(owner);
    }

    /// <summary>What is started by a callback moves from the next frame on.</summary>
    internal static void Step()
    {
        step++;
        isStepping = true;
        for (var i = 0; i < running.Count; i++)
        {
            if (running[i] is { IsAlive: true } tween && tween.Since != step)
                tween.Step(tween.IsUnscaled || tween.Owner!.Node.IsUnscaledInTree ? Time.UnscaledDelta : Time.Delta);
        }
        isStepping = false;
        RemoveEnded();
    }

    private static void RemoveEnded()
    {
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
        {
            var tween = running[i];
            if (tween is { IsAlive: true })
            {
                tween.Slot = kept;
                running[kept++] = tween;
            }
            else if (tween is not null)
            {
                tween.Slot = -1;
            }
        }
        running.RemoveRange(kept, running.Count - kept);
    }

    internal static void Reset()
    {
        running.Clear();
        isStepping = false;
    }
}
