namespace LanternTiles.Engine;

/// <summary>One frame after the other, whoever shows them: the window or a test.</summary>
public static class Loop
{
    /// <summary>The program was minimised; on restoring, also after sleep, <see cref="Restored"/> follows.</summary>
    public static event Action? Minimised;
    public static event Action? Restored;

    /// <summary>The player has turned to another window.</summary>
    public static event Action? FocusLost;

    /// <summary>What is typed comes here. True until the system has said otherwise: some never do.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>The machine has hardly any memory left.</summary>
    public static event Action? MemoryLow;

    /// <summary>Told before the scenes are destroyed.</summary>
    public static event Action? Quitting;

    /// <summary>All are asked when the player closes the window. False holds it open: whoever says so ends the program later, or not at all.</summary>
    public static Func<bool>? MayClose { get; set; }

    /// <summary>The host ends after this frame.</summary>
    public static bool IsQuitWanted { get; private set; }

    public static void Quit() => IsQuitWanted = true;

    /// <summary>The player closes the window.</summary>
    internal static void Close()
    {
        var may = true;
        foreach (var ask in Delegate.EnumerateInvocationList(MayClose))
            Guard.Call(() => may &= ask());
        if (may)
            Quit();
    }

    /// <summary>Everything of a frame up to the picture.</summary>
    /// <param name="seconds">What this frame counts.</param>
    /// <param name="input">Hands over what was pressed and typed since the last frame.</param>
    public static void BeginFrame(float seconds, Action? input = null)
    {
        Time.Advance(seconds);
        Scenes.Step();
        Input.BeginFrame();
        Guard.Call(input);
        MainThread.RunQueued();
        Life.StartNew();
        Life.Update();
        Routines.Step(isEndOfFrame: false);
        Tweens.Step();
        Life.StartNew();
        Life.LateUpdate();
        if (Redraw.IsWanted)
            PointerRoad.Look();
        Life.StartNew();
    }

    /// <summary>After the picture, also when none was drawn.</summary>
    public static void EndFrame()
    {
        Routines.Step(isEndOfFrame: true);
        Sounds.Step(Time.UnscaledDelta);
        Store.Flush();
    }

    internal static void Minimise()
    {
        Reminders.DropDue();
        Guard.Call(Minimised);
        Store.Flush(); // no frame does it until the window is back
    }

    internal static void Restore()
    {
        TimeZoneInfo.ClearCachedData(); // the machine may have travelled meanwhile
        Guard.Call(Restored);
    }

    internal static void SetFocus(bool hasFocus)
    {
        var isLost = HasFocus && !hasFocus;
        HasFocus = hasFocus;
        if (isLost)
            Guard.Call(FocusLost);
    }

    internal static void WarnOfMemory() => Guard.Call(MemoryLow);

    /// <summary>Notice, then the scenes end, then the store is on disk.</summary>
    internal static void End()
    {
        Guard.Call(Quitting);
        Scenes.End();
        Store.Flush(wait: true);
    }

    /// <summary>As after the start of the program. For hosts that run several games in one process.</summary>
    internal static void Reset()
    {
        Minimised = Restored = FocusLost = MemoryLow = Quitting = null;
        HasFocus = true;
        MayClose = null;
        IsQuitWanted = false;
        Input.Reset();
        Sounds.Reset();
        Life.Reset();
        Routines.Reset();
        Tweens.Reset();
        MainThread.Reset();
        Screen.Size = Screen.Portrait;
        Scenes.Reset();
        Time.Reset();
    }
}
