using System.Numerics;

namespace LanternTiles;

/// <summary>One tile on the board.</summary>
public partial class MahjongUnit2D : BaseUnit2D
{
    public const float GRID_WIDTH = 32.5f;
    public const float GRID_LENGTH = 42;
    public const float DEFAULT_SCALE = 2 / 3f;

    public MahjongLayout? layout;

    /// <summary>The place of a cell in the tile layer.</summary>
    public static Vector2 getPos(Int3 pos, Vector2 offsetExt = default) =>
        new Vector2(GRID_WIDTH * pos.x, GRID_LENGTH * pos.z) + getLayerOff(pos.y) + offsetExt;

    public static Vector2 getLayerOff(int y) => new(-8.5f * y, 10 * y);

    public static int getZOrder(int x, int y, int z) => 400 * y + x - z + 20;

    // TODO: face, shadow, neighbours
    public void init(Int3 pos, int value, bool isUpdateSpace, Vector2 offsetExt = default)
    {
        Pos = pos;
        id = value;
        if (isUpdateSpace)
            Node.Position = getPos(pos, offsetExt);
    }

    public void addInclusionDep(MahjongUnit2D mj, MahjongLayout.DIR dir) { }
}
