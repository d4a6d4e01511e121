using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>The window of the desktop: what happens to it, and the picture in it.</summary>
internal sealed unsafe class Window
{
    // Hidden until there is a picture to show.
    private const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    private const double SecondsToSettle = 1;

    private readonly SDL_Window* window;
    private readonly WindowCanvas canvas;
    private readonly string title;
    private Vector2? moved; // the last place of the pointer that was not handed over yet
    private TextField? typedIn;
    private SDL_Rect caret;
    private bool isShown;
    private double? resized; // when its size changed last; null once the memory that this took was given back

    private static Window? open;

    private Window(SDL_Window* window, WindowCanvas canvas, string title)
    {
        this.window = window;
        this.title = title;
        this.canvas = canvas;
        open = this;
        SDL_AddEventWatch(&DrawWhileResized, 0);
    }

    public bool IsMinimised { get; private set; }

    /// <summary>Null when there is no way to show one.</summary>
    public static Window? Open(string title)
    {
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"); // else Windows may only let its entry among the open programs blink
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings it to the front counts too
        SDL_EnableScreenSaver(); // the system counts from the last input: the display sleeps only when nobody plays
        GraphicsCanvas.Prepare();
        var (width, height) = FirstSize();
        var window = SDL_CreateWindow(title, width, height, Flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        WindowCanvas? canvas = window is null ? null : GraphicsCanvas.Open(window);
        if (canvas is null)
        {
            Log.Info("No graphics card with OpenGL: the processor draws");
            if (window is not null)
                SDL_DestroyWindow(window);
            window = SDL_CreateWindow(title, width, height, Flags);
            if (window is null)
                return null;
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // nor shall SDL bring the processor's picture to the window by OpenGL
            canvas = new ProcessorCanvas(window);
        }
        SDL_SetWindowMinimumSize(window, width / 4, height / 4);
        DisplayErrors.Outlive();
        return new Window(window, canvas, title);
    }

    /// <summary>Pictures a second; 0 when the display doesn't tell.</summary>
    public double DisplayRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode is null ? 0 : mode->refresh_rate;
        }
    }

    public void SetIcon(Picture picture)
    {
        using var pixels = picture.ToBitmap();
        using var icon = pixels.Copy(SKColorType.Rgba8888);
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    public void Draw()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Redraw.Done(); // what changes while it is drawn comes with the next one
        canvas.Show(width, height);
        if (isShown)
            return;
        isShown = true;
        SDL_ShowWindow(window);
    }

    /// <summary>Tells the game what was pressed, typed and done to the window since the last frame.</summary>
    public void HandOverInput()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
            Handle(in happened);
        HandOverMove();
        if (Time.SinceStart - resized > SecondsToSettle)
        {
            resized = null;
            NativeMemory.GiveBack();
        }
        FollowTyping();
    }

    /// <summary>Waits until something happens; the next frame hands it over.</summary>
    public void WaitForEvent(int milliseconds) => SDL_WaitEventTimeout(null, milliseconds);

    /// <summary>From any thread. The window shows itself with the next frame, also when it was minimised.</summary>
    /// <returns>False when there is no next frame.</returns>
    public static bool CallToFront()
    {
        SDL_Event call = new() { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&call);
        return !Loop.IsQuitWanted;
    }

    /// <summary>
    /// Calls the player back to the minimised window: its entry among the open programs lights up and says why until he
    /// comes. Where the desktop shows notes, there is one too.
    /// </summary>
    public void CallBack(string heading, string text)
    {
        SDL_SetWindowTitle(window, $"{heading} {text}");
        SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
        DesktopNote.Show(title, heading, text);
    }

    public void WaitWhileMinimised()
    {
        SDL_Event happened;
        if (SDL_WaitEventTimeout(&happened, 200))
            Handle(in happened);
    }

    public void Close()
    {
        SDL_RemoveEventWatch(&DrawWhileResized, 0);
        open = null;
        canvas.Dispose();
        SDL_DestroyWindow(window);
    }

    private void Handle(in SDL_Event happened)
    {
        if (happened.Type != SDL_EventType.SDL_EVENT_MOUSE_MOTION)
            HandOverMove();
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Loop.Close();
                if (IsMinimised && !Loop.IsQuitWanted)
                    SDL_RestoreWindow(window); // the game has a question first, which the player has to see
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimised = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsMinimised = false;
                SDL_SetWindowTitle(window, title);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Loop.SetFocus(happened.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SDL_EventType.SDL_EVENT_USER:
                if (IsMinimised)
                    SDL_RestoreWindow(window);
                SDL_RaiseWindow(window);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                resized = isShown ? Time.SinceStart : null;
                Redraw.Request();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Redraw.Request();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !happened.adevice.recording:
                Speaker.Unplug(happened.adevice.which);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                HandleKey(in happened.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(happened.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Compose(happened.edit.GetText() ?? "");
                break;
            default:
                HandlePointer(in happened);
                break;
        }
    }

    private void HandlePointer(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                moved = ToWorld(happened.motion.x, happened.motion.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                Input.MoveTo(ToWorld(happened.button.x, happened.button.y));
                Input.Press((PointerButton)(happened.button.button - 1));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                Input.MoveTo(ToWorld(happened.button.x, happened.button.y));
                Input.Release((PointerButton)(happened.button.button - 1));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Turn(happened.wheel.y);
                break;
        }
    }

    private static void HandleKey(in SDL_KeyboardEvent key)
    {
        if (!key.down)
            Input.Release((Key)key.key);
        else if (IsPaste(in key))
            Input.Type(SDL_GetClipboardText() ?? "");
        else if (!key.repeat || Input.IsTyping)
            Input.Press((Key)key.key);
    }

    private static bool IsPaste(in SDL_KeyboardEvent key) =>
        Input.IsTyping && (Key)key.key == Key.V && (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;

    /// <summary>Some systems hold the program up while its border is dragged, and only ask for new pictures.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool DrawWhileResized(nint data, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
            open?.Draw();
        return true;
    }

    /// <summary>Of many moves only the last one counts.</summary>
    private void HandOverMove()
    {
        if (moved is { } place)
            Input.MoveTo(place);
        moved = null;
    }

    /// <summary>Takes letters while a field wants them, and tells the input method where its own windows belong.</summary>
    private void FollowTyping()
    {
        if (typedIn != Input.Field)
        {
            if (typedIn is not null)
                SDL_StopTextInput(window); // ends what the input method has begun there
            typedIn = Input.Field;
            if (typedIn is not null)
                SDL_StartTextInput(window);
        }
        if (typedIn is null)
            return;
        var place = PlaceOf(typedIn.CaretPlace);
        if (place.Equals(caret))
            return;
        caret = place;
        SDL_SetTextInputArea(window, &place, 0);
    }

    private SDL_Rect PlaceOf(Rect rect)
    {
        var corner = Vector2.Transform(rect.Min with { Y = rect.Max.Y }, Fit.ToWindow);
        var size = rect.Size * Fit.Scale;
        return new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)size.X, h = (int)size.Y };
    }

    private Vector2 ToWorld(float x, float y) => Fit.ToWorld(new Vector2(x, y));

    private WindowFit Fit
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(window, &width, &height);
            return new WindowFit(new Vector2(width, height));
        }
    }

    /// <summary>As large as the display comfortably shows, in the form of the canvas.</summary>
    private static (int Width, int Height) FirstSize()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(display, &room))
            return ((int)Screen.Size.X, (int)Screen.Size.Y);
        var scale = Math.Min(Math.Max(1, SDL_GetDisplayContentScale(display)), 0.9f * Math.Min(room.w / Screen.Size.X, room.h / Screen.Size.Y));
        return ((int)(Screen.Size.X * scale), (int)(Screen.Size.Y * scale));
    }
}
