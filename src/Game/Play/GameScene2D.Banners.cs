namespace LanternTiles;

// Short views over the board, and the bars that slide in and out.
public partial class GameScene2D
{
    public Template goalViewPb = null!, congratulationsPb = null!, wandViewPb = null!;
    public GoalView? goalView;

    /// <summary>Shows what the level asks for, or that it is done.</summary>
    public void showGoalView(float duration, bool complete, Action? finishCb) { } // TODO

    public void moveUIOut(float dur) { } // TODO

    private void moveUIIn(float dur)
    {
        Play(top.MoveYTo(top.Position.Y - TopOff, dur).With(Ease.OutCubic));
        Play(bottom.MoveYTo(bottom.Position.Y - BottomOff, dur).With(Ease.OutCubic));
    }
}
