namespace LanternTiles;

/// <summary>Buttons of the editor that rest while something runs.</summary>
internal static class ButtonExtension
{
    private const float RestingAlpha = 0.5f;

    public static void SetUsable(this Button button, bool isUsable)
    {
        button.IsInteractable = isUsable;
        button.Node.Alpha = isUsable ? 1 : RestingAlpha;
    }
}
