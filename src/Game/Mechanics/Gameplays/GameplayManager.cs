namespace LanternTiles;

public partial class GameScene2D
{
    public static readonly GameplayManager gameplayManager = new();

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

    private void initGameplayManager() { } // TODO: binds the configurable gameplays to this board
    private void reloadGameplay(LevelInfo levelInfo) { } // TODO: switches them on for this level
}
