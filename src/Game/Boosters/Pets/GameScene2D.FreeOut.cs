/*
 * Hands the scene's free-out calls to one FreeOut, made on first use.
 */
namespace LanternTiles;

public partial class GameScene2D
{
    private FreeOut freeOut => field ??= new(this);

    public void ActiveFreeOut(int turn, Action finishCb) => freeOut.Begin(turn, finishCb);
    private void DoFreeOutTurn(bool isItem) => freeOut.DoTurn(isItem);
    /// <summary>
    /// hideHelperEffects calls this without checking that Begin ran.
    /// </summary>
    private void forceCloseFreeout() => freeOut.HideEffect();
}
