namespace LanternTiles;

/// <summary>The title screen.</summary>
public class StartScene : Behaviour
{
    private static readonly string[] depABNames = ["common", "loading", "start"];

    private readonly Dictionary<string, Bundle> abs = [];
    private readonly Image imgBG = null!;
    private readonly Puppet animNode = null!;
    private readonly Node friends = null!;
    private readonly Button btnPlay = null!;

    protected override void Created() => loadAB();

    // TODO: force update, consent, social login, exit question
    protected override void Started()
    {
        initUI();
        if (Assets.Load<SoundClip>("Audio/bgm4") is { } music)
            Music.Play(music);
        btnPlay.Clicked += handlePlayBtnClicked;
    }

    protected override void Destroyed() => unloadAB();

    private void loadAB()
    {
        foreach (var name in depABNames)
        {
            if (Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", name)) is { } bundle)
                abs[name] = bundle;
        }
    }

    private void unloadAB()
    {
        foreach (var bundle in abs.Values)
            Assets.Close(bundle, withAssets: true);
        abs.Clear();
    }

    private T? loadAsset<T>(string path, string bundleName) where T : class => abs.GetValueOrDefault(bundleName)?.Load<T>(path);

    private void initUI()
    {
        if (loadAsset<Picture>("Assets/Update/Game/Loading/Textures/bj.jpg", "loading") is { } background)
        {
            imgBG.Picture = background;
            imgBG.UseNativeSize();
        }
        if (loadAsset<PuppetData>("Assets/Update/Game/Loading/Spine/BG/start_SkeletonData.asset", "loading") is { } title)
        {
            animNode.Data = title;
            animNode.Play("in");
            animNode.Queue("repeat", loops: true);
        }
        loadAsset<Template>("Assets/Update/Game/Start/Prefab/titleFriends.prefab", "start")?.Make(friends);
    }

    private void handlePlayBtnClicked()
    {
        if (Assets.Load<SoundClip>("Audio/button") is { } sound)
            Sounds.Play(sound);
        // TODO: opens the scene "Loading"
    }
}
