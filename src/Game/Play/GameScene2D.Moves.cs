namespace LanternTiles;

// Tiles that change their place in play.
public partial class GameScene2D
{
    public class MoveParam
    {
        public record MoveUnitInfo(MahjongUnit2D mj, Int3 from, Int3 to);

        public readonly List<MoveUnitInfo> Units = [];
    }

    /// <summary>Moves tiles. True when that ends the level.</summary>
    public bool handleMoveMJ(MoveParam param) => false; // TODO
}
