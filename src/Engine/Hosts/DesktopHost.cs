using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>Runs the game in a window, with sound, as fast as a person can see.</summary>
public static class DesktopHost
{
    private const double FramesPerSecond = 60;
    private static readonly TimeSpan sleep = TimeSpan.FromSeconds(10); // no frame for so long: the machine slept

    /// <param name="title">Of the window.</param>
    /// <param name="start">Asks for the first scene.</param>
    /// <returns>The exit code of the program.</returns>
    public static int Run(string title, Action start)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO) || Window.Open(title) is not { } window)
        {
            Console.Error.WriteLine($"{title} needs a display: {SDL_GetError()}");
            return 1;
        }
        Speaker.Open();
        UserFolder.Current = UserFolder.Of(title.Replace(" ", ""));
        Store.Open(UserFolder.Current);
        start();
        while (!Loop.IsQuitWanted)
            PlayUntilMinimised(window);
        Loop.End();
        Store.Close();
        Speaker.Close();
        window.Close();
        SDL_Quit();
        return 0;
    }

    private static void PlayUntilMinimised(Window window)
    {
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
            Loop.BeginFrame(Math.Min((float)(now - last), Time.LongestFrame), window.HandOverInput);
            last = now;
            if (Redraw.IsWanted)
                window.Draw();
            Loop.EndFrame();
            WaitUntil(now + window.SecondsPerFrame(FramesPerSecond));
        }
        if (Loop.IsQuitWanted)
            return;
        Loop.Minimise();
        Speaker.IsPaused = true;
        while (window.IsMinimised && !Loop.IsQuitWanted)
            window.WaitForEvent();
        Speaker.IsPaused = false;
        Loop.Restore();
    }

    private static void WaitUntil(double time)
    {
        if (time - Time.SinceStart is > 0 and var rest)
            SDL_DelayNS((ulong)(rest * 1e9));
    }
}
