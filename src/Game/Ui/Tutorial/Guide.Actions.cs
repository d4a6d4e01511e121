using System.Globalization;
using System.Numerics;

namespace LanternTiles;

// What a guide does: it speaks, lights something up and points at it, or asks the view that it runs on to act.
public partial class Guide
{
    internal const float MaskAlpha = 100 / 255f;

    /// <summary>The room that the hand needs to the right of its finger and below it.</summary>
    private const float HandWidth = 130, HandHeight = 170;

    public Template speakPb = null!, fingerPb = null!, maskPb = null!;

    private GuideSpeakView? speakView;
    private Node? fingerView;
    private GuideMaskView? maskView;
    private GuideTips? tipsView;

    /// <summary>The template of the explanations with pictures. The board lends it as long as there is a board.</summary>
    private Template? tipsPb;

    public void setGuideTipPb(Template? pb) => tipsPb = pb;

    private void dealGuideAction(GuideUnit unit, Node parent, int viewIndex)
    {
        var action = (GUIDE_ACTION_TYPE)unit.id;
        var fields = unit.param.Split('|');
        switch (action)
        {
            case GUIDE_ACTION_TYPE.OPEN_SPEAK when fields is [var key, var x, var y, .. var speaker]:
                showGuideSpeakView(key, new Vector2(Util.parseInt(x), Util.parseInt(y)), parent, speaker is [var index] ? Util.parseInt(index) : 0);
                break;
            case GUIDE_ACTION_TYPE.CLOSE_SPEAK:
                closeGuideSpeakView();
                break;
            case GUIDE_ACTION_TYPE.HIGHLIGHT_AREA when fields is [var x, var y, var w, var h, .. var alpha]:
                showMaskView(new Vector2(Util.parseInt(w), Util.parseInt(h)), new Vector2(Util.parseInt(x), Util.parseInt(y)), parent,
                    alpha is [var part] ? float.TryParse(part, CultureInfo.InvariantCulture, out var dark) ? dark : 0 : MaskAlpha);
                break;
            case GUIDE_ACTION_TYPE.FINGER_MJ when Util.parseInts(unit.param, '|') is [var x, var y, var z, ..]:
                if (game.mahjong.scene2D?.mjList.Find(mj => mj.Pos == new Int3(x, y, z)) is { } tile)
                    showGuideFinger(tile.Node.WorldPosition, parent);
                break;
            case GUIDE_ACTION_TYPE.CLOSE_HIGHLIGHT:
                closeMaskView();
                break;
            case GUIDE_ACTION_TYPE.CLOSE_FINGER:
                closeGuideFinger();
                break;
            case GUIDE_ACTION_TYPE.OPEN_TIPS when fields is [var text, _, ..]:
                showGuideTips(parent, text, [.. fields.Skip(1).Select(index => Util.parseInt(index))]);
                break;
            case GUIDE_ACTION_TYPE.LOG_EVENT when fields is [var name, var what, var step, ..]:
                TrackEventManager.track(name, new() { ["action"] = what, ["step"] = step });
                break;
            case GUIDE_ACTION_TYPE.GUIDE_PAUSE or GUIDE_ACTION_TYPE.GUIDE_CONTINUE or GUIDE_ACTION_TYPE.NOWAY_PAUSE or GUIDE_ACTION_TYPE.NOWAY_CONTINUE:
                tell(action, unit.param, viewIndex, alsoScripts: false);
                break;
            case >= GUIDE_ACTION_TYPE.HIGHLIGHT_UI and <= GUIDE_ACTION_TYPE.LOOK_ITEM and not (GUIDE_ACTION_TYPE.FINGER_MJ or GUIDE_ACTION_TYPE.OPEN_TIPS or GUIDE_ACTION_TYPE.LOG_EVENT):
                tell(action, unit.param, viewIndex, alsoScripts: true);
                break;
            default:
                Log.Error($"guide action {action} can't be done with \"{unit.param}\"");
                break;
        }
    }

    private static void tell(GUIDE_ACTION_TYPE action, string param, int viewIndex, bool alsoScripts)
    {
        var evt = new GuideEVT { viewIndex = viewIndex, param = param, isGuide = action != GUIDE_ACTION_TYPE.OPEN_VIEW };
        EventManager.GetInstance().DispachEvent(action, evt);
        if (alsoScripts)
            EventManager.GetInstance().DispachLuaEvent(action, Json.Write(evt));
    }

    // --- What it shows. Each of them is there once at most.

    public void showGuideSpeakView(string text, Vector2 pos, Node parent, int speaker)
    {
        if (!speakView.Exists())
        {
            speakView = speakPb.Make<GuideSpeakView>(parent);
            AudioManager.getInstance().PlayEffect("guide_open");
        }
        speakView.Node.SetParent(parent, keepPlace: false);
        speakView.say(text, pos, speaker);
    }

    /// <summary>Who speaks leaves a place on the screen in sight.</summary>
    public void standClearOf(Vector2 place)
    {
        if (speakView.Exists())
            speakView.standClearOf(place);
    }

    public void closeGuideSpeakView()
    {
        if (speakView.Exists())
            speakView.close();
        speakView = null;
    }

    /// <summary>Darkens the screen but for a place on it.</summary>
    public void showMaskView(Vector2 size, Vector2 pos, Node parent, float a)
    {
        if (!maskView.Exists())
            maskView = maskPb.Make<GuideMaskView>(parent);
        maskView.Node.SetParent(parent, keepPlace: false);
        maskView.Node.ToFront();
        if (speakView.Exists())
            speakView.Node.ToFront(); // who speaks stays bright
        maskView.light(size, pos, a);
    }

    public void closeMaskView()
    {
        if (maskView.Exists())
            maskView.Node.Destroy();
        maskView = null;
    }

    /// <summary>A hand points at a place on the screen.</summary>
    public void showGuideFinger(Vector2 pos, Node parent)
    {
        if (!fingerView.Exists())
            fingerView = fingerPb.Make(parent);
        fingerView.SetParent(parent, keepPlace: false);
        fingerView.ToFront();
        fingerView.WorldPosition = pos;
        fingerView.Scale = new(pos.X > Screen.Size.X - HandWidth ? -1 : 1, pos.Y < HandHeight ? -1 : 1); // it comes from where it isn't cut off
    }

    public void closeGuideFinger()
    {
        if (fingerView.Exists())
            fingerView.Destroy();
        fingerView = null;
    }

    private void showGuideTips(Node parent, string text, int[] animations)
    {
        if (tipsPb is null)
            return;
        if (!tipsView.Exists())
            tipsView = tipsPb.Make<GuideTips>(parent);
        tipsView.Node.SetParent(parent, keepPlace: false);
        tipsView.show(text, animations);
    }

    /// <summary>To be called when an explanation closes, so that the next one gets a dialog of its own.</summary>
    public void forgetTips() => tipsView = null;

    private void closeViews()
    {
        closeGuideSpeakView();
        closeMaskView();
        closeGuideFinger();
    }
}
