namespace LanternTiles;

public class SpriteHomeUnit2D : BaseUnit2D
{
    /// <summary>How many elements it shows.</summary>
    public int UsedCapacity; // TODO
}

public class HomeSpriteUnit2D : BaseUnit2D; // TODO

public partial class GameScene2D
{
    private void addSpriteHomes(List<EditorMJUnit> units) { } // TODO
    private void addHomeSprites(List<EditorMJUnit> units) { } // TODO

    // Elements fly to their jars, and jars that are full leave. TODO: all of this
    private List<HomeSpriteUnit2D> getReleaseHomeSprites() => [];
    private void AddHomeSpriteAnim(Sequence s, List<HomeSpriteUnit2D> elements) { }
    private int getSpriteHomeRestCapacity() => 0;
    private List<SpriteHomeUnit2D> getReleaseSpriteHomes() => [];
    private void AddSpriteHomeAnim(Sequence s, List<SpriteHomeUnit2D> jars) { }
    private List<SpriteHomeUnit2D> getSpriteHomeNewOpens() => [];
    private void AddSpriteHomeOpenAnim(Sequence s, List<SpriteHomeUnit2D> jars) { }
}
