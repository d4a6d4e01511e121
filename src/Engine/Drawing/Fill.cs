namespace LanternTiles.Engine;

/// <summary>How a picture appears by and by.</summary>
public enum Fill
{
    None,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,

    /// <summary>From the left, with a round end.</summary>
    Bar,

    /// <summary>From the top, clockwise.</summary>
    Radial,
    RadialCounterClockwise,
}
