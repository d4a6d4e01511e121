namespace LanternTiles;

/// <summary>The title screen.</summary>
public class StartScene : Behaviour
{
    private static readonly string[] depABNames = ["common", "loading", "start"];

    private readonly Image imgBG = null!;
    private readonly Puppet animNode = null!;
    private readonly Node friends = null!;
    private readonly Button btnPlay = null!;

    protected override void Created()
    {
        StartModule.Instance.setRoot(this);
        foreach (var name in depABNames)
            Game.loadAssetBundle(name);
    }

    // TODO: force update, consent, social login, exit question
    protected override void Started()
    {
        initUI();
        AudioManager.getInstance().PlayMusic("bgm4");
        btnPlay.Clicked += handlePlayBtnClicked;
    }

    protected override void Destroyed()
    {
        StartModule.Instance.setRoot(null);
        foreach (var name in depABNames)
            Game.unloadAssetBundle(name);
    }

    private void initUI()
    {
        if (Game.loadAssetS<Picture>("Assets/Update/Game/Loading/Textures/bj.jpg", "loading") is { } background)
        {
            imgBG.Picture = background;
            imgBG.UseNativeSize();
        }
        if (Game.loadAssetS<PuppetData>("Assets/Update/Game/Loading/Spine/BG/start_SkeletonData.asset", "loading") is { } title)
        {
            animNode.Data = title;
            animNode.Play("in");
            animNode.Queue("repeat", loops: true);
        }
        Game.loadAssetS<Template>("Assets/Update/Game/Start/Prefab/titleFriends.prefab", "start")?.Make(friends);
    }

    private void handlePlayBtnClicked()
    {
        AudioManager.getInstance().PlayEffect("button");
        btnPlay.IsInteractable = false;
        if (StartModule.Instance.IsLoaded)
        {
            StartModule.EnterMapScene();
            return;
        }
        GameStart.openContent(); // TODO: opens the scene "Loading"
        Game.loadScene("init");
    }
}
