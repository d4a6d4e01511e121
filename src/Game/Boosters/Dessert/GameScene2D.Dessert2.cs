namespace LanternTiles;

public partial class GameScene2D
{
    // The second dessert time, which a golden tile starts. TODO: all of this
    public bool isTriggerDT2, isDT2Free, isDT2Anim;
    public int dt2UseTimes = 5;
    public float dt2AnimTime = 1.6f;

    /// <summary>A tap takes a tile with its partner, wherever that one lies.</summary>
    public bool isInDessertTime2;
    private void checkDT2Trigger() { }

    /// <summary>The second dessert time begins: its mark was on one of the positions.</summary>
    private bool checkDT2(IEnumerable<Int3> positions) => false;
    private void doDT2() { }
    private void tryLeaveDT2() { }
}
