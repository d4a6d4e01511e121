namespace LanternTiles;

/// <summary>
/// The board controller: runs one level from its start until the scene "Game" is left. Each file of this class holds one
/// theme with the state that belongs to it; here stands what all of them share.
/// </summary>
public partial class GameScene2D : Behaviour
{
    public const float MJ_DESTROY_DELAY = 2;
    public const int MultiLayoutNormal = 0;
    public const int MultiLayoutBoss = 1;

    // --- The scene's structure, set by its template

    /// <summary>Its scale sizes the board.</summary>
    public Node mjScaleRoot = null!;

    /// <summary>Parent of every unit on the board; takes the board's clicks.</summary>
    public Node mjLayer = null!;
    public Node top = null!;
    public Node bottom = null!;
    public Node guideRoot = null!;

    /// <summary>Takes all touches while the tutorial wants none.</summary>
    public Node guideMask = null!;
    public UnitGenerator unitGenerator = null!;

    // --- The level in play

    public LevelInfo levelInfo = new();

    // --- How the level stands

    private readonly LevelState state;
    public bool isGameStarted => state.IsStarted;
    public bool isGameOver => state.IsOver;
    public bool isGameWin => state.IsWon;

    /// <summary>Given up, or lost for good.</summary>
    public bool isLeft => state.IsLeft;

    /// <summary>Goes on after a revive.</summary>
    public bool isReviveGame;

    /// <summary>The first move is made: the clock runs, the heart is taken.</summary>
    public bool isFirstOped;
    public MahjongUnit2D? selectedMJ;

    public GameScene2D()
    {
        state = new(updatePauseCountDown);
        layoutInfo = new LayoutInfo();
        layoutInfos[MultiLayoutNormal] = layoutInfo;
    }
}
