namespace LanternTiles;

public partial class GameScene2D
{
    // TODO: all of this
    public bool hasJewel;
    public int JewelQuality => 0;
    private void initJewel() { }
    private void addJewelStartToastAnim(Sequence s) { }
}
