using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>What is freed goes back to the system. By itself the C library of Linux keeps a hundred MB after some scenes.</summary>
internal static class NativeMemory
{
    private const int MmapThreshold = -3;
    private const int LargestKept = 256 << 10; // the room of larger pictures is given back as soon as they are freed

    public static void Prepare()
    {
        if (OperatingSystem.IsLinux())
            mallopt(MmapThreshold, LargestKept);
    }

    /// <summary>Takes some 50 milliseconds: for moments in which nothing moves, such as the change of a scene.</summary>
    public static void GiveBack()
    {
        SKGraphics.PurgeResourceCache();
        Rasters.Card?.PurgeUnlockedResources(scratchResourcesOnly: false);
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (OperatingSystem.IsLinux())
            malloc_trim(0);
    }

    /// <summary>The machine is short of memory, by the measure of the garbage collector when it last ran.</summary>
    public static bool IsLow => GC.GetGCMemoryInfo() is var memory && memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;

    [DllImport("libc")]
    private static extern int mallopt(int option, int value);

    [DllImport("libc")]
    private static extern int malloc_trim(nuint kept);
}
