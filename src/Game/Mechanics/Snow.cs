namespace LanternTiles;

public class SnowUnit2D : BaseUnit2D; // TODO

public partial class GameScene2D
{
    // TODO: all of this
    public int snowNum;
    private void initSnow() { }
    private void addSnowStartToastAnim(Sequence s) { }
    private bool isLegalSnowMJ(MahjongUnit2D mj) => true;
    private List<SnowUnit2D> getAliveSnows() => [];
    private void AddSnowGenerateAnim(Sequence s, List<SnowUnit2D> snows) { }
    private List<SnowUnit2D> tryCatchSnow(List<MahjongUnit2D> mjs) => [];
    private void AddSnowCatchAnim(Sequence s, List<SnowUnit2D> snows) { }
    private void DoSnowTurn(Sequence? s) { }
    private void moveSnows(MoveParam param) { }
}
