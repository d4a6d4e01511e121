namespace LanternTiles;

/// <summary>The game's music and sound effects, and the player's switches for them.</summary>
public class AudioManager : Behaviour
{
    public const string DEFAULT_AB_NAME = "game";
    public const float DEFAULT_MUSIC_VOLUME = 1;
    public const float DEFAULT_EFFECT_VOLUME = 0.85f;

    private static AudioManager? instance;

    public static AudioManager getInstance() => instance!;

    public bool MusicOn { get; set; } = true;
    public bool EffectOn { get; set; } = true;
    public bool VibrateOn { get; set; } = true;

    protected override void Created() => instance = this;

    /// <param name="path">A packaged piece, or the path of one in a bundle.</param>
    /// <param name="force">Begins anew what plays already.</param>
    /// <param name="abName">Its bundle; none for packaged music.</param>
    public void PlayMusic(string path, bool force = false, string? abName = null) { } // TODO

    public void StopMusic() { } // TODO

    public void FadeMusic(float v, float dur, Ease? ease = null) { } // TODO

    /// <param name="path">A packaged sound, or the path of one in a bundle.</param>
    /// <param name="delay">Seconds until it begins.</param>
    /// <param name="startAt">Seconds into the sound.</param>
    /// <param name="abName">Its bundle; none for packaged sounds.</param>
    public void PlayEffect(string path, float delay = 0, float startAt = 0, string? abName = null) { } // TODO

    public void PlayEffect(string path, string? abName, float delay = 0, float startAt = 0) => PlayEffect(path, delay, startAt, abName);

    public void StopAllEffects() { } // TODO
    public void PauseAll() { } // TODO
    public void UnPauseAll() { } // TODO
}
