using System.Numerics;

namespace LanternTiles;

public static partial class Util
{
    /// <summary>The direction of a way, in degrees from the right, counter-clockwise.</summary>
    public static float AngleOf(Vector2 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    /// <summary>The bent way of something that flies, for a node that stands at its start.</summary>
    /// <param name="angle">Degrees by which it leaves the straight line, counter-clockwise.</param>
    public static Curve CreateShootPath(Vector2 start, Vector2 end, float angle) => Curve.Through(getShootPath(start, end, angle), end);

    /// <summary>The middle of a flight that leaves p1 turned by an angle from the straight line.</summary>
    public static Vector2 getShootPath(Vector2 p1, Vector2 p2, float angle)
    {
        var half = (p2 - p1) / 2;
        return p1 + half + (angle == 90 ? default : MathF.Tan(angle * MathF.PI / 180) * new Vector2(-half.Y, half.X));
    }
}
