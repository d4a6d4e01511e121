using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>Runs the game in a window, with sound, as fast as a person can see.</summary>
public static class DesktopHost
{
    private static readonly FrameLog? frameLog = Environment.GetCommandLineArgs().Contains("--frames") ? new() : null;
    private static readonly TimeSpan sleep = TimeSpan.FromSeconds(10); // no frame for so long: the machine slept

    /// <param name="title">Of the window, and of the folder where the program keeps what belongs to its user.</param>
    /// <param name="icon">The name of its picture.</param>
    /// <param name="surroundings">The name of a template for <see cref="Renderer.Surroundings"/>.</param>
    /// <param name="start">Asks for the first scene.</param>
    /// <param name="document">What the program works on, for the window's title.</param>
    /// <returns>The exit code of the program.</returns>
    public static int Run(string title, string icon, string surroundings, Action start, string? document = null)
    {
        UserFolder.Current = UserFolder.Of(title.Replace(" ", ""));
        using var run = FirstRun.Begin(UserFolder.Current, Window.CallToFront);
        if (run is null)
            return 0; // the player has the window of the first start before him
        NativeMemory.Prepare();
        SKGraphics.Init(); // lets Skia draw with the newest instructions of the processor
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"); // fields show unfinished letters themselves
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO) || Window.Open(document is null ? title : $"{document} - {title}") is not { } window)
        {
            Console.Error.WriteLine($"{title} needs a display: {SDL_GetError()}");
            return 1;
        }
        if (Assets.Load<Picture>(icon) is { } picture)
            window.SetIcon(picture);
        Renderer.Surroundings = Assets.Load<Template>(surroundings)?.Make();
        Speaker.Open();
        Store.Open(UserFolder.Current);
        Locale.Country = FindCountry();
        Browser.Asked += static address => SDL_OpenURL(address);
        Reminders.Called += window.CallBack;
        SharedClipboard.Copied += SystemClipboard.Keep;
        SharedClipboard.TextCopied += SystemClipboard.Keep;
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInOrder);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInOrder);
        Scenes.Loaded += static _ => LookAfterMemory();
        start();
        while (!Loop.IsQuitWanted)
        {
            PlayUntilMinimised(window);
            if (window.IsMinimised)
                WaitUntilRestored(window);
        }
        Loop.End();
        Store.Close();
        window.Close(); // first, as a sound server that hangs would keep it on the screen
        if (Speaker.Close())
            SDL_Quit();
        return 0;
    }

    /// <summary>The first one among the languages that the user has chosen for the system.</summary>
    private static unsafe string FindCountry()
    {
        using var locales = SDL_GetPreferredLocales();
        for (var i = 0; i < locales?.Count; i++)
            if (locales[i].country is not null)
                return Marshal.PtrToStringUTF8((nint)locales[i].country)!;
        return "";
    }

    private static void LookAfterMemory()
    {
        NativeMemory.GiveBack();
        if (NativeMemory.IsLow)
            Loop.WarnOfMemory();
    }

    private static void QuitInOrder(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Loop.Quit();
    }

    private static void PlayUntilMinimised(Window window)
    {
        Action input = window.HandOverInput; // made once, so that a frame without changes allocates nothing
        var pace = new FramePace();
        var last = Time.SinceStart;
        var lastDate = Time.UtcNow;
        while (!Loop.IsQuitWanted && !window.IsMinimised)
        {
            if (Time.UtcNow - lastDate > sleep)
            {
                Loop.Minimise();
                Loop.Restore();
            }
            lastDate = Time.UtcNow;
            var now = Time.SinceStart;
            var isDrawn = PlayFrame(window, input, now, Math.Min((float)(now - last), Time.LongestFrame));
            last = now;
            WaitUntil(pace.Next(now, window.DisplayRate, isDrawn), window);
        }
    }

    private static bool PlayFrame(Window window, Action input, double now, float seconds)
    {
        Loop.BeginFrame(seconds, input);
        var worked = Time.SinceStart;
        var isDrawn = Redraw.IsWanted;
        if (isDrawn)
            window.Draw();
        Loop.EndFrame();
        frameLog?.Add(now, worked, isDrawn);
        return isDrawn;
    }

    private static void WaitUntilRestored(Window window)
    {
        Loop.Minimise();
        Speaker.IsPaused = true;
        while (window.IsMinimised && !Loop.IsQuitWanted)
        {
            window.WaitWhileMinimised();
            Reminders.CallDue();
        }
        Speaker.IsPaused = false;
        Loop.Restore();
    }

    private static void WaitUntil(double time, Window window)
    {
        if (time - Time.SinceStart is not (> 0 and var rest))
            return;
        if (CalmView.IsCalm)
            window.WaitForEvent((int)(rest * 1000)); // an input ends the wait, so that nobody feels the slower frames
        else
            SDL_DelayNS((ulong)(rest * 1e9));
    }
}
