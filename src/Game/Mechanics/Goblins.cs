namespace LanternTiles;

public class GoblinUnit2D : BaseUnit2D
{
    /// <summary>The tile it sits on.</summary>
    public MahjongUnit2D? goAttached;

    public void playJump() { } // TODO
}

public partial class GameScene2D
{
    // TODO: count the goblins that were caught
    public int catchGoblinsNum, catchSmallGoblinsNum, catchMidGoblinsNum, catchBigGoblinsNum;

    private void addGoblins(List<EditorMJUnit> units) { } // TODO

    /// <summary>The goblins ride the tiles that now stand at their places.</summary>
    private void updateGoblinAttach() { } // TODO

    // Goblins whose tiles have gone. TODO: all of this
    private void updateGoblinDep(List<BaseUnit2D> gos) { }
    private List<GoblinUnit2D> getCatchedGoblins(List<BaseUnit2D> gos) => [];
    private void releaseGoblinAttach(List<GoblinUnit2D> goblins, bool needCloseCover) { }
    private void tryPlayGoblinCatch(Sequence s, List<GoblinUnit2D> goblins) { }
    private void releaseGoblin(List<GoblinUnit2D> goblins) { }
    private List<GoblinUnit2D> getMoveGoblins(List<BaseUnit2D> gos) => [];
    private void playGoblinMove(List<GoblinUnit2D> goblins) { }
    private void moveGoblins(MoveParam param) { }
}
