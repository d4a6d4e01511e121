namespace LanternTiles;

/// <summary>
/// The game's music and sound effects, and the player's switches for them. Packaged sounds are called by name ("button"),
/// those of a bundle by path and bundle.
/// </summary>
public class AudioManager : Behaviour
{
    public const float DEFAULT_EFFECT_VOLUME = 0.85f;

    /// <summary>What happens to several things within so many seconds sounds once: a sound that lies over itself is loud and distorted.</summary>
    private const float Together = 0.05f;

    private const float EffectFade = 0.15f;

    private static AudioManager? instance;

    private bool musicOn, effectOn, vibrateOn;

    /// <summary>What was asked for last, also while music is off.</summary>
    private (string Path, string? Bundle)? curMusic;
    private Tween? musicFade;
    private bool isMusicLoading;

    /// <summary>How loud the piece that is being loaded begins. Until then the one before plays as it did.</summary>
    private float? nextVolume;

    /// <summary>Which take of a sound was heard last.</summary>
    private readonly Dictionary<string, int> lastTakes = [];

    /// <summary>When each kind of sound began last, or will begin.</summary>
    private readonly Dictionary<string, double> lastBegins = [];

    public static AudioManager getInstance() => instance!;

    public bool MusicOn
    {
        get => musicOn;
        set
        {
            if (!Switch(ref musicOn, value, nameof(musicOn)))
                return;
            if (!musicOn)
                silenceMusic();
            else if (curMusic is var (path, bundle))
                LoadMusic(path, bundle, goesOn: true);
        }
    }

    public bool EffectOn
    {
        get => effectOn;
        set
        {
            if (Switch(ref effectOn, value, nameof(effectOn)) && !effectOn)
                StopAllEffects();
        }
    }

    public bool VibrateOn
    {
        get => vibrateOn;
        set => Switch(ref vibrateOn, value, nameof(vibrateOn));
    }

    public float MusicVolume
    {
        get => nextVolume ?? Music.Volume;
        set
        {
            if (isMusicLoading)
                nextVolume = value;
            else
                Music.Volume = value;
        }
    }

    /// <summary>Of the effects that begin from now on.</summary>
    public float EffctVolume { get; set; } = DEFAULT_EFFECT_VOLUME;

    /// <summary>The piece that plays, or would if music were on. Played again, it goes on where it was.</summary>
    public (string Path, string? Bundle)? CurrentMusic => curMusic;

    protected override void Created()
    {
        instance = this;
        Scenes.Survive(Node);
        musicOn = Store.GetInt(nameof(musicOn), 1) > 0;
        effectOn = Store.GetInt(nameof(effectOn), 1) > 0;
        vibrateOn = Store.GetInt(nameof(vibrateOn), 1) > 0;
    }

    /// <param name="path">The piece.</param>
    /// <param name="force">From its start, also when it plays already. Else it goes on where it was left.</param>
    /// <param name="abName">Its bundle; none for packaged music.</param>
    public void PlayMusic(string path, bool force = false, string? abName = null)
    {
        if (!force && path == curMusic?.Path)
            return;
        curMusic = (path, abName);
        if (musicOn)
            LoadMusic(path, abName, goesOn: !force);
    }

    public void StopMusic()
    {
        curMusic = null;
        Music.Stop();
        EndLoading();
    }

    public void FadeMusic(float v, float dur, Ease ease = Ease.Linear)
    {
        if (!musicOn)
            return;
        musicFade?.Kill();
        Util.LogF("volume: {0}, dur:{1}", Music.Volume, dur);
        if (dur <= 0)
            MusicVolume = v;
        else
            musicFade = Play(Music.FadeTo(v, dur).With(ease));
    }

    /// <summary>Ends the music at once, and a fade with it: when music comes again it is as loud as ever.</summary>
    private void silenceMusic()
    {
        Music.Stop();
        EndLoading();
        musicFade?.Kill();
        Music.Volume = 1;
    }

    /// <param name="path">The sound.</param>
    /// <param name="delay">Seconds until it begins.</param>
    /// <param name="startAt">Seconds into the sound.</param>
    /// <param name="abName">Its bundle; none for packaged sounds.</param>
    public void PlayEffect(string path, float delay = 0, float startAt = 0, string? abName = null)
    {
        if (!effectOn || BeginsTogether(path, Time.UnscaledNow + delay))
            return;
        if (loadClip(string.IsNullOrEmpty(abName) ? chooseTake(path) : path, abName) is { } clip)
            Sounds.Play(clip, EffctVolume, delay: delay, from: startAt);
        else
            Util.LogF(LogLevel.Error, "can`t find effect: {0}", path);
    }

    public void PlayEffect(string path, string? abName, float delay = 0, float startAt = 0) => PlayEffect(path, delay, startAt, abName);

    /// <summary>"elf1" and "elf2" are of one kind.</summary>
    private bool BeginsTogether(string path, double begin)
    {
        var kind = Path.ChangeExtension(path, null).TrimEnd([.. "0123456789"]);
        if (lastBegins.TryGetValue(kind, out var last) && Math.Abs(begin - last) < Together)
            return true;
        lastBegins[kind] = begin;
        return false;
    }

    /// <summary>For what ends before its sound does: the sound dies away, and one that hasn't begun yet isn't heard at all.</summary>
    public void FadeEffect(string name)
    {
        foreach (var voice in Sounds.Playing.Where(voice => Path.GetFileNameWithoutExtension(voice.Clip.Name) == name))
            Play(voice.FadeTo(0, EffectFade)).OnCompleted(voice.Stop);
    }

    public void StopAllEffects()
    {
        foreach (var voice in Sounds.Playing)
            voice.Stop();
    }

    public void PauseAll() => SetPaused(true);
    public void UnPauseAll() => SetPaused(false);

    /// <summary>"peng" has more takes in "peng_2", "peng_3" and so on: one by chance, never the same twice in a row.</summary>
    private string chooseTake(string name)
    {
        var count = 1;
        while (Assets.Resources!.Has<SoundClip>($"Audio/{name}_{count + 1}"))
            count++;
        if (count == 1)
            return name;
        var take = lastTakes[name] = (lastTakes.GetValueOrDefault(name) + Util.Random(1, count)) % count;
        return take == 0 ? name : $"{name}_{take + 1}";
    }

    private static void SetPaused(bool isPaused)
    {
        foreach (var voice in Sounds.Playing)
            voice.IsPaused = isPaused;
        Music.IsPaused = isPaused;
    }

    private void LoadMusic(string path, string? abName, bool goesOn)
    {
        isMusicLoading = true;
        Worker.Run(() => loadClip(path, abName), clip => StartMusic(path, clip, goesOn), this);
    }

    /// <summary>Called when a piece is loaded. Meanwhile the player may have gone where another one plays.</summary>
    private void StartMusic(string path, SoundClip? clip, bool goesOn)
    {
        if (!musicOn || curMusic?.Path != path)
            return;
        if (clip is not null)
            Music.Play(clip, goesOn);
        else
            Util.LogF(LogLevel.Error, "can`t find music：{0}", path);
        EndLoading();
    }

    private void EndLoading()
    {
        Music.Volume = nextVolume ?? Music.Volume;
        nextVolume = null;
        isMusicLoading = false;
    }

    /// <summary>Safe on a worker.</summary>
    private static SoundClip? loadClip(string path, string? abName) => string.IsNullOrEmpty(abName)
        ? Assets.Resources?.Load<SoundClip>("Audio/" + path)
        : Game.getAssetBundleByName(abName)?.Load<SoundClip>(path);

    /// <summary>Turns a switch and stores it. False when it stood so already.</summary>
    private static bool Switch(ref bool isOn, bool value, string key)
    {
        if (isOn == value)
            return false;
        isOn = value;
        Store.Set(key, value ? 1 : 0);
        return true;
    }
}
