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
        ViewAction.press(btnConnect, () => Get<ViewAction>()!.close(okActicon));
        Get<ViewAction>()!.closeBy(btnClose);
    }
}
