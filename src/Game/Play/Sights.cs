namespace LanternTiles;

/// <summary>
/// Times in which there is only something to see. Whoever watches gets all of it; a tap ends the one that runs, and what
/// comes next begins. The owner calls <see cref="Update"/> in each frame.
/// </summary>
public sealed class Sights
{
    private Action? end;

    /// <summary>Appends a time to watch.</summary>
    /// <param name="cut">Ends what a tap has cut short. Nothing is cut for those who watch.</param>
    public void Append(Sequence sequence, float time, Action? cut = null)
    {
        var until = sequence.Duration + time;
        sequence.AppendCallback(() => Watch(() =>
        {
            sequence.SkipTo(until);
            cut?.Invoke();
        }));
        sequence.AppendInterval(time).AppendCallback(() => end = null);
    }

    /// <summary>Something begins that is only to be seen.</summary>
    /// <param name="end">What a tap does to it. It may come when all is over.</param>
    public void Watch(Action end) => this.end = end;

    public void Update()
    {
        if (end is null || !Input.WasPressed(PointerButton.Left))
            return;
        var ended = end;
        end = null; // the next thing to watch may begin within
        ended();
    }
}
