namespace LanternTiles;

// What is special in this level is told as play begins.
public partial class GameScene2D
{
    public Template goalViewPb = null!, wandViewPb = null!, snowViewPb = null!, pbFindJewel = null!;

    public readonly Notices notices = new();

    private void tellNews()
    {
        notices.Add(makeGoalView);
        if (hasWayIntoDessertTime)
            showWandView(layoutInfo.mjDT2s.Count > 0 ? WandView.Type.Found : WandView.Type.FoundWand);
        if (hasSnow)
            notices.Add(() => snowViewPb.Make(top));
        if (hasJewel)
            notices.Add(makeJewelView);
        if (isMultiLevel && isUseMultiLevelFindView && !game.mahjong.currentData.IsContinueMap) // the view between two maps has shown it
            notices.Add(makeMapsView);
    }

    private Node makeGoalView()
    {
        var view = goalViewPb.Make<GoalView>(top);
        view.init(missionData, complete: false, hasBoss);
        foreach (var (icon, left) in view.lstTargetIcon.Zip(getTargetNum())) // boosters may have taken tiles
            icon.Get<GameTargetIcon>()!.updateTargetNum(left);
        return view.Node;
    }

    private Node makeJewelView()
    {
        var view = pbFindJewel.Make<FindJewelView>(top);
        view.init(jewelConfigUnit!);
        return view.Node;
    }

    /// <summary>Tells which map of the level this is, and what the bar in the head stands for.</summary>
    private Node makeMapsView()
    {
        var view = pbMultiLevel.Make<MultiLevelTransition>(top);
        view.Init(new(missionInfo.MapIDs.Count, game.mahjong.currentData.MapIndex, 0));
        goMultiLevel.Node.IsActive = true;
        Play(TweenHelper.DOElastic(goMultiLevel.Node, 0.4f));
        return view.Node;
    }

    public void showWandView(WandView.Type type) => notices.Add(() =>
    {
        var view = wandViewPb.Make<WandView>(top);
        view.init(type);
        return view.Node;
    });
}
