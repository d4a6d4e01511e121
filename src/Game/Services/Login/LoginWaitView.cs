namespace LanternTiles;

/// <summary>The player logs in beside the game, or thinks better of it.</summary>
public class LoginWaitView : Behaviour
{
    public Button btnCancel = null!;

    public Action? cancelled;

    public void close() => Get<ViewAction>()!.close();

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
