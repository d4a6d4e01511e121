namespace LanternTiles;

// What a removal sets free, and what that sets free in turn.
public partial class GameScene2D
{
    // TODO: all of this

    public void AddRockBreakEffect(Sequence sequence, IReadOnlyList<BaseUnit2D> rocks) { }
    public void AddBubbleBreakEffect(Sequence sequence, IReadOnlyList<BaseUnit2D> bubbles) { }

    public List<MahjongUnit2D> getReleaseBubbles() => [.. mjBubbles.Values.Where(bubble => bubble.Exists() && !bubble.isFixed())];
}
