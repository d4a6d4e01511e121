namespace LanternTiles;

/// <summary>Tells that the game waits for something.</summary>
public class LoadingIndicate : Behaviour
{
    public Text text = null!;

    public void setText(string s) => text.Value = s;

    protected override void Destroyed() => EventManager.GetInstance().DispachEvent(EventConfig.UI.LOADING_INDICATE_DESTROY);
}
