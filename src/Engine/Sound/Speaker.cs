using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>
/// The sound card. Without one all runs on in silence. On many systems a sound server stands before it, which can hang, or
/// end and come back: a worker speaks with it, and only the start and the end wait for the answer, for a moment.
/// </summary>
internal static class Speaker
{
    private const string LinuxDrivers = "pulseaudio,pipewire,alsa"; // only the first one tells when the sound server ends
    private const string FramesAtOnce = "2048"; // some 40 ms of sound: with less it has gaps on a busy computer
    private const float SecondsBetweenTries = 5;
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    private static SDL_AudioDeviceID device;
    private static Task talk = Task.CompletedTask;
    private static readonly List<SDL_AudioDeviceID> lost = []; // cards that were unplugged in the last seconds
    private static string? toldReason; // of the silence

    public static bool IsOpen => device != 0;

    /// <summary>Opens the sound card, also one that comes later: music that has run in silence is heard from then on.</summary>
    public static void Open()
    {
        if (!IsOpen)
            Talk(Find).Wait(patience);
    }

    /// <summary>
    /// To be called when a sound card was unplugged. SDL goes on with another one by itself, and then forgets the lost one. While
    /// it still knows that one it is stuck, as after the end of the sound server: it finds a card only if its sound starts anew.
    /// </summary>
    public static void Unplug(SDL_AudioDeviceID card)
    {
        lost.Add(card);
        var count = lost.Count;
        MainThread.Post(() =>
        {
            if (count != lost.Count)
                return; // others followed: a card that goes just as sound starts anew can crash the game
            if (IsOpen && lost.Exists(static card => SDL_GetAudioDeviceName(card) is not null))
                StartAnew();
            lost.Clear();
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
        return talk.Wait(patience) && Talk(End).Wait(patience);
    }

    private static unsafe void Find()
    {
        if (OperatingSystem.IsLinux() && SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null)
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, LinuxDrivers);
        if (SDL_GetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES) is null)
            SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, FramesAtOnce);
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            if (SDL_GetCurrentAudioDriver() == "alsa")
                snd_lib_error_set_handler(&Ignore);
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        }
        if (IsOpen)
        {
            MainThread.Post(Music.Connect);
            return;
        }
        if (SDL_GetError() is var reason && reason != toldReason)
            Log.Info($"No sound: {toldReason = reason}");
        MainThread.Post(static () =>
        {
            End(); // SDL looks for a sound server only when its sound starts. It can crash when that ends while events are read: not on a worker.
            Talk(Find);
        }, SecondsBetweenTries);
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

    /// <summary>Drops the call while the last one is unanswered, and returns that one.</summary>
    private static Task Talk(Action about) => talk.IsCompleted ? talk = Task.Run(about) : talk;

    /// <summary>ALSA writes eight lines to the console whenever a card can't be opened.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(nint file, int line, nint function, int error, nint format)
    {
    }

    [DllImport("libasound.so.2")]
    private static extern unsafe int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void> handler);
}
