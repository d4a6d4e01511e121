namespace LanternTiles.Engine;

/// <summary>Where the player is at home. From the host.</summary>
public static class Locale
{
    /// <summary>Two capital letters: "DE". Empty when the system doesn't say.</summary>
    public static string Country { get; internal set; } = "";
}
