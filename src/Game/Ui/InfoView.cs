namespace LanternTiles;

/// <summary>A question with two answers. Each of them closes the dialog.</summary>
public class InfoView : Behaviour
{
    public Text textContent = null!;
    public Button btnLeft = null!, btnRight = null!, btnClose = null!;

    private Action? leftCB, rightCB, closeCB, backCB;
    private bool isBackClose;

    /// <param name="closeCB">Called when the dialog is gone, whatever the answer was.</param>
    /// <param name="isBackClose">The back key closes it too.</param>
    public void updateView(Action? leftCB, Action? rightCB, Action? closeCB, Action? backCB, bool isBackClose)
    {
        (this.leftCB, this.rightCB, this.closeCB, this.backCB) = (leftCB, rightCB, closeCB, backCB);
        this.isBackClose = isBackClose;
    }

    protected override void Started()
    {
        ViewAction.press(btnLeft, () => answer(leftCB));
        ViewAction.press(btnRight, () => answer(rightCB));
        ViewAction.press(btnClose, close);
        Get<ViewAction>()!.onBack(() =>
        {
            backCB?.Invoke();
            if (isBackClose)
                btnClose.Click();
        });
    }

    public void close() => Get<ViewAction>()!.close(closeCB);

    private void answer(Action? cb)
    {
        cb?.Invoke();
        close();
    }
}
