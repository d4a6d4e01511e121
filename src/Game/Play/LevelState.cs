namespace LanternTiles;

/// <summary>
/// How a level in play stands, whether the board takes taps and whether its clocks run. A level enters, is played, is decided
/// and is left. Only a loss can be taken back, by whoever gives the player another chance.
/// </summary>
/// <param name="clocksChanged">Called whenever the clocks may have stopped or run again.</param>
public sealed class LevelState(Action? clocksChanged = null)
{
    private const string Reentry = "another map enters";

    private enum Phase { Entering, Playing, Won, Lost, Left }

    private readonly HashSet<string> locks = [], clockStops = [];
    private Phase phase;

    public bool IsStarted => phase != Phase.Entering;
    public bool IsOver => phase is Phase.Won or Phase.Lost or Phase.Left;
    public bool IsWon { get; private set; }

    /// <summary>Given up, or lost for good. Whatever was still to be shown does nothing any more.</summary>
    public bool IsLeft => phase == Phase.Left;

    public bool IsLocked => phase != Phase.Playing || locks.Count > 0;

    /// <summary>No time passes in the level: it is over, or something is shown that the player has to wait for.</summary>
    public bool AreClocksStopped => IsOver || clockStops.Count > 0;

    /// <summary>Play begins. False when the level was given up while it entered.</summary>
    public bool Start()
    {
        if (IsLeft)
            return false;
        phase = Phase.Playing;
        RunClocks(Reentry);
        return true;
    }

    /// <summary>Ends the level with a win or a loss. False when it was decided before.</summary>
    public bool Decide(bool isWin)
    {
        if (IsOver)
            return false;
        phase = isWin ? Phase.Won : Phase.Lost;
        IsWon = isWin;
        clocksChanged?.Invoke();
        return true;
    }

    /// <summary>A lost level goes on.</summary>
    public void Resume()
    {
        if (phase == Phase.Lost)
            phase = Phase.Playing;
        clocksChanged?.Invoke();
    }

    /// <summary>Gives the level up. False when it is too late: it is won, or was left before.</summary>
    public bool Leave()
    {
        if (IsWon || IsLeft)
            return false;
        phase = Phase.Left;
        clocksChanged?.Invoke();
        return true;
    }

    /// <summary>Another map is laid out in the place of one that was won. What was locked or stopped there ends with it.</summary>
    public void Reenter()
    {
        phase = Phase.Entering;
        IsWon = false;
        locks.Clear();
        clockStops.Clear();
        StopClocks(Reentry);
    }

    /// <summary>The board takes no taps until the same reason is unlocked.</summary>
    public void Lock(string reason) => locks.Add(reason);

    public bool Unlock(string reason) => locks.Remove(reason);

    /// <summary>The clocks stand until the same reason lets them run, and everybody else's does too.</summary>
    public void StopClocks(string reason)
    {
        clockStops.Add(reason);
        clocksChanged?.Invoke();
    }

    public void RunClocks(string reason)
    {
        clockStops.Remove(reason);
        clocksChanged?.Invoke();
    }
}
