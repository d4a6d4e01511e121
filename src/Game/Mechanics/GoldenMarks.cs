namespace LanternTiles;

public partial class GameScene2D
{
    // The marks on the tiles that start the second dessert time. TODO: all of this
    private void initDT2Poss(MahjongLayout layout) { }
    private void addDT2s() { }
    private void moveDT2s(MoveParam param) { }
}
