namespace LanternTiles;

public partial class GameScene2D
{
    // What a row of wins gives. TODO: all of this
    private void tryRewardStreak(Sequence s) { }
    private void tryPlayStreakMaxAnim(Action cb) => cb();
}
