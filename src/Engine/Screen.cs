using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>The canvas that the game is laid out on, in design pixels, whatever size the window has.</summary>
public static class Screen
{
    public static readonly Vector2 Portrait = new(720, 1280);

    /// <summary>Set once, before the window opens, which takes its form from it: the level editor asks for a wide canvas.</summary>
    public static Vector2 Size
    {
        get;
        set
        {
            field = value;
            Scenes.TakeSize(value);
        }
    } = Portrait;
    public static Vector2 Centre => Size / 2;
}
