using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Opens a dialog with an animation and closes it with another. It stands on the root of the dialog's template, with
/// the dimmed background; the panel in it is what bounces.
/// </summary>
public class ViewAction : Behaviour
{
    private const float CloseTime = 10 / 60f;

    public bool isPlayOpenAnim = true;

    /// <summary>The view has movements of its own: it only fades here.</summary>
    public bool hasAnim;

    /// <summary>The panel; the whole view when there is none.</summary>
    public Node? root;

    /// <summary>Puppets that fade with the view.</summary>
    public List<Puppet> gs = [];

    /// <summary>Vanish as soon as the view begins to close.</summary>
    public List<Node> goCloseHides = [];

    private Tween? sequence;

    /// <summary>Neither the opening nor the closing is under way.</summary>
    public bool isActionFinished { get; private set; } = true;

    /// <summary>The view is on its way out and takes no more orders.</summary>
    public bool isClosing { get; private set; }

    private Node Panel => root ?? Node;

    protected override void Started() => open();
    protected override void Destroyed() => BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);

    public void open()
    {
        if (isClosing)
            return;
        Panel.Scale = Vector2.One;
        if (!isPlayOpenAnim)
            return;
        stopAnim();
        Panel.Alpha = Node.Alpha = 0;
        gs.ForEach(puppet => puppet.Alpha = 0);
        isActionFinished = false;
        var opening = Opening(Node, Panel, hasAnim);
        foreach (var puppet in gs)
            opening.Insert(0.2f, puppet.FadeTo(1, 0.1f));
        sequence = Play(opening.AppendCallback(() => isActionFinished = true));
    }

    /// <summary>Closes the view and destroys it. Only the first call counts.</summary>
    public void close(Action? cb = null) => closeInFixedTime(CloseTime, cb);

    /// <param name="dur">Until the background is gone; the view itself follows after two fifths more.</param>
    /// <param name="cb">Called when the view is destroyed.</param>
    public void closeInFixedTime(float dur, Action? cb)
    {
        if (isClosing)
            return;
        isClosing = true;
        isActionFinished = false;
        stopAnim();
        TakeAllInput();
        goCloseHides.ForEach(hidden => hidden.IsActive = false);
        var closing = Closing(Node, Panel, hasAnim, dur);
        foreach (var puppet in gs)
            closing.Insert(0, puppet.FadeTo(0, dur / 5));
        Play(closing.AppendCallback(() =>
        {
            isActionFinished = true;
            Node.Destroy();
            cb?.Invoke();
        }));
    }

    /// <summary>The opening and closing have ended, and so have the view's own movements.</summary>
    public bool isViewActionFinished() =>
        isActionFinished && (!hasAnim || Get<StateAnimation>() is not { NormalisedTime: < 1 });

    /// <summary>What the back key does here. While the view opens or closes the key does nothing, but is taken.</summary>
    public void onBack(Action back, int priority = BackeyPriority.SUB_VIEW) =>
        BackeyManager.getInstance()?.registBackeyHandlerEvent(this, () =>
        {
            if (isViewActionFinished())
                back();
            return true;
        }, priority);

    /// <summary>Ends the opening where it stands.</summary>
    public void stopAnim() => sequence?.Kill();

    /// <summary>Nothing in the view reacts any more, and nothing below it is reached.</summary>
    private void TakeAllInput()
    {
        Node.IsInteractable = false;
        new Node("closing", Node) { Size = 2 * Screen.Size }.Add(new Image { Colour = default });
    }

    internal static Sequence Opening(Node view, Node panel, bool hasAnim)
    {
        var opening = new Sequence()
            .Insert(0, view.FadeTo(1, 0.2f))
            .Insert(0, panel.FadeTo(0.5f, 0.1f))
            .Insert(0.2f, panel.FadeTo(1, 0.1f));
        if (hasAnim)
            return opening.AppendInterval(2 / 15f);
        return opening
            .Insert(0, panel.ScaleTo(new Vector2(0.9f, 1.2f), 0.1f))
            .Insert(0.2f, panel.ScaleTo(new Vector2(1.1f, 0.9f), 0.1f))
            .Append(panel.ScaleTo(new Vector2(0.97f, 1.03f), 1 / 15f))
            .Append(panel.ScaleTo(1, 1 / 15f));
    }

    internal static Sequence Closing(Node view, Node panel, bool hasAnim, float dur)
    {
        var beat = dur / 5;
        var closing = new Sequence().Insert(0, view.FadeTo(0, dur));
        if (hasAnim)
            return closing.Insert(0, panel.FadeTo(0, 2 * beat)).AppendInterval(2 * beat);
        return closing
            .Insert(0, panel.ScaleTo(new Vector2(0.9f, 1.05f), 3 * beat))
            .Append(panel.ScaleTo(new Vector2(1.2f, 0.9f), 2 * beat))
            .Join(panel.FadeTo(0, 2 * beat));
    }
}
