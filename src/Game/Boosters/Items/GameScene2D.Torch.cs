namespace LanternTiles;

public partial class GameScene2D
{
    // TODO: all of this
    public bool isForceUseTorch() => false;
    public bool isUseTorch() => false;
    private void setTorch() { }
    private void handleTorch(Action cb) => cb();
}
