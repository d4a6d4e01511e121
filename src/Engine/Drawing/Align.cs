namespace LanternTiles.Engine;

/// <summary>Start is left or top.</summary>
public enum Align
{
    Start,
    Middle,
    End,
}

internal static class AlignExtension
{
    /// <summary>Where something begins in a room.</summary>
    public static float Place(this Align align, float room, float taken) => (room - taken) * (int)align / 2;
}
