namespace LanternTiles;

public partial class GameScene2D
{
    private void DoFreeOutTurn(Sequence? s, bool isItem) { } // TODO
    private void forceCloseFreeout() { } // TODO
}
