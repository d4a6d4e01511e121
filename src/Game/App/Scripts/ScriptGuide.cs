using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptGuide
{
    private static Guide Tutorial => Game.getInstance().guide;

    /// <summary>Starts the guide of an occasion, such as "BuffChooseGuide", on a view; once finished there it doesn't come again.</summary>
    /// <param name="viewIndex">One of <see cref="GuideMap.GUIDE_VIEW_INDEX"/>.</param>
    /// <param name="parent">What it shows stands below this node.</param>
    [LuaMember("deal")]
    public static bool Deal(string occasion, int viewIndex, ScriptNode parent)
    {
        var trigger = Enum.Parse<Guide.SpecialTrigger>(occasion);
        if (Game.getInstance().guideConfig.getGuideMission((int)trigger) is not { } guide || Guide.isGuideFinished(guide.guideID, viewIndex))
            return false;
        Tutorial.setLevel(Game.getInstance().preGame.LevelInfo);
        return Tutorial.deal(trigger, viewIndex, parent.Node);
    }

    /// <summary>The occasion has passed: its guide ends if it still runs, and may come again.</summary>
    [LuaMember("giveUp")]
    public static void GiveUp(string occasion) => Tutorial.giveUp(Enum.Parse<Guide.SpecialTrigger>(occasion));

    // --- What the player has done on a view

    /// <summary>He has looked at one of the charms to choose from.</summary>
    [LuaMember("dealAnyBuff")]
    public static void DealAnyBuff(int viewIndex, ScriptNode parent) => Tutorial.deal_Any_BUFF(viewIndex, parent.Node);

    /// <summary>He has looked at all three.</summary>
    [LuaMember("dealSelectThreeBuff")]
    public static void DealSelectThreeBuff(int viewIndex, ScriptNode parent) => Tutorial.deal_SELECT_THREE_BUFF(viewIndex, parent.Node);

    /// <summary>He takes the charm that he has chosen, or leaves it.</summary>
    [LuaMember("dealCancelBuffOrSelectChoose")]
    public static void DealCancelBuffOrSelectChoose(int viewIndex, ScriptNode parent) => Tutorial.deal_CANCEL_BUFF_OR_SELECT_CHOOSE(viewIndex, parent.Node);

    /// <param name="id">The number by which the tutorial knows the control.</param>
    [LuaMember("dealClickUI")]
    public static void DealClickUI(int id, int viewIndex, ScriptNode parent) => Tutorial.dealClickUI($"{id}", viewIndex, parent.Node);

    [LuaMember("dealClickAnyWhere")]
    public static void DealClickAnyWhere(int viewIndex, ScriptNode parent) => Tutorial.dealClickAnyWhere(viewIndex, parent.Node);

    // --- What a view shows when the tutorial asks for it, with the events "HIGHLIGHT_UI" and "FINGER_UI"

    /// <summary>Darkens all but one control.</summary>
    /// <param name="param">That of the event: behind the control's number how much larger the light is, and where beside it.</param>
    [LuaMember("showMask")]
    public static void ShowMask(ScriptNode target, ScriptNode parent, string? param = null) =>
        GuideTargets.LightUp(target.Node, [.. Util.parseInts(param ?? "", '|').Skip(1), 0, 0, 0, 0], parent.Node);

    [LuaMember("closeMask")]
    public static void CloseMask() => Tutorial.closeMaskView();

    /// <summary>A hand points at a control.</summary>
    [LuaMember("showFinger")]
    public static void ShowFinger(ScriptNode target, ScriptNode parent) => Tutorial.showGuideFinger(target.Node.WorldPosition, parent.Node);

    [LuaMember("closeFinger")]
    public static void CloseFinger() => Tutorial.closeGuideFinger();

    /// <summary>Called when the guide that has just begun ends.</summary>
    [LuaMember("setCompleteCb")]
    public static void SetCompleteCb(LuaFunction? call) => Tutorial.setCompleteCb(ScriptApi.ToAction(call));

    /// <summary>Takes the guide's view off the screen.</summary>
    [LuaMember("resetCurrentTrigger")]
    public static void ResetCurrentTrigger() => Tutorial.resetCurrentTrigger();
}
