using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>
/// The sound card. Without one all runs on in silence. On many systems a sound server stands before it, which can hang, or
/// end and come back: a worker speaks with it, and the game waits for the answer only for a moment.
/// </summary>
internal static class Speaker
{
    private const string LinuxDrivers = "pulseaudio,pipewire,alsa"; // only the first one tells when the sound server ends
    private const float SecondsBetweenTries = 5;
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    private static SDL_AudioDeviceID device;
    private static Task talk = Task.CompletedTask;
    private static int unplugged; // how many cards, since the start
    private static string? toldReason; // of the silence

    public static bool IsOpen => device != 0;

    /// <summary>Opens the sound card, also one that comes later: music that has run in silence is heard from then on.</summary>
    public static void Open()
    {
        if (!IsOpen)
            Talk(Find);
    }

    /// <summary>
    /// To be called when a sound card was unplugged. SDL tells the same when the sound server has ended, and then finds the
    /// next one only if its sound starts anew: that is done in any case, once no other card follows.
    /// </summary>
    public static void Unplug()
    {
        var number = ++unplugged;
        MainThread.Post(() =>
        {
            if (IsOpen && number == unplugged)
                StartAnew();
        }, SecondsBetweenTries);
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

    /// <returns>False when the sound server hangs; SDL would wait for it as well.</returns>
    public static bool Close()
    {
        LetGo();
        return Talk(End);
    }

    private static unsafe void Find()
    {
        if (OperatingSystem.IsLinux() && SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null)
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, LinuxDrivers);
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0 || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        else
            MainThread.Post(Open, SecondsBetweenTries);
        if (IsOpen)
            MainThread.Post(Music.Connect);
        else if (SDL_GetError() is var reason && reason != toldReason)
            Log.Info($"No sound: {toldReason = reason}");
    }

    private static void StartAnew()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver()); // another way to the card would keep the server from it
        LetGo();
        Talk(static () =>
        {
            End();
            Find();
        });
    }

    private static void LetGo()
    {
        Sounds.Disconnect();
        device = 0;
    }

    private static void End() => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);

    /// <returns>False when the server lets wait for its answer, now or since before.</returns>
    private static bool Talk(Action about)
    {
        if (!talk.IsCompleted)
            return false;
        talk = Task.Run(about);
        return talk.Wait(patience);
    }
}
