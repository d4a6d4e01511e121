namespace LanternTiles.Engine;

/// <summary>When nothing has changed since the last picture, none is drawn.</summary>
public static class Redraw
{
    public static bool IsWanted { get; private set; } = true;

    /// <summary>Something visible has changed.</summary>
    public static void Request() => IsWanted = true;

    internal static void Done() => IsWanted = false;
}
