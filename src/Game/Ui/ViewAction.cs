using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Opens a dialog with an animation and closes it with another. It stands on the root of the dialog's template, with
/// the dimmed background; the panel in it is what bounces.
/// </summary>
public class ViewAction : Behaviour
{
    private const float CloseTime = 10 / 60f, ChangeTime = 0.2f;

    /// <summary>The dialogs that are open, the front-most last. The others are not seen until they come to the front.</summary>
    private static readonly List<ViewAction> dialogs = [];

    public bool isPlayOpenAnim = true;

    /// <summary>The panel has movements of its own: it only fades here.</summary>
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

    protected override void Started()
    {
        open();
        if (Get<UIDepth>() is not { isDialog: true })
            return;
        dialogs.Add(this);
        if (dialogs is [.., var below, _])
            below.showBehind(false);
    }

    protected override void Destroyed()
    {
        leaveFront();
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
    }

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
        isActionFinished = Node.IsInteractable = false; // the second half of a double click is meant for what was there before
        sequence = Play(Opening().AppendCallback(() => isActionFinished = Node.IsInteractable = true));
    }

    /// <summary>Closes the view and destroys it. Only the first call counts.</summary>
    public void close(Action? cb = null) => closeInFixedTime(CloseTime, cb);

    /// <param name="dur">Until the background is gone; the view itself follows after two fifths more.</param>
    /// <param name="cb">Called when the view is destroyed.</param>
    /// <param name="state">The panel's own movement for it.</param>
    public void closeInFixedTime(float dur, Action? cb, string? state = null)
    {
        if (isClosing)
            return;
        isClosing = true;
        isActionFinished = false;
        leaveFront();
        stopAnim();
        TakeAllInput();
        goCloseHides.ForEach(hidden => hidden.IsActive = false);
        if (state is not null)
            Panel.Get<StateAnimation>()?.Play(state);
        Play(Closing(dur).AppendCallback(() =>
        {
            isActionFinished = true;
            Node.Destroy();
            cb?.Invoke();
        }));
    }

    /// <summary>The opening and closing have ended, and so have the view's own movements.</summary>
    public bool isViewActionFinished() =>
        isActionFinished && (!hasAnim || Panel.Get<StateAnimation>() is not { NormalisedTime: < 1 });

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

    private void leaveFront()
    {
        if (dialogs.Remove(this) && dialogs is [.., var below])
            below.showBehind(true);
    }

    /// <summary>Another dialog covers this one or uncovers it.</summary>
    private void showBehind(bool isShown)
    {
        if (isActionFinished)
            Play(Node.FadeTo(isShown ? 1 : 0, ChangeTime));
    }

    /// <summary>Nothing in the view reacts any more, and nothing below it is reached.</summary>
    private void TakeAllInput()
    {
        Node.IsInteractable = false;
        new Node("closing", Node) { Size = 2 * Screen.Size }.Add(new Image { Colour = default });
    }

    private Sequence Opening()
    {
        var opening = new Sequence()
            .Insert(0, Node.FadeTo(1, 0.2f))
            .Insert(0, FadePanel(0.5f, 0.1f))
            .Insert(0.2f, FadePanel(1, 0.1f));
        foreach (var puppet in gs)
            opening.Insert(0.2f, puppet.FadeTo(1, 0.1f));
        if (hasAnim)
            return opening.AppendInterval(2 / 15f);
        return opening
            .Insert(0, Panel.ScaleTo(new Vector2(0.9f, 1.2f), 0.1f))
            .Insert(0.2f, Panel.ScaleTo(new Vector2(1.1f, 0.9f), 0.1f))
            .Append(Panel.ScaleTo(new Vector2(0.97f, 1.03f), 1 / 15f))
            .Append(Panel.ScaleTo(1, 1 / 15f));
    }

    private Sequence Closing(float dur)
    {
        var beat = dur / 5;
        var closing = new Sequence().Insert(0, Node.FadeTo(0, dur));
        foreach (var puppet in gs)
            closing.Insert(0, puppet.FadeTo(0, beat));
        if (hasAnim)
            return closing.Insert(0, FadePanel(0, 2 * beat)).AppendInterval(2 * beat);
        return closing
            .Insert(0, Panel.ScaleTo(new Vector2(0.9f, 1.05f), 3 * beat))
            .Append(Panel.ScaleTo(new Vector2(1.2f, 0.9f), 2 * beat))
            .Join(FadePanel(0, 2 * beat));
    }

    /// <summary>A view that is its own panel fades only once.</summary>
    private Tween FadePanel(float alpha, float time) =>
        root is null ? new Sequence().AppendInterval(time) : root.FadeTo(alpha, time);
}
