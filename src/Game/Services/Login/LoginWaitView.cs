namespace LanternTiles;

/// <summary>Stands on the screen while the player logs in in his browser. He can give up here.</summary>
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

    protected override void Started() => Get<ViewAction>()!.closeBy(() => cancelled?.Invoke(), btnCancel);
}
