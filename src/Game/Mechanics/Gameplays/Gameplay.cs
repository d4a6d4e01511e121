namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>One configurable rule.</summary>
    public class Gameplay
    {
        // TODO: all of this

        /// <summary>What it wants to be removed; its last unit of that kind tells.</summary>
        public List<BaseUnit2D> DelObjects => [];
        public void TriggerOperatorApply(OperateTiming timing, GameScene2D game) { }
        public void TriggerAnimator(AnimationTiming timing, GameScene2D game) { }
    }
}
