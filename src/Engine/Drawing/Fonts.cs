using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>The fonts that ship with the game. Those of the system are never used.</summary>
internal static class Fonts
{
    private const string ForOtherSigns = "ZCOOLKuaiLe-Regular";
    private const float SizeOfOtherSigns = 1.12f; // Chinese needs a little more to be read as well

    public static SKFont Get(string name, float size) =>
        new(Assets.Load<SKTypeface>(name) ?? SKTypeface.Empty, size) { Subpixel = true, Hinting = SKFontHinting.None };

    /// <summary>For what a font has no sign.</summary>
    public static SKFont GetOther(float size) => Get(ForOtherSigns, size * SizeOfOtherSigns);
}
