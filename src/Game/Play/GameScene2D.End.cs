namespace LanternTiles;

// The level is won or lost.
public partial class GameScene2D
{
    public int retryReviveTimes;
    public bool isNoWayPause;

    // TODO: all of this

    public void setGameOver(bool isWin) => (isGameOver, isGameWin) = (true, isWin);
    public void pass() { }
    public void revive() { }
    public void noway() { }
    public void timeup() { }
    public void updateLevelStreak(bool isWin) { }
    public void saveEnergy() { }
    private void showFailView(EVTFailMission e) { }
    private void moveUIIn(float dur)
    {
        Play(top.MoveYTo(top.Position.Y - TopOff, dur).With(Ease.OutCubic));
        Play(bottom.MoveYTo(bottom.Position.Y - BottomOff, dur).With(Ease.OutCubic));
    }

    private void showGoalView(float duration, bool complete, Action? finishCb) { }
}
