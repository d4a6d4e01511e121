namespace LanternTiles.Engine;

/// <summary>One piece of music, again and again without a seam.</summary>
public static class Music
{
    private static AudioStream? stream;
    private static MusicReader? reader;
    private static Task decoding = Task.CompletedTask;

    /// <summary>What plays, also while it is paused.</summary>
    public static SoundClip? Clip { get; private set; }
    public static float Volume { get; set; } = 1;
    public static bool IsPaused { get; set; }

    /// <summary>Begins the piece at its start, in place of the one that plays.</summary>
    public static void Play(SoundClip clip)
    {
        Stop();
        Clip = clip;
        IsPaused = false;
        stream = Speaker.Connect(clip);
        reader = stream is null ? null : new MusicReader(clip);
    }

    public static void Stop()
    {
        Clip = null;
        Task.WaitAny(decoding); // at most some milliseconds
        decoding = Task.CompletedTask;
        stream?.Close();
        reader?.Dispose();
        stream = null;
        reader = null;
    }

    public static Tween<float> FadeTo(float volume, float seconds) =>
        new(static () => Volume, static value => Volume = value, volume, seconds, float.Lerp);

    /// <summary>Keeps the card supplied for long enough to bridge the loading of a scene.</summary>
    internal static void Step()
    {
        if (stream is null)
            return;
        if (decoding.Exception is { } error)
        {
            Log.Exception(error, Clip?.Name);
            Stop();
            return;
        }
        stream.Volume = Volume;
        stream.IsPaused = IsPaused;
        if (decoding.IsCompleted && stream.SecondsLeft < 2)
            decoding = Task.Run(Decode);
    }

    private static void Decode() => stream!.Put(reader!.Read(0.5f));
}
