using System.Collections;
using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Opens a dialog with an animation and closes it with another. It stands on the root of the dialog's template, with
/// the dimmed background; the panel in it is what bounces.
/// </summary>
public class ViewAction : Behaviour
{
    private const float CloseTime = 10 / 60f;

    /// <summary>Seconds from the dialog's beginning until the player can have read what something costs.</summary>
    private const float ReadingTime = 0.9f;

    /// <summary>So far into the opening there is something to draw.</summary>
    private const float FirstSight = 1 / 60f;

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

    /// <summary>The dialog that this one hides: of several only the front one is seen.</summary>
    private ViewAction? below;
    private Tween? covering;

    /// <summary>Neither the opening nor the closing is under way.</summary>
    public bool isActionFinished { get; private set; } = true;

    /// <summary>The view is on its way out and takes no more orders.</summary>
    public bool isClosing { get; private set; }

    private Node Panel => root ?? Node;

    protected override void Started() => open();

    protected override void Destroyed()
    {
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
        if (isClosing || !below.Exists() || HandOverBelow())
            return;
        below.covering?.Kill();
        below.Node.Alpha = 1;
    }

    public void open()
    {
        if (isClosing)
            return;
        Panel.Scale = Vector2.One;
        if (!isPlayOpenAnim)
            return;
        below = IsDialog(Node) ? Node.Parent?.Children.TakeWhile(other => other != Node).LastOrDefault(IsDialog)?.Get<ViewAction>() : null;
        below?.cover(0, 0.2f);
        sequence?.Kill();
        Panel.Alpha = Node.Alpha = 0;
        gs.ForEach(puppet => puppet.Alpha = 0);
        isActionFinished = Node.IsInteractable = false; // the second half of a double click is meant for what was there before
        CalmView.Wake(); // it may open by itself
        sequence = Play(Opening().AppendCallback(() => isActionFinished = Node.IsInteractable = true));
        Run(waitForFirstPicture(sequence));
    }

    /// <summary>To make a view and to draw it for the first time can take long. That frame doesn't count, or the view would begin in mid-movement.</summary>
    private static IEnumerator waitForFirstPicture(Tween opening)
    {
        opening.SkipTo(FirstSight);
        opening.IsPaused = true;
        yield return null;
        yield return Wait.EndOfFrame;
        opening.IsPaused = false;
    }

    /// <summary>The dialog that this one hides is not to be seen again: the scene is left.</summary>
    public void keepBelowHidden() => below = null;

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
        Util.hideBubble();
        if (below.Exists() && !HandOverBelow())
            below.cover(1, dur);
        sequence?.Kill();
        TakeAllInput();
        goCloseHides.ForEach(hidden => hidden.IsActive = false);
        if (state is not null)
            Panel.Get<StateAnimation>()?.Play(state);
        sequence = Play(Closing(dur).AppendCallback(() =>
        {
            isActionFinished = true;
            Node.Destroy();
            cb?.Invoke();
        }));
    }

    /// <summary>
    /// What costs something takes taps only once that can have been read: it may come up under the finger that has opened the
    /// dialog, and a second tap there is no answer.
    /// </summary>
    public void holdBack(Node costly)
    {
        costly.IsInteractable = false;
        After(ReadingTime, () => costly.IsInteractable = true).IsUnscaled = true;
    }

    /// <summary>A view that is on its way out is gone at once.</summary>
    public void finishClosing()
    {
        if (isClosing)
            sequence?.Complete();
    }

    /// <summary>The opening and closing have ended, and so have the view's own movements.</summary>
    public bool isViewActionFinished() =>
        isActionFinished && (!hasAnim || Panel.Get<StateAnimation>() is not { NormalisedTime: < 1 });

    /// <summary>What the back key does here, in place of what it did. While the view opens or closes the key does nothing, but is taken.</summary>
    public void onBack(Action back, int priority = BackeyPriority.SUB_VIEW)
    {
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
        BackeyManager.getInstance()?.registBackeyHandlerEvent(this, () =>
        {
            if (isViewActionFinished())
                back();
            return true;
        }, priority);
    }

    /// <summary>What a button does, with the sound of a press. Also for buttons that stand in no dialog.</summary>
    public static void press(Button button, Action action) => button.Clicked += WithSound(action);

    /// <summary>These buttons close the dialog, and so do the back key and, where the template allows it, a tap beside the panel.</summary>
    public void closeBy(params ReadOnlySpan<Button> buttons) => closeBy(() => close(), buttons);

    /// <param name="close">The dialog's own way to close.</param>
    public void closeBy(Action close, params ReadOnlySpan<Button> buttons)
    {
        var closing = WithSound(close);
        foreach (var button in buttons)
            button.Clicked += closing;
        Get<BackgroundClicked>()?.registBackgroundClicked(closing);
        onBack(closing);
    }

    private static Action WithSound(Action action) => () =>
    {
        AudioManager.getInstance().PlayEffect("button");
        action();
    };

    /// <summary>Another dialog comes over this one or goes; the next one may come before the last has gone.</summary>
    private void cover(float alpha, float time)
    {
        covering?.Kill();
        covering = Play(Node.FadeTo(alpha, time));
    }

    /// <summary>Another dialog lies over this one, and hides from now on what this one has hidden.</summary>
    private bool HandOverBelow()
    {
        var above = Node.Parent?.Children.Select(view => view.Get<ViewAction>()).FirstOrDefault(view => view is { isClosing: false } && view.below == this);
        if (above is not null)
            above.below = below;
        return above is not null;
    }

    private static bool IsDialog(Node view) =>
        view.Get<ViewAction>() is { isClosing: false } && view.Get<UIDepth>() is { isDialog: true } && view.Get<Image>() is { Colour.Alpha: > 0 };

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
