namespace LanternTiles.Engine;

/// <summary>A triple of whole numbers, in JSON {"x":1,"y":2,"z":3}.</summary>
public record struct Int3(int x, int y, int z)
{
    public static Int3 operator +(Int3 a, Int3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Int3 operator -(Int3 a, Int3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public readonly override string ToString() => $"({x}, {y}, {z})";
}
