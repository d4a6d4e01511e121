namespace LanternTiles;

// The hammer takes tiles without a match, one blow after the other.
public partial class GameScene2D
{
    /// <summary>A hammer is at work: others wait with what changes the board.</summary>
    public bool isInHammer;

    /// <summary>Strikes the board.</summary>
    /// <param name="n">Blows.</param>
    /// <param name="skipStep">Counts no turn.</param>
    /// <param name="skipAnim">Without the hammer on screen.</param>
    /// <param name="delLst">The tiles to strike; the board chooses when left out.</param>
    /// <param name="animType">How the tiles go.</param>
    /// <param name="finishCb">Called at the end, unless that ends the level.</param>
    public void handleHammer(int n, bool skipStep, bool skipAnim, List<MahjongUnit2D>? delLst, DisposeAnimType animType, Action? finishCb) =>
        finishCb?.Invoke(); // TODO

    /// <summary>Calls when the hammer at work has ended and the level goes on.</summary>
    public void addHammerCB(Action? cb) { } // TODO
}
