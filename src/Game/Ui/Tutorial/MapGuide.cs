namespace LanternTiles;

/// <summary>Shows a new player where to press on the map.</summary>
public class MapGuide : Behaviour
{
    private const int MapView = (int)GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE;

    /// <summary>The number of the next level to play in the tutorial's data.</summary>
    private const int NextLevel = 1;

    /// <summary>The guide stands below it, but for the hand, which moves with its level.</summary>
    public Node root = null!;

    private static Guide guide => Game.getInstance().guide;

    protected override void Started() => After(1, begin); // the level stands on its place

    private void begin()
    {
        var player = Game.getInstance().player;
        var chapter = player.getMaxChapter();
        if (Node.FindBelow("now")?.Get<Button>() is not { } level)
            return;
        GuideTargets.Listen(this, GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE, level.Node.Parent!.Parent!, id => id == NextLevel ? level.Node : null);
        if (!guide.deal(chapter, player.getMaxMission(chapter), MapView, root))
            return;
        var open = level.Clicked;
        level.Clicked = () =>
        {
            guide.dealClickUI($"{NextLevel}", MapView, root);
            open?.Invoke();
        };
    }

    protected override void Destroyed()
    {
        EventManager.GetInstance().RemoveEventListener(this);
        guide.resetCurrentTrigger();
    }
}
