namespace LanternTiles;

// What the mechanics of the levels will supply: names and places stand, the answers are neutral.

public class SpriteUnit2D : BaseUnit2D
{
    public void resetIdle() { } // TODO: begins its idle movement anew
    public void SetFlipX(bool isFlipped) { } // TODO
    public void init(Int3 pos, int value) => (Pos, id) = (pos, value); // TODO: its place
}

public class GoblinUnit2D : BaseUnit2D
{
    /// <summary>The tile it sits on.</summary>
    public MahjongUnit2D? goAttached;

    public void playJump() { } // TODO
}

public class SpriteHomeUnit2D : BaseUnit2D; // TODO
public class HomeSpriteUnit2D : BaseUnit2D; // TODO
public class CollectionUnit2D : BaseUnit2D; // TODO
public class GhostUnit2D : BaseUnit2D; // TODO
public class ArmourerUnit2D : BaseUnit2D; // TODO
public class SnowUnit2D : BaseUnit2D; // TODO

public partial class GameScene2D
{
    public static readonly GameplayManager gameplayManager = new();
    public bool hasJewel;
    public int JewelQuality => 0; // TODO

    // What was freed and caught in this level. TODO: count it
    public int snowNum, rescueSpriteNum;
    public int catchGoblinsNum, catchSmallGoblinsNum, catchMidGoblinsNum, catchBigGoblinsNum;

    /// <summary>The configurable gameplays: what they do when something happens on the board.</summary>
    public class GameplayManager
    {
        public void Init() { } // TODO
    }

    private void initGameplayManager() { } // TODO: binds the configurable gameplays to this board
    private void reloadGameplay(LevelInfo levelInfo) { } // TODO: switches them on for this level

    private static SpriteUnit2D InstantiateSprite2D(int id) => new Node("sprite").Add<SpriteUnit2D>(); // TODO: from its template

    // Units laid out after the deal. TODO: all of them
    private void updateSpriteDep(OrderedDictionary<Int3, Tile> tiles) { }
    private void addGoblins(List<EditorMJUnit> units) { }
    private void addSpriteHomes(List<EditorMJUnit> units) { }
    private void addHomeSprites(List<EditorMJUnit> units) { }
    private void addCollections(List<EditorMJUnit> units) { }
    private void addGhosts(List<EditorMJUnit> units) { }
    private void addArmourers(List<EditorMJUnit> units) { }
    private void addArmours(List<EditorMJUnit> units) { }
    private void addIcings(List<EditorMJUnit> units) { }
    private void addLocks(List<Tile>? tiles) { }
    private void addKeys(List<Tile>? tiles) { }
    private void initSnow() { }
    private void initJewel() { }
    private void initGhostCover() { }
    private void initArmourerCover() { }

    private bool isLegalSnowMJ(MahjongUnit2D mj) => true; // TODO
    private List<SnowUnit2D> getAliveSnows() => []; // TODO
    private void AddSnowGenerateAnim(Sequence s, List<SnowUnit2D> snows) { } // TODO
    private void addSnowStartToastAnim(Sequence s) { } // TODO
    private void addJewelStartToastAnim(Sequence s) { } // TODO
    private void updateRunes() { } // TODO: the slots in one row
    private void hideSpritePS() { } // TODO: the cages' effects
}
