namespace LanternTiles;

/// <summary>A download has failed. It is tried again when the player wants it.</summary>
public class HotupdateErrorView : Behaviour
{
    private readonly Button btnOK = null!;

    protected override void Started() => btnOK.Clicked += () =>
    {
        AudioManager.getInstance().PlayEffect("button");
        Node.IsActive = false; // first, as what fails at once shows it again
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.HOTUPDATE_ERROR_CONTINUE_CLICKED);
    };
}
