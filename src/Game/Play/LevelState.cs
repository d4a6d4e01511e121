namespace LanternTiles;

/// <summary>
/// How a level in play stands, and whether the board takes taps. A level enters, is played, is decided and is left. Only a
/// loss can be taken back, by whoever gives the player another chance.
/// </summary>
public sealed class LevelState
{
    private enum Phase { Entering, Playing, Won, Lost, Left }

    private readonly HashSet<string> locks = [];
    private Phase phase;

    public bool IsStarted => phase != Phase.Entering;
    public bool IsOver => phase is Phase.Won or Phase.Lost or Phase.Left;
    public bool IsWon { get; private set; }

    /// <summary>Given up, or lost for good. Whatever was still to be shown does nothing any more.</summary>
    public bool IsLeft => phase == Phase.Left;

    public bool IsLocked => phase != Phase.Playing || locks.Count > 0;

    public void Start() => phase = Phase.Playing;

    /// <summary>False when the level was decided before.</summary>
    public bool Decide(bool isWin)
    {
        if (IsOver)
            return false;
        phase = isWin ? Phase.Won : Phase.Lost;
        IsWon = isWin;
        return true;
    }

    /// <summary>A lost level goes on.</summary>
    public void Resume()
    {
        if (phase == Phase.Lost)
            phase = Phase.Playing;
    }

    /// <summary>False when it is too late: the level is won, or was left before.</summary>
    public bool Leave()
    {
        if (IsWon || IsLeft)
            return false;
        phase = Phase.Left;
        return true;
    }

    /// <summary>Another map is laid out in the place of one that was won.</summary>
    public void Reenter()
    {
        phase = Phase.Entering;
        IsWon = false;
        locks.Clear();
    }

    /// <summary>The board takes no taps until the same reason is unlocked.</summary>
    public void Lock(string reason) => locks.Add(reason);

    public bool Unlock(string reason) => locks.Remove(reason);
}
