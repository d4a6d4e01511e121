/*
 * Runs iterators as coroutines owned by a behaviour. Routines.Start runs one at once up to its
 * first wait and lists it if it is not done. Routines.Step then walks the list, in one pass for
 * routines that wait for the end of the frame and in another for the rest. Inside a routine, a
 * stack holds the nested steps, innermost on top, and Resume advances it until something has to be
 * waited for.
 */
using System.Collections;

namespace LanternTiles.Engine;

/// <summary>
/// Steps that run over several frames. A step yields null for the next frame, a <see cref="Wait"/>, another routine,
/// or further steps.
/// </summary>
public sealed class Routine : IOwned
{
    private readonly Stack<IEnumerator> steps = new();
    private readonly Behaviour owner;
    private object? waitsFor;
    private double wakesAt;
    /// <summary>
    /// A plain yield is over only in a later frame than this, so a routine started before the Step
    /// of the same frame does not run on twice.
    /// </summary>
    private int resumedIn = -1;

    internal Routine(IEnumerator steps, Behaviour owner)
    {
        this.steps.Push(steps);
        this.owner = owner;
    }

    public bool IsDone { get; private set; }

    private double Now => owner.Node.IsUnscaledInTree ? Time.UnscaledNow : Time.Now;

    public void Stop() => End();

    public void End()
    {
        if (IsDone)
            return;
        IsDone = true;
        owner.Disown(this);
    }

    internal void Begin()
    {
        if (owner.IsDestroyed)
        {
            IsDone = true;
            return;
        }
        // Owned before its first steps run, because they may already end it, and End disowns it.
        owner.Own(this);
        Resume();
    }

    internal void Step(bool isEndOfFrame)
    {
        // Reads as (waitsFor is Wait.FrameEnd) == isEndOfFrame, so a routine is resumed only in
        // the pass that fits its wait.
        if (waitsFor is Wait.FrameEnd == isEndOfFrame)
            Resume();
    }

    private bool IsReady() => waitsFor switch
    {
        Wait.FrameEnd => true,
        Wait.Pause => Now >= wakesAt,
        Routine other => other.IsDone,
        _ => Time.Frame > resumedIn,
    };

    /// <summary>Runs on to the next wait, when this one is over. An error ends the routine.</summary>
    private void Resume()
    {
        try
        {
            if (IsDone || !IsReady())
                return;
            resumedIn = Time.Frame;
            // IsDone is asked before each advance because a step can stop its own routine.
            while (!IsDone && Advance())
            {
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, owner.GetType().Name);
            End();
        }
    }

    /// <summary>True while there is more to do without waiting.</summary>
    private bool Advance()
    {
        // When nested steps run out, the steps that yielded them go on in the same frame.
        if (!steps.Peek().MoveNext())
        {
            steps.Pop();
            if (steps.Count == 0)
                End();
            return steps.Count > 0;
        }
        waitsFor = steps.Peek().Current;
        if (waitsFor is IEnumerator further)
        {
            steps.Push(further);
            return true;
        }
        if (waitsFor is Wait.Pause pause)
            wakesAt = Now + pause.Length;
        // A routine that is already done costs no frame; other waits leave the loop, even a pause
        // of 0 seconds.
        return waitsFor is Routine { IsDone: true };
    }
}

/// <summary>What a routine can wait for.</summary>
public abstract class Wait
{
    public static readonly Wait EndOfFrame = new FrameEnd();

    public static Wait Seconds(float seconds) => new Pause(seconds);

    internal sealed class FrameEnd : Wait;

    internal sealed class Pause(float length) : Wait
    {
        public float Length => length;
    }
}

internal static class Routines
{
    private static readonly WalkList<Routine> running = new();

    public static void Start(Routine routine)
    {
        routine.Begin();
        // Already done when it never had to wait, failed, or its owner is destroyed.
        if (!routine.IsDone)
            running.Add(routine);
    }

    public static void Step(bool isEndOfFrame) =>
        running.Walk(isEndOfFrame ? static routine => Step(routine, true) : static routine => Step(routine, false));

    private static void Step(Routine routine, bool isEndOfFrame)
    {
        routine.Step(isEndOfFrame);
        if (routine.IsDone)
            running.Remove(routine);
    }

    public static void Reset() => running.Clear();
}
