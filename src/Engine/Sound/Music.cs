namespace LanternTiles.Engine;

/// <summary>One piece of music, again and again without a seam.</summary>
public static class Music
{
    /// <summary>What plays, also while it is paused.</summary>
    public static SoundClip? Clip { get; private set; }
    public static float Volume { get; set; } = 1;
    public static bool IsPaused { get; set; }

    /// <summary>Begins the piece at its start, in place of the one that plays.</summary>
    public static void Play(SoundClip clip)
    {
        Clip = clip;
        IsPaused = false;
    }

    public static void Stop() => Clip = null;

    public static Tween<float> FadeTo(float volume, float seconds) =>
        new(static () => Volume, static value => Volume = value, volume, seconds, float.Lerp);

    internal static void Step()
    {
        // TODO: hand the next samples to the sound card
    }
}
