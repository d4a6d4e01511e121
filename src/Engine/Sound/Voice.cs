namespace LanternTiles.Engine;

/// <summary>One sound that plays, or waits for its delay. It runs on real time, also without a sound card.</summary>
public sealed class Voice
{
    private const float LongestWait = 1; // for a sound card that takes nothing any more

    private readonly float start;
    private float delay;
    private float position;
    private bool isBegun;
    private AudioStream? stream;

    internal Voice(SoundClip clip, float volume, float pitch, float delay, float from)
    {
        Clip = clip;
        Volume = volume;
        Pitch = pitch;
        this.delay = delay;
        position = start = from > 0 && from < clip.Length ? from : 0;
    }

    public SoundClip Clip { get; }
    public float Volume { get; set; }

    /// <summary>1 as recorded, 2 twice as fast and an octave higher.</summary>
    public float Pitch { get; set; }
    public bool IsPaused { get; set; }

    /// <summary>Neither at its end nor stopped. A paused one plays too.</summary>
    public bool IsPlaying { get; private set; } = true;

    public Tween<float> FadeTo(float volume, float seconds) => new(() => Volume, value => Volume = value, volume, seconds, float.Lerp);

    public void Stop()
    {
        IsPlaying = false;
        Disconnect();
    }

    internal void Disconnect()
    {
        stream?.Close();
        stream = null;
    }

    internal void Step(float seconds)
    {
        if (!IsPlaying)
            return;
        if (!IsPaused)
        {
            if (isBegun)
                position += seconds * Pitch;
            delay -= seconds;
        }
        if (IsOver)
            Stop();
        else if (delay <= 0)
            Sound();
    }

    /// <summary>The sound card is a little behind the frames: what it has not taken yet is still to be heard.</summary>
    private bool IsOver => position >= Clip.Length && (stream is null || stream.IsDrained || position >= Clip.Length + LongestWait * Pitch);

    private void Sound()
    {
        if (!isBegun && (!Speaker.IsOpen || Clip.IsDecoded))
            Begin();
        if (stream is null)
            return;
        stream.Volume = Volume;
        stream.Pitch = Pitch;
        stream.IsPaused = IsPaused;
    }

    private void Begin()
    {
        isBegun = true;
        stream = Speaker.Connect(Clip);
        try
        {
            stream?.Put(Clip.SamplesFrom(start));
            stream?.Finish();
        }
        catch (Exception error)
        {
            Log.Exception(error, Clip.Name);
        }
    }
}
