namespace LanternTiles.Engine;

/// <summary>Plays sound effects; any number at once.</summary>
public static class Sounds
{
    private static readonly List<Voice> voices = [];
    private static readonly HashSet<SoundClip> heard = []; // their samples are kept, ten times as large as their files

    /// <summary>What plays now, paused and delayed ones too.</summary>
    public static IReadOnlyList<Voice> Playing => voices;

    /// <param name="clip">The sound.</param>
    /// <param name="volume">1 as recorded.</param>
    /// <param name="pitch">1 as recorded.</param>
    /// <param name="delay">Seconds until it begins.</param>
    /// <param name="from">Seconds into the sound; a place outside it counts as its start.</param>
    public static Voice Play(SoundClip clip, float volume = 1, float pitch = 1, float delay = 0, float from = 0)
    {
        var voice = new Voice(clip, volume, pitch, delay, from);
        voices.Add(voice);
        heard.Add(clip);
        return voice;
    }

    /// <summary>The next scene may sound quite different: only what still plays is kept.</summary>
    internal static void ForgetUnheard()
    {
        foreach (var clip in heard.Where(static clip => !voices.Exists(voice => voice.Clip == clip)).ToArray())
        {
            clip.Forget();
            heard.Remove(clip);
        }
    }

    internal static void Step(float seconds)
    {
        foreach (var voice in voices)
            voice.Step(seconds);
        voices.RemoveAll(static voice => !voice.IsPlaying);
        Music.Step(seconds);
    }

    /// <summary>The sound card has gone: what plays runs on in silence.</summary>
    internal static void Disconnect()
    {
        foreach (var voice in voices)
            voice.Disconnect();
        Music.Disconnect();
    }

    internal static void Reset()
    {
        foreach (var voice in voices)
            voice.Stop();
        voices.Clear();
        ForgetUnheard();
        Music.StopAtOnce();
    }
}
