using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>Brings the picture into the window.</summary>
internal abstract class WindowCanvas : IDisposable
{
    public abstract void Show(int width, int height);
    public abstract void Dispose();
}

/// <summary>Draws with the graphics card, through OpenGL.</summary>
internal sealed unsafe class GraphicsCanvas : WindowCanvas
{
    private const uint Rgba8 = 0x8058;
    private const uint RendererName = 0x1f01;
    private const int StencilBits = 8; // with them curved clips are cheap
    private const long MostKeptBytes = 8 << 20; // of texts and other small things; large pictures are kept apart

    private static readonly string[] emulators = ["llvmpipe", "softpipe", "swiftshader", "software", "GDI Generic", "Basic Render"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* state;
    private readonly GRContext context;
    private readonly FirstStrokes firstStrokes = new();
    private SKSurface? surface;
    private (int Width, int Height) size;

    private GraphicsCanvas(SDL_Window* window, SDL_GLContextState* state, GRContext context)
    {
        this.window = window;
        this.state = state;
        this.context = context;
        context.SetResourceCacheLimit(MostKeptBytes);
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>What its window needs, to be said before there is one.</summary>
    public static void Prepare() => SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);

    /// <summary>Null when there is no OpenGL that can do it, or only one that lets the processor draw after all.</summary>
    public static GraphicsCanvas? Open(SDL_Window* window)
    {
        var state = SDL_GL_CreateContext(window);
        if (state is null)
            return null;
        if (!IsEmulated && GRGlInterface.Create() is { } gl && GRContext.CreateGl(gl) is { } context)
            return new GraphicsCanvas(window, state, context);
        SDL_GL_DestroyContext(state);
        return null;
    }

    /// <summary>By what the drivers without a card call themselves. They take up to five times the work, and 50 MB more.</summary>
    private static bool IsEmulated
    {
        get
        {
            var ask = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
            var name = ask is null ? null : Marshal.PtrToStringUTF8(ask(RendererName));
            return name is not null && emulators.Any(emulator => name.Contains(emulator, StringComparison.OrdinalIgnoreCase));
        }
    }

    public override void Show(int width, int height)
    {
        if (surface is null || size != (width, height))
        {
            surface?.Dispose();
            int stencilBits; // the display may have given none
            SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, &stencilBits);
            using var target = new GRBackendRenderTarget(width, height, 0, stencilBits, new GRGlFramebufferInfo(0, Rgba8));
            surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
            size = (width, height);
        }
        firstStrokes.Draw(surface);
        Renderer.Draw(surface.Canvas, width, height);
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override void Dispose()
    {
        surface?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(state);
    }
}

/// <summary>Draws with the processor alone: the picture is written down first, then several threads paint a part of its rows each.</summary>
internal sealed unsafe class ProcessorCanvas : WindowCanvas
{
    private const int MostParts = 4; // more gain nothing

    private readonly SDL_Window* window;
    private readonly SKPictureRecorder recorder = new();
    private readonly SKSurface[] parts = new SKSurface[Math.Min(Environment.ProcessorCount, MostParts)];
    private readonly Action<int> paint;
    private SKPicture? picture;
    private SDL_Surface* converted; // in place of the window's own where a display writes colours with 16 or 30 bits
    private (nint, int, int) drawnOn;

    public ProcessorCanvas(SDL_Window* window)
    {
        this.window = window;
        paint = part => parts[part].Canvas.DrawPicture(picture);
    }

    public override void Show(int width, int height)
    {
        var target = SDL_GetWindowSurface(window); // another one after each change of size
        if (target is null)
            return;
        var page = target->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 ? target : BesideOf(target);
        if (drawnOn != (page->pixels, page->w, page->h))
            Divide(page);
        Renderer.Draw(recorder.BeginRecording(SKRect.Create(page->w, page->h)), page->w, page->h);
        using (picture = recorder.EndRecording())
            Parallel.For(0, parts.Length, paint);
        if (page != target)
        {
            SDL_SetSurfaceColorspace(target, SDL_Colorspace.SDL_COLORSPACE_SRGB); // 30 bits would count as HDR
            SDL_BlitSurface(page, null, target, null);
        }
        SDL_UpdateWindowSurface(window);
    }

    private void Divide(SDL_Surface* page)
    {
        drawnOn = (page->pixels, page->w, page->h);
        for (var i = 0; i < parts.Length; i++)
        {
            var (top, bottom) = (page->h * i / parts.Length, page->h * (i + 1) / parts.Length);
            parts[i]?.Dispose();
            parts[i] = SKSurface.Create(new SKImageInfo(page->w, bottom - top, SKColorType.Bgra8888, SKAlphaType.Opaque), page->pixels + top * page->pitch, page->pitch);
            parts[i].Canvas.Translate(0, -top);
        }
    }

    private SDL_Surface* BesideOf(SDL_Surface* target)
    {
        if (converted is null || (converted->w, converted->h) != (target->w, target->h))
        {
            SDL_DestroySurface(converted);
            converted = SDL_CreateSurface(target->w, target->h, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        }
        return converted;
    }

    public override void Dispose()
    {
        foreach (var part in parts)
            part?.Dispose();
        recorder.Dispose();
        SDL_DestroySurface(converted);
    }
}
