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

    /// <summary>Reports that the player has chosen a charm.</summary>
    [LuaMember("dealAnyBuff")]
    public static void DealAnyBuff(int viewIndex, ScriptNode parent) => Tutorial.deal_Any_BUFF(viewIndex, parent.Node);

    /// <summary>Called when the guide that has just begun ends.</summary>
    [LuaMember("setCompleteCb")]
    public static void SetCompleteCb(LuaFunction? call) => Tutorial.setCompleteCb(ScriptApi.ToAction(call));

    /// <summary>The view of the guide goes.</summary>
    [LuaMember("resetCurrentTrigger")]
    public static void ResetCurrentTrigger() => Tutorial.resetCurrentTrigger();
}
