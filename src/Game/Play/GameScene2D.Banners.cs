namespace LanternTiles;

// Short views over the board, and the bars that slide in and out.
public partial class GameScene2D
{
    public Template congratulationsPb = null!;
    public ViewAction? congratulationsView { get; private set; }

    /// <summary>What the board only shows just now.</summary>
    public readonly Sights sights = new();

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

    /// <summary>A part of the opening, so that they are in their places when it is over, also for who cuts it short: the tutorial points at them.</summary>
    private void moveUIIn(Sequence opening, float at, float dur) => opening
        .InsertCallback(at, () => mjScaleRoot.IsActive = true)
        .Insert(at, top.MoveYTo(top.Position.Y - TopOff, dur).With(Ease.OutCubic))
        .Insert(at, bottom.MoveYTo(bottomRest, dur).With(Ease.OutCubic));
}
