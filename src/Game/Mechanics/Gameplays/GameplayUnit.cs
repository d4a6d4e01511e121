namespace LanternTiles;

/// <summary>One of those that a rule lets act. The operators hand their work to each other here.</summary>
public sealed class GameplayUnit(Tile? tile)
{
    /// <summary>The tile of the board that it is; null for one that isn't to be seen.</summary>
    public Tile? tile = tile;

    /// <summary>Where its targets stand.</summary>
    public List<Int3> effectPoss = [];

    /// <summary>It counts down to its strike; without targets it is dizzy.</summary>
    public bool IsAiming { get; private set; }

    /// <summary>It strikes now.</summary>
    public bool IsAimed { get; set; } = true;

    public int Countdown { get; private set; }

    public void SetAiming(int turns) => (Countdown, IsAiming, IsAimed) = (Math.Max(turns, 0), turns > 0, turns <= 0);

    /// <summary>One turn less.</summary>
    public void AimCountdown() => SetAiming(Countdown - 1);
}
