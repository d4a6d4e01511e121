using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>The fonts that ship with the game. Those of the system are never used.</summary>
internal static class Fonts
{
    public static SKTypeface Get(string name) => Assets.Load<SKTypeface>(name) ?? SKTypeface.Empty;
}
