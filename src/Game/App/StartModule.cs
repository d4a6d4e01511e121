namespace LanternTiles;

/// <summary>The way between the title screen, the loading and the map.</summary>
public class StartModule : Behaviour
{
    private static StartModule? instance;

    /// <summary>The game has been loaded: from the title screen the way leads straight to the map.</summary>
    public bool IsLoadFinish { get; private set; }

    public static StartModule getInstance() => instance!;

    protected override void Created() => instance = this;

    public void SetLoadFinish() => IsLoadFinish = true;

    /// <summary>The scripts show the map.</summary>
    public void EnterMapScene() => EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.STARTSCENE_TO_MAPSCENE);
}
