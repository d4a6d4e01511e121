namespace LanternTiles;

/// <summary>Tells what signing in is good for, and leads there.</summary>
public class FacebookHelpDoalog : Behaviour
{
    public Button btnClose = null!, btnConnect = null!;

    private Action? okActicon;

    /// <param name="okActicon">What the button does.</param>
    public void init(Action okActicon) => this.okActicon = okActicon;

    protected override void Started()
    {
        btnConnect.Clicked += () => Get<ViewAction>()!.close(okActicon);
        btnClose.Clicked += handleClosed;
        Get<BackgroundClicked>()!.registBackgroundClicked(handleClosed);
        Get<ViewAction>()!.onBack(handleClosed);
    }

    private void handleClosed()
    {
        AudioManager.getInstance().PlayEffect("button");
        Get<ViewAction>()!.close();
    }
}
