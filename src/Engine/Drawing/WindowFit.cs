using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>How the design canvas lies in a window of any size: as large as fits, in the middle.</summary>
public readonly record struct WindowFit(Vector2 Window)
{
    /// <summary>Window pixels for one design pixel.</summary>
    public float Scale => MathF.Min(Window.X / Screen.Size.X, Window.Y / Screen.Size.Y);

    /// <summary>The upper left corner of the canvas in the window.</summary>
    public Vector2 Corner => (Window - Screen.Size * Scale) / 2;

    /// <summary>From design pixels, y up, to window pixels, y down.</summary>
    public Matrix3x2 ToWindow =>
        Matrix3x2.CreateScale(Scale, -Scale) * Matrix3x2.CreateTranslation(Corner + new Vector2(0, Screen.Size.Y * Scale));

    /// <summary>The design pixel at a point of the window.</summary>
    public Vector2 ToWorld(Vector2 point) =>
        new((point.X - Corner.X) / Scale, Screen.Size.Y - (point.Y - Corner.Y) / Scale);
}
