namespace LanternTiles;

// Short views over the board, and the bars that slide in and out.
public partial class GameScene2D
{
    public Template goalViewPb = null!, congratulationsPb = null!, wandViewPb = null!;
    public GoalView? goalView;
    private ViewAction? congratulationsView;

    /// <summary>What the board only shows just now.</summary>
    private readonly Sights sights = new();

    /// <summary>Shows what the level asks for, or that it is done.</summary>
    public void showGoalView(float duration, bool complete, Action? finishCb)
    {
        tryHideGoalView(true);
        goalView = goalViewPb.Make<GoalView>(Util.getCurrentCanvas());
        goalView.init(missionData, complete, hasBoss);
        After(duration, () =>
        {
            tryHideGoalView(true);
            finishCb?.Invoke();
        });
    }

    public void showCongratulationsView()
    {
        var view = congratulationsView = congratulationsPb.Make<ViewAction>(Util.getCurrentCanvas());
        view.After(4, () => view.close());
    }

    /// <summary>Appends the praise for a level whose goals are met.</summary>
    public void addGoalCompleteView(Sequence seq)
    {
        seq.AppendCallback(() =>
        {
            showCongratulationsView();
            game.audioManager.StopMusic();
            game.audioManager.PlayEffect("LevelPassed");
        });
        sights.Append(seq, 2.5f, () => congratulationsView?.close());
    }

    /// <summary>Gives the wait for its end.</summary>
    public Tween showWandView(WandView.Type t, float duration, Action? finishCb)
    {
        var view = wandViewPb.Make<WandView>(Util.getCurrentCanvas());
        view.init(t);
        return After(duration, () =>
        {
            view.close();
            finishCb?.Invoke();
        });
    }

    /// <summary>Bars and board leave: the level is over.</summary>
    public void moveUIOut(float dur)
    {
        moveGOUp(top, dur, 2);
        moveBottom(isOut: true, dur);
        Play(buffNode.FadeTo(0, dur)); // it reaches too far down to leave with the head
        comboObject.goAdd.IsActive = false;
        Play(new Sequence()
            .Append(mjScaleRoot.FadeTo(0, dur).With(Ease.Linear))
            .AppendCallback(() => mjScaleRoot.IsActive = false));
        battle?.Leave(dur);
    }

    /// <param name="rate">How far, in heights of the thing itself.</param>
    public void moveGOUp(Node go, float time, float rate) => moveGODown(go, time, -rate);

    private void moveUIIn(float dur)
    {
        mjScaleRoot.IsActive = true;
        Play(top.MoveYTo(top.Position.Y - TopOff, dur).With(Ease.OutCubic));
        moveBottom(isOut: false, dur);
    }
}
