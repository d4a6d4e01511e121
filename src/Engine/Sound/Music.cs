namespace LanternTiles.Engine;

/// <summary>One piece of music, again and again without a seam. The one before fades away meanwhile.</summary>
public static class Music
{
    /// <summary>Music is recorded as loud as the effects, which have to stand out from it.</summary>
    private const float Loudness = 0.5f;

    private const float FadeSeconds = 0.8f;

    private static readonly List<(AudioStream Stream, float Volume)> fading = [];
    private static AudioStream? stream;
    private static MusicReader? reader;
    private static Task decoding = Task.CompletedTask;

    /// <summary>How far each piece was when it stopped, by its name.</summary>
    private static readonly Dictionary<string, float> places = [];

    /// <summary>What plays, also while it is paused.</summary>
    public static SoundClip? Clip { get; private set; }

    /// <summary>How far it is, in seconds.</summary>
    public static float Place { get; private set; }

    /// <summary>There is a sound card for it.</summary>
    internal static bool IsHeard => stream is not null;
    public static float Volume { get; set; } = 1;
    public static bool IsPaused { get; set; }

    /// <summary>Plays the piece in place of the one that plays.</summary>
    /// <param name="clip">The piece.</param>
    /// <param name="goesOn">From where it was stopped last, not from its start.</param>
    public static void Play(SoundClip clip, bool goesOn = false)
    {
        Stop();
        Clip = clip;
        Place = goesOn ? places.GetValueOrDefault(clip.Name) : 0;
        IsPaused = false;
        Connect();
    }

    /// <summary>Brings what plays to the sound card.</summary>
    internal static void Connect()
    {
        if (Clip is null || stream is not null)
            return;
        stream = Speaker.Connect(Clip);
        reader = stream is null ? null : new MusicReader(Clip, Place);
    }

    public static void Stop()
    {
        if (Clip is not null)
            places[Clip.Name] = Place;
        Clip = null;
        reader?.Leave();
        Task.WaitAny(decoding); // at most some milliseconds
        decoding = Task.CompletedTask;
        if (stream is not null)
            fading.Add((stream, IsPaused ? 0 : Volume));
        reader?.Dispose();
        stream = null;
        reader = null;
    }

    public static Tween<float> FadeTo(float volume, float seconds) =>
        new(static () => Volume, static value => Volume = value, volume, seconds, float.Lerp);

    internal static void StopAtOnce()
    {
        Stop();
        FadeOut(FadeSeconds);
    }

    internal static void Disconnect()
    {
        var clip = Clip;
        StopAtOnce();
        Clip = clip;
    }

    internal static void Step(float seconds)
    {
        if (Clip is not null && !IsPaused)
            Place = (Place + seconds) % Clip.Length;
        FadeOut(seconds);
        Supply();
    }

    private static void FadeOut(float seconds)
    {
        for (var i = fading.Count - 1; i >= 0; i--)
        {
            var (stream, volume) = fading[i];
            volume -= seconds / FadeSeconds;
            stream.Volume = Math.Max(volume, 0) * Loudness;
            fading[i] = (stream, volume);
            if (volume > 0)
                continue;
            stream.Close();
            fading.RemoveAt(i);
        }
    }

    /// <summary>Keeps the card supplied for long enough to bridge the loading of a scene.</summary>
    private static void Supply()
    {
        if (stream is null)
            return;
        if (decoding.Exception is { } error)
        {
            Log.Exception(error, Clip?.Name);
            Stop();
            return;
        }
        stream.Volume = Volume * Loudness;
        stream.IsPaused = IsPaused;
        if (decoding.IsCompleted && stream.SecondsLeft < 2)
            decoding = Task.Run(Decode);
    }

    private static void Decode() => stream!.Put(reader!.Read(0.5f));
}
