using System.Globalization;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>What is freed goes back to the system. By itself the C library of Linux keeps a hundred MB after some scenes.</summary>
internal static class NativeMemory
{
    private const int MmapThreshold = -3;
    private const int LargestKept = 256 << 10; // the room of larger pictures is given back as soon as they are freed
    private const int DontNeed = 4;
    private const int SecondsBetween = 5;

    private static (nint Start, nuint Length)? compiler;
    private static Timer? tidying;

    public static void Prepare()
    {
        if (OperatingSystem.IsLinux())
            mallopt(MmapThreshold, LargestKept);
    }

    /// <summary>Takes some 50 milliseconds: for the change of a scene.</summary>
    public static void GiveBack()
    {
        SKGraphics.PurgeResourceCache();
        Rasters.Card?.PurgeUnlockedResources(scratchResourcesOnly: false);
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (!OperatingSystem.IsLinux())
            return;
        malloc_trim(0);
        tidying ??= new Timer(static _ => LetCompilerGo(), null, 0, SecondsBetween * 1000);
    }

    /// <summary>The machine is short of memory, by the measure of the garbage collector when it last ran.</summary>
    public static bool IsLow => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    /// <summary>
    /// Without a graphics card the driver compiles with LLVM, but hardly ever: its 50 MB of code needn't stay in memory.
    /// The system reads again what is called.
    /// </summary>
    private static void LetCompilerGo()
    {
        compiler ??= FindCode("/libLLVM");
        madvise(compiler.Value.Start, compiler.Value.Length, DontNeed);
    }

    /// <summary>Where it lies in memory; nowhere if it isn't loaded.</summary>
    private static (nint Start, nuint Length) FindCode(string library)
    {
        if (File.ReadLines("/proc/self/maps").FirstOrDefault(part => part.Contains(library) && part.Contains(" r-xp ")) is not { } found)
            return default;
        var ends = found.Split(' ')[0].Split('-').Select(end => nint.Parse(end, NumberStyles.HexNumber)).ToArray();
        return (ends[0], (nuint)(ends[1] - ends[0]));
    }

    [DllImport("libc")]
    private static extern int mallopt(int option, int value);

    [DllImport("libc")]
    private static extern int malloc_trim(nuint kept);

    [DllImport("libc")]
    private static extern int madvise(nint start, nuint length, int advice);
}
