namespace LanternTiles.Engine;

/// <summary>When nothing has changed since the last picture, none is drawn.</summary>
public static class Redraw
{
    public static bool IsWanted { get; private set; } = true;

    /// <summary>Hears which node asks, and whether it only places its children anew; for those who look for needless pictures.</summary>
    public static event Action<Node, bool>? Asked;

    /// <summary>Something visible has changed.</summary>
    public static void Request() => IsWanted = true;

    /// <param name="by">Null before a part has come to its node.</param>
    internal static void Request(Node? by, bool isArranging = false)
    {
        IsWanted = true;
        if (by is not null)
            Asked?.Invoke(by, isArranging);
    }

    internal static void Done() => IsWanted = false;
}
