using System.Numerics;

namespace LanternTiles;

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

public partial class GameScene2D
{
    public int rescueSpriteNum; // TODO: count the sprites that were freed

    private static SpriteUnit2D InstantiateSprite2D(int id) => new Node("sprite").Add<SpriteUnit2D>(); // TODO: from its template
    private void updateSpriteDep(OrderedDictionary<Int3, Tile> tiles) { } // TODO

    /// <summary>After the board was laid out anew: sprites that nothing holds fly off.</summary>
    private void updateSpriteDepFrees(Sequence s) { } // TODO

    /// <param name="goReason">What has left from under the sprite.</param>
    /// <param name="isRelease">It leaves the board; otherwise it steps down.</param>
    /// <param name="moveDistance">In rows.</param>
    private record SpriteDepChangeResultUnit(SpriteUnit2D goSprite, BaseUnit2D goReason, bool isRelease, int moveDistance);
    private List<SpriteDepChangeResultUnit> updateSpriteDepFreesNew(List<BaseUnit2D> gos) => []; // TODO
    private void hideSpritePS() { } // TODO: the cages' effects
}
