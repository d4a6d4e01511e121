namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>Tiles break. Without a sequence each reaction shows itself at once.</summary>
    public record BreakParam(List<MahjongUnit2D> mjs, Sequence? sequence);
}
