namespace LanternTiles;

/// <summary>
/// The shell around the scene "Game": loads it, knows the board in play, keeps what goes from one map of a level to the
/// next, and owns the view shown between them.
/// </summary>
public class Mahjong : Behaviour
{
    /// <summary>Seconds until the screen is covered and the player has seen how far the level is.</summary>
    public const float MinTransitionDuration = 1.8f;
    private const float TransitionOutDuration = 0.6f;
    private const string strTransitionAnim = "MultiLevelTransitionView";

    public GameScene2D? scene2D;
    public readonly Data currentData = new();
    public Template pbTransition = null!;

    private MultiLevelTransition? transition;

    /// <summary>What outlives a single map. The pre-game dialog resets it.</summary>
    public class Data
    {
        public int SelectMode;

        /// <summary>Which map of the level is played, from 0.</summary>
        public int MapIndex;

        /// <summary>Seconds left of the level's time limit, 0 without one.</summary>
        public int RestTime;

        /// <summary>What the maps before this one have brought to the result of the level.</summary>
        public int Score, Matches, Combos, ClearedTiles;

        /// <summary>The heart that the first move took has grown again.</summary>
        public bool IsHeartBack;

        public bool IsTorchLit;

        public bool IsContinueMap => MapIndex > 0;

        public void Reset()
        {
            SelectMode = MapIndex = RestTime = Score = Matches = Combos = ClearedTiles = 0;
            IsHeartBack = IsTorchLit = false;
        }
    }

    public record TransitionParam(int PartNum, int CurrentIndex, int LeftTime);

    public enum ETransitionState { In, Loop, Out }

    protected override void Created() => Scenes.Loaded += onSceneLoaded;
    protected override void Destroyed() => Scenes.Loaded -= onSceneLoaded;

    /// <summary>The view between two maps stays only on the way to the next one, not when the level is left or begun anew.</summary>
    private void onSceneLoaded(string scene)
    {
        if (scene != "Game" || !currentData.IsContinueMap)
            DestroyTransition();
    }

    /// <summary>Loads the scene "Game". While another scene is on its way nothing happens, and cb is never called.</summary>
    public void show(Action? cb, bool hasInAnim, bool hasOutAnim) => Game.loadScene("Game", hasInAnim, hasOutAnim, cb, null);

    public void setRoot(GameScene2D? scene2D) => this.scene2D = scene2D;
    public GameScene2D? getRoot() => scene2D;

    /// <summary>
    /// Covers the screen between two maps (in), holds the cover while the next one is dealt (loop) and uncovers it (out).
    /// The view outlives the change of scenes.
    /// </summary>
    /// <param name="cb">Called when the screen is covered; at once for the other two.</param>
    public void PlayTransition(ETransitionState state, TransitionParam? param, Action? cb)
    {
        if (!transition.Exists())
            transition = pbTransition.Make<MultiLevelTransition>(Scenes.Survivors);
        if (param is not null)
            transition.Init(param);
        transition.Node.IsActive = true;
        var movement = transition.Get<StateAnimation>()!;
        movement.IsEnabled = state != ETransitionState.Loop;
        if (state == ETransitionState.In)
        {
            AudioManager.getInstance().PlayEffect("leaves_in");
            movement.Play(strTransitionAnim);
            if (param is { CurrentIndex: > 0 })
                showPartDone(transition, param);
        }
        else if (state == ETransitionState.Out)
        {
            AudioManager.getInstance().PlayEffect("leaves_out");
            var view = transition.Node;
            After(TransitionOutDuration, () => view.IsActive = false);
        }
        if (cb is not null)
            After(state == ETransitionState.In ? MinTransitionDuration : 0, cb);
    }

    private static void showPartDone(MultiLevelTransition view, TransitionParam param)
    {
        view.SetNodeNum(param.PartNum, param.CurrentIndex - 1);
        view.progress.SetPartProgress(1, MinTransitionDuration);
    }

    public void DestroyTransition()
    {
        transition?.Node.Destroy();
        transition = null;
    }
}
