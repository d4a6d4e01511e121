using System.Numerics;

namespace LanternTiles;

// What the mechanics of the levels will supply: names and places stand, the answers are neutral.

public class SpriteUnit2D : BaseUnit2D
{
    /// <summary>Leaves the board.</summary>
    public void release(float duration, Vector2 offset) { } // TODO

    /// <summary>Steps down to its new place.</summary>
    public void move(float duration) { } // TODO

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

public class SpriteHomeUnit2D : BaseUnit2D
{
    /// <summary>How many elements it shows.</summary>
    public int UsedCapacity; // TODO
}

public class HomeSpriteUnit2D : BaseUnit2D; // TODO

public class CollectionUnit2D : BaseUnit2D
{
    /// <summary>It takes a tap.</summary>
    public bool IsIdel => true; // TODO

    public void PlayTap() { } // TODO
}

public class GhostUnit2D : BaseUnit2D
{
    public void MarkCollected() { } // TODO
}

public class ArmourerUnit2D : BaseUnit2D
{
    public void MarkCollected() { } // TODO
}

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
        // TODO: all of this
        public void Init() { }
        public void TriggerOperator(OperateTiming timing) { }
        public void TriggerAnimator(AnimationTiming timing) { }

        /// <summary>What the operators of that timing want to do. Each gameplay is then to be told to do it.</summary>
        public List<OperateResult> TriggerOperatorCalculate(OperateTiming timing) => [];
        public void OnBreak(BreakParam param) { }
        public void OnDispose(DisposeParam param) { }
        public void OnMove(MoveParam param) { }
    }

    public enum OperateTiming { Selected = 1, Unselected, Disposing, Turn, Disposed }
    public enum AnimationTiming { Selected = 1, Unselected, Disposed, Turn, Break }

    public record OperateResult(Gameplay data);

    /// <summary>One configurable rule.</summary>
    public class Gameplay
    {
        // TODO: all of this

        /// <summary>What it wants to be removed; its last unit of that kind tells.</summary>
        public List<BaseUnit2D> DelObjects => [];
        public void TriggerOperatorApply(OperateTiming timing, GameScene2D game) { }
        public void TriggerAnimator(AnimationTiming timing, GameScene2D game) { }
    }

    /// <summary>Tiles break. Without a sequence each reaction shows itself at once.</summary>
    public record BreakParam(List<MahjongUnit2D> mjs, Sequence? sequence);

    public readonly record struct DisposeParam(Int3 pos);

    private void initGameplayManager() { } // TODO: binds the configurable gameplays to this board
    private void reloadGameplay(LevelInfo levelInfo) { } // TODO: switches them on for this level

    private static SpriteUnit2D InstantiateSprite2D(int id) => new Node("sprite").Add<SpriteUnit2D>(); // TODO: from its template

    // Units laid out after the deal. TODO: all of them
    private void updateSpriteDep(OrderedDictionary<Int3, Tile> tiles) { }

    /// <summary>After the board was laid out anew: sprites that nothing holds fly off.</summary>
    private void updateSpriteDepFrees(Sequence s) { }

    /// <summary>The goblins ride the tiles that now stand at their places.</summary>
    private void updateGoblinAttach() { }
    private void addGoblins(List<EditorMJUnit> units) { }
    private void addSpriteHomes(List<EditorMJUnit> units) { }
    private void addHomeSprites(List<EditorMJUnit> units) { }
    private void addCollections(List<EditorMJUnit> units) { }
    private void addGhosts(List<EditorMJUnit> units) { }
    private void addArmourers(List<EditorMJUnit> units) { }
    private void initSnow() { }
    private void initJewel() { }
    private void initGhostCover() { }
    private void initArmourerCover() { }

    // Tiles break, and leave. TODO: all of this
    private List<SnowUnit2D> tryCatchSnow(List<MahjongUnit2D> mjs) => [];
    private void AddSnowCatchAnim(Sequence s, List<SnowUnit2D> snows) { }
    private List<GhostUnit2D> tryBreakGhostAim(List<MahjongUnit2D> mjs) => [];
    private void AddGhostBreakAimAnim(Sequence s, List<GhostUnit2D> ghosts) { }
    private List<ArmourerUnit2D> tryBreakArmourerAim(List<MahjongUnit2D> mjs) => [];
    private void AddArmourerBreakAimAnim(Sequence s, List<ArmourerUnit2D> armourers) { }
    private void DoSnowTurn(Sequence? s) { }
    private void DoGhostTurn(Sequence? s) { }
    private void DoArmourerTurn(Sequence? s) { }

    // What the board releases by itself. TODO: all of this
    private List<HomeSpriteUnit2D> getReleaseHomeSprites() => [];
    private void AddHomeSpriteAnim(Sequence s, List<HomeSpriteUnit2D> elements) { }
    private int getSpriteHomeRestCapacity() => 0;
    private List<SpriteHomeUnit2D> getReleaseSpriteHomes() => [];
    private void AddSpriteHomeAnim(Sequence s, List<SpriteHomeUnit2D> jars) { }
    private List<SpriteHomeUnit2D> getSpriteHomeNewOpens() => [];
    private void AddSpriteHomeOpenAnim(Sequence s, List<SpriteHomeUnit2D> jars) { }
    private List<CollectionUnit2D> getReleaseCollections() => [];
    private void AddCollectionCollectAnim(Sequence s, List<CollectionUnit2D> collections) { }
    private List<GhostUnit2D> getReleaseGhosts() => [];
    private void AddGhostCatchAnim(Sequence s, List<GhostUnit2D> ghosts) { }
    private List<ArmourerUnit2D> getReleaseArmourers() => [];
    private void AddArmourerCatchAnim(Sequence s, List<ArmourerUnit2D> armourers) { }
    private List<KeyUnit2D> getKeyNewReleases() => [];
    private void AddKeyReleaseAnim(Sequence s, List<KeyUnit2D> keys) { }
    private List<LockUnit2D> getLockNewOpens() => [];
    private void AddLockOpenAnim(Sequence s, List<LockUnit2D> locks) { }

    // Goblins and sprites whose tiles have gone. TODO: all of this
    private void updateGoblinDep(List<BaseUnit2D> gos) { }
    private List<GoblinUnit2D> getCatchedGoblins(List<BaseUnit2D> gos) => [];
    private void releaseGoblinAttach(List<GoblinUnit2D> goblins, bool needCloseCover) { }
    private void tryPlayGoblinCatch(Sequence s, List<GoblinUnit2D> goblins) { }
    private void releaseGoblin(List<GoblinUnit2D> goblins) { }
    private List<GoblinUnit2D> getMoveGoblins(List<BaseUnit2D> gos) => [];
    private void playGoblinMove(List<GoblinUnit2D> goblins) { }

    /// <param name="goReason">What has left from under the sprite.</param>
    /// <param name="isRelease">It leaves the board; otherwise it steps down.</param>
    /// <param name="moveDistance">In rows.</param>
    private record SpriteDepChangeResultUnit(SpriteUnit2D goSprite, BaseUnit2D goReason, bool isRelease, int moveDistance);
    private List<SpriteDepChangeResultUnit> updateSpriteDepFreesNew(List<BaseUnit2D> gos) => [];

    // Tiles have moved: what rides them follows. TODO: all of this
    private void moveGoblins(MoveParam param) { }
    private void moveSnows(MoveParam param) { }
    private void moveDT2s(MoveParam param) { }

    private bool isLegalSnowMJ(MahjongUnit2D mj) => true; // TODO
    private List<SnowUnit2D> getAliveSnows() => []; // TODO
    private void AddSnowGenerateAnim(Sequence s, List<SnowUnit2D> snows) { } // TODO
    private void addSnowStartToastAnim(Sequence s) { } // TODO
    private void addJewelStartToastAnim(Sequence s) { } // TODO
    private void hideSpritePS() { } // TODO: the cages' effects
}
