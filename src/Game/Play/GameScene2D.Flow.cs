namespace LanternTiles;

// The start of play, the first move, pauses and locks.
public partial class GameScene2D
{
    /// <summary>The countdowns stand still while an animation runs.</summary>
    public bool isAnimPause;

    /// <summary>Somebody holds the pause.</summary>
    public bool isGamePause;

    public void startGame() => isGameStarted = true; // TODO

    /// <summary>Where target touches origin, or 0.</summary>
    public static MahjongLayout.DIR isOriginMJInclusionByTarget(MahjongUnit2D origin, MahjongUnit2D target) => 0; // TODO
}
