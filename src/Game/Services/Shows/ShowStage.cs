namespace LanternTiles;

/// <summary>
/// A show on the screen, with the seconds that are left and the button that closes it. The game stands still and silent behind it, and
/// goes on as it was.
/// </summary>
public class ShowStage : Behaviour, IUpdate
{
    public const float Length = 15;

    private const float FadeTime = 0.3f;

    private readonly Node scene = null!;
    private readonly Text left = null!;
    private readonly Button close = null!;

    private Action<bool> ended = null!;
    private (string Path, string? Bundle)? music;
    private float volume;
    private bool wasPaused, isClosing;
    private double begin;

    private static Game game => Game.getInstance();
    private static AudioManager audio => AudioManager.getInstance();

    private float Seen => (float)(Time.UnscaledNow - begin);

    /// <param name="show">What is played.</param>
    /// <param name="ended">Told whether it was seen to its end.</param>
    public static void Open(Template show, Action<bool> ended)
    {
        var stage = Assets.Load<Template>("show/stage")!.Make<ShowStage>(Scenes.Survivors);
        stage.ended = ended;
        show.Make(stage.scene);
    }

    protected override void Created()
    {
        Game.loadAssetBundle(Show.MusicBundle);
        (music, volume, wasPaused) = (audio.CurrentMusic, audio.MusicVolume, Time.Scale == 0);
        game.pause();
        audio.StopMusic();
        begin = Time.UnscaledNow;
        close.Clicked += Close;
        BackeyManager.getInstance()?.registBackeyHandlerEvent(this, () =>
        {
            Close();
            return true;
        }, int.MaxValue);
        Loop.MayClose += MayClose;
    }

    public void Update()
    {
        left.Value = $"{Math.Max(0, MathF.Ceiling(Length - Seen))}";
        if (Seen >= Length)
            Close();
    }

    protected override void Destroyed()
    {
        Loop.MayClose -= MayClose;
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
        Game.unloadAssetBundle(Show.MusicBundle);
    }

    /// <summary>
    /// Asked when the player closes the window. A level then asks him first whether he wants to leave. The show would cover that
    /// question, so the show closes and the window stays.
    /// </summary>
    private bool MayClose()
    {
        Close();
        return !game.isInGameScene();
    }

    private void Close()
    {
        if (isClosing)
            return;
        isClosing = true;
        var isSeen = Seen >= Length;
        Play(new Sequence().Append(Node.FadeTo(0, FadeTime)).AppendCallback(() => Leave(isSeen)));
    }

    private void Leave(bool isSeen)
    {
        audio.StopAllEffects();
        audio.StopMusic();
        audio.MusicVolume = volume;
        if (music is var (path, bundle))
            audio.PlayMusic(path, abName: bundle);
        if (!wasPaused)
            game.resume();
        Node.Destroy();
        ended(isSeen);
    }
}
