namespace LanternTiles;

/// <summary>The player logs in beside the game, or thinks better of it.</summary>
public class LoginWaitView : Behaviour
{
    public Text txtWait = null!;
    public Button btnCancel = null!;

    public Action? cancelled;

    public void close() => Get<ViewAction>()!.close();

    /// <summary>The browser shows the provider's page, which can take some seconds.</summary>
    public void tellOpened()
    {
        if (this.Exists())
            txtWait.Value = LanguageMgr.getInstance().GetText("login_wait");
    }

    protected override void Started()
    {
        btnCancel.Clicked += cancel;
        Get<ViewAction>()!.onBack(cancel, BackeyPriority.SECOND_SUB_VIEW);
    }

    private void cancel()
    {
        AudioManager.getInstance().PlayEffect("button");
        cancelled?.Invoke();
    }
}
