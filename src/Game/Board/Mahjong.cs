namespace LanternTiles;

/// <summary>
/// The shell around the scene "Game": loads it, knows the board in play, keeps what goes from one map of a level to the
/// next, and owns the view shown between them.
/// </summary>
public class Mahjong : Behaviour
{
    public const float MinTransitionDuration = 1.8f;

    public GameScene2D? scene2D;
    public readonly Data currentData = new();

    private MultiLevelTransition? transition;

    /// <summary>What outlives a single map. The pre-game dialog resets it.</summary>
    public class Data
    {
        public int SelectMode;

        /// <summary>Which map of the level is played, from 0.</summary>
        public int MapIndex;

        /// <summary>Seconds left of the level's time limit, 0 without one.</summary>
        public int RestTime;

        public bool IsContinueMap => MapIndex > 0;

        public void Reset() => SelectMode = MapIndex = RestTime = 0;
    }

    public record TransitionParam(int PartNum, int CurrentIndex, int LeftTime);

    public enum ETransitionState { In, Loop, Out }

    /// <summary>Loads the scene "Game". While another scene is on its way nothing happens, and cb is never called.</summary>
    public void show(Action? cb, bool hasInAnim, bool hasOutAnim) => Game.loadScene("Game", hasInAnim, hasOutAnim, cb, null);

    public void setRoot(GameScene2D? scene2D) => this.scene2D = scene2D;
    public GameScene2D? getRoot() => scene2D;

    public void PlayTransition(ETransitionState state, TransitionParam? param, Action? cb)
    {
        // TODO: the view between two maps
        if (cb is not null)
            After(state == ETransitionState.In ? MinTransitionDuration : 0, cb);
    }

    public void DestroyTransition()
    {
        transition?.Node.Destroy();
        transition = null;
    }
}
