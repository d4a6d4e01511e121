using System.Numerics;
using static LanternTiles.Guide;

namespace LanternTiles;

/// <summary>The controls of a view that the tutorial can light up or point at.</summary>
public static class GuideTargets
{
    /// <summary>Follows the tutorial until the view stops listening to the bus.</summary>
    /// <param name="view">Who listens.</param>
    /// <param name="index">The number by which the tutorial knows it.</param>
    /// <param name="parent">Mask and finger stand below it.</param>
    /// <param name="find">The control of a number.</param>
    public static void Listen(Behaviour view, GuideMap.GUIDE_VIEW_INDEX index, Node parent, Func<int, Node?> find)
    {
        On(GUIDE_ACTION_TYPE.HIGHLIGHT_UI, (target, numbers) => LightUp(target, numbers.AsSpan(1), parent));
        On(GUIDE_ACTION_TYPE.FINGER_UI, (target, _) => Game.getInstance().guide.showGuideFinger(target.WorldPosition, parent));

        // The numbers say which control, how much larger the light is, and where beside it.
        void On(GUIDE_ACTION_TYPE action, Action<Node, int[]> show) => EventManager.GetInstance().On<GuideEVT>(action, view, evt =>
        {
            int[] numbers = [.. Util.parseInts(evt.param, '|'), 0, 0, 0, 0, 0];
            if (evt.viewIndex == (int)index && find(numbers[0]) is { } target)
                show(target, numbers);
        });
    }

    /// <summary>The booster whose button a step lights up, if it does so.</summary>
    /// <param name="isBeforeLevel">In the dialog before a level, not on the board.</param>
    public static Player.PROP_KEY? FindBooster(GuideUnit step, bool isBeforeLevel)
    {
        if (step is not { type: (int)GUIDE_UNIT_TYPE.ACTION, id: (int)GUIDE_ACTION_TYPE.HIGHLIGHT_UI })
            return null;
        var target = Util.parseInts(step.param, '|').FirstOrDefault();
        var key = isBeforeLevel ? PreGameView.getBooster(target) : (Player.PROP_KEY)target;
        return Player.isItem(key, includeInfinite: false) ? key : null;
    }

    /// <param name="more">How much larger than the target the light is, and where beside it.</param>
    public static void LightUp(Node target, ReadOnlySpan<int> more, Node parent) => Game.getInstance().guide.showMaskView(
        target.Size * target.WorldScale + new Vector2(more[0], more[1]),
        target.ToWorld(target.Rect.Centre) + new Vector2(more[2], more[3]), parent, MaskAlpha);
}
