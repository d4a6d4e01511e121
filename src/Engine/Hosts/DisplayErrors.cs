using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>
/// What the X server answers when it is asked about something that has just gone, such as the frame that a window manager
/// has put around the window and takes away when it restarts. The library of X would end the program.
/// </summary>
internal static unsafe class DisplayErrors
{
    /// <summary>From now on they are only logged. To be called when there is a window: an error before that still ends the program.</summary>
    public static void Outlive()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            XSetErrorHandler(&Tell);
    }

    /// <summary>Called in the middle of the library's work: whoever listens to the log hears of it in the next frame.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Tell(nint display, Error* error)
    {
        var (code, request) = (error->Code, error->Request);
        MainThread.Post(() => Log.Warning($"The display answers request {request} with error {code}"));
        return 0;
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Error
    {
        private readonly int type;
        private readonly nint display;
        private readonly nuint resource;
        private readonly nuint serial;
        public readonly byte Code;
        public readonly byte Request;
        private readonly byte minorRequest;
    }

    [DllImport("libX11.so.6")]
    private static extern nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, Error*, int> handler);
}
