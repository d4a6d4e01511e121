using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>The sound card. Without one all runs on in silence.</summary>
internal static class Speaker
{
    private static SDL_AudioDeviceID device;

    public static bool IsOpen => device != 0;

    /// <summary>Opens the sound card, also one that comes later: music that has run in silence is heard from then on.</summary>
    public static unsafe void Open()
    {
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0 || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (IsOpen)
            Music.Connect();
        else
            Log.Info($"No sound: {SDL_GetError()}");
    }

    /// <summary>A way of its own to the sound card; null when there is none.</summary>
    public static unsafe AudioStream? Connect(SoundClip clip)
    {
        if (!IsOpen)
            return null;
        var form = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = clip.Channels, freq = clip.Rate };
        var stream = SDL_CreateAudioStream(&form, null);
        if (stream is not null && SDL_BindAudioStream(device, stream))
            return new AudioStream(stream, device, clip.Channels * clip.Rate);
        Log.Warning($"{clip.Name} can't be heard: {SDL_GetError()}");
        SDL_DestroyAudioStream(stream);
        return null;
    }

    /// <summary>Holds everything while the window is away.</summary>
    public static bool IsPaused
    {
        set => _ = value ? SDL_PauseAudioDevice(device) : SDL_ResumeAudioDevice(device);
    }

    public static void Close()
    {
        if (IsOpen)
            SDL_CloseAudioDevice(device);
        device = 0;
    }
}
