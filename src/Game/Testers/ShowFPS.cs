using System.Diagnostics;
using System.Globalization;
using SkiaSharp;

namespace LanternTiles;

/// <summary>Frame rate and memory, in every scene while the testers' tools are open.</summary>
public sealed class ShowFPS : Behaviour, IUpdate
{
    private const float updateInterval = 0.5f, updateMemInterval = 2;
    private const float MaxFPS = 60.5f; // the clock isn't exact
    private const float Gigabyte = 1 << 30, Megabyte = 1 << 20;

    private static readonly SKColor Good = new(0xffa8e06a), TooFast = new(0xffff5c5c);

    private static Node? overlay;

    private readonly Text _curFPS = null!, _memoryInfo = null!;
    private float accum, timeleft = updateInterval, timeMemleft;
    private int frames;

    /// <summary>Shows or hides the overlay. It is made when it is first wanted, so that players never have it.</summary>
    public static void Show(bool isOpen)
    {
        if (isOpen && !overlay.Exists())
            overlay = Assets.Load<Template>("editor/overlay")!.Make(Scenes.Survivors);
        if (overlay.Exists())
            overlay.IsActive = isOpen;
    }

    public void Update()
    {
        if (Time.Delta == 0)
            return; // the game is paused
        timeleft -= Time.Delta;
        accum += Time.Scale / Time.Delta;
        frames++;
        if (timeleft <= 0)
        {
            var fps = accum / frames;
            _curFPS.Value = string.Create(CultureInfo.InvariantCulture, $"FPS:{fps:0.##}");
            _curFPS.Colour = fps > MaxFPS ? TooFast : Good;
            (accum, frames, timeleft) = (0, 0, updateInterval);
        }
        timeMemleft -= Time.Delta;
        if (timeMemleft <= 0)
        {
            timeMemleft = updateMemInterval;
            ShowMemory();
        }
    }

    private void ShowMemory()
    {
        var memory = GC.GetGCMemoryInfo();
        using var program = Process.GetCurrentProcess();
        _memoryInfo.Value = string.Create(CultureInfo.InvariantCulture,
            $"System memory:{memory.TotalAvailableMemoryBytes / Gigabyte:0.0} GB\nFree memory:{
                (memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes) / Gigabyte:0.0} GB\nUsed by the game:{program.WorkingSet64 / Megabyte:0} MB");
    }
}
