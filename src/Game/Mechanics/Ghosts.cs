namespace LanternTiles;

public class GhostUnit2D : BaseUnit2D
{
    public void MarkCollected() { } // TODO
}

public partial class GameScene2D
{
    // TODO: all of this
    private void addGhosts(List<EditorMJUnit> units) { }
    private void initGhostCover() { }
    private List<GhostUnit2D> tryBreakGhostAim(List<MahjongUnit2D> mjs) => [];
    private void AddGhostBreakAimAnim(Sequence s, List<GhostUnit2D> ghosts) { }
    private void DoGhostTurn(Sequence? s) { }
    private List<GhostUnit2D> getReleaseGhosts() => [];
    private void AddGhostCatchAnim(Sequence s, List<GhostUnit2D> ghosts) { }
}
