namespace LanternTiles;

/// <summary>What outlives the title screen: how far the game is, and the way to the map.</summary>
public class StartModule : Behaviour
{
    /// <summary>Leaves covered the change to the title screen.</summary>
    public bool isSceneAnim;

    public static StartModule Instance { get; private set; } = null!;

    /// <summary>The title screen has been shown.</summary>
    public bool IsLoadedStart { get; private set; }

    /// <summary>The game is loaded: from the title screen the way leads straight to the map.</summary>
    public bool IsLoaded { get; private set; }

    protected override void Created() => Instance = this;

    public void SetLoadStartFinish() => IsLoadedStart = true;

    public void SetLoadFinish() => IsLoaded = true;

    /// <summary>Back to the title screen.</summary>
    public void show(bool isAnim, Action? cb)
    {
        isSceneAnim = isAnim;
        Game.loadScene("Start", isAnim, false, cb, null);
    }

    /// <summary>The forest with the name of the game, behind the first scenes. It goes on from one to the next.</summary>
    public void showBackground(Image imgBG, Puppet animNode)
    {
        const string folder = "Assets/Update/Game/Loading/";
        if (Game.loadAssetS<Picture>(folder + "Textures/bj.jpg", "loading") is { } picture)
        {
            imgBG.Picture = picture;
            imgBG.UseNativeSize();
        }
        if (Game.loadAssetS<PuppetData>(folder + "Spine/BG/start_SkeletonData.asset", "loading") is { } data)
            animNode.Data = data;
    }

    /// <summary>Lets the scripts open the map.</summary>
    public static void EnterMapScene() => EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.STARTSCENE_TO_MAPSCENE);
}
