namespace LanternTiles;

public class ArmourerUnit2D : BaseUnit2D
{
    public void MarkCollected() { } // TODO
}

public partial class GameScene2D
{
    // TODO: all of this
    private void addArmourers(List<EditorMJUnit> units) { }
    private void initArmourerCover() { }
    private List<ArmourerUnit2D> tryBreakArmourerAim(List<MahjongUnit2D> mjs) => [];
    private void AddArmourerBreakAimAnim(Sequence s, List<ArmourerUnit2D> armourers) { }
    private void DoArmourerTurn(Sequence? s) { }
    private List<ArmourerUnit2D> getReleaseArmourers() => [];
    private void AddArmourerCatchAnim(Sequence s, List<ArmourerUnit2D> armourers) { }
}
