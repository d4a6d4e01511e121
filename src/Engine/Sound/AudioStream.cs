using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>One way to the sound card, with a volume and a pitch of its own. The card mixes them all.</summary>
internal sealed unsafe class AudioStream(SDL_AudioStream* stream, SDL_AudioDeviceID device, int samplesPerSecond)
{
    private bool isPaused;

    public float Volume
    {
        set => SDL_SetAudioStreamGain(stream, value);
    }

    public float Pitch
    {
        set => SDL_SetAudioStreamFrequencyRatio(stream, Math.Clamp(value, 0.01f, 100));
    }

    public bool IsPaused
    {
        set
        {
            if (isPaused == value)
                return;
            isPaused = value;
            if (value)
                SDL_UnbindAudioStream(stream);
            else
                SDL_BindAudioStream(device, stream);
        }
    }

    /// <summary>How long it plays on without new samples.</summary>
    public float SecondsLeft => SDL_GetAudioStreamQueued(stream) / sizeof(short) / (float)samplesPerSecond;

    /// <summary>The card has taken everything.</summary>
    public bool IsDrained => SDL_GetAudioStreamAvailable(stream) <= 0;

    /// <summary>Safe on any thread.</summary>
    public void Put(ReadOnlySpan<short> samples)
    {
        fixed (short* first = samples)
            SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(short));
    }

    /// <summary>Nothing follows: the last samples are played too.</summary>
    public void Finish() => SDL_FlushAudioStream(stream);

    public void Close() => SDL_DestroyAudioStream(stream);
}
