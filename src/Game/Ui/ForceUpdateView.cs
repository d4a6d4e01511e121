namespace LanternTiles;

/// <summary>This version is too old to be played. The only way leads to the store.</summary>
public class ForceUpdateView : Behaviour
{
    private readonly Button btnUpdate = null!;

    protected override void Started()
    {
        btnUpdate.Clicked += Game.androidGotoReview;
        Get<ViewAction>()!.onBack(() => { }, int.MaxValue); // whatever is behind it
    }
}
