/*
 * Offers files to the system clipboard and hands them out on demand: Keep copies each one into
 * unmanaged memory, SDL calls Give when the content of a type is asked for, and Forget when the
 * offer ends. The table of kept blocks joins the three, while text goes straight to SDL.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace LanternTiles.Engine;

/// <summary>Keeps what was copied for as long as the system may ask for it.</summary>
internal static unsafe class SystemClipboard
{
    private static readonly Dictionary<string, nint> kept = []; // the content of each type, outside managed memory

    public static void Keep(IReadOnlyDictionary<string, byte[]> files)
    {
        SDL_ClearClipboardData(); // which frees what was kept before
        var types = new nint[files.Count];
        foreach (var (type, file) in files)
        {
            // The table is empty after the clearing, so its count serves as index: 0 for the first
            // type, 1 for the second.
            types[kept.Count] = Marshal.StringToCoTaskMemUTF8(type);
            // The length stands before the bytes: in a 64-bit process a file of 100 bytes takes
            // 108, and Give returns the address plus 8.
            kept[type] = Marshal.AllocHGlobal(file.Length + sizeof(nuint));
            *(nuint*)kept[type] = (nuint)file.Length;
            Marshal.Copy(file, 0, kept[type] + sizeof(nuint), file.Length);
        }
        fixed (nint* first = types)
        {
            if (!SDL_SetClipboardData(&Give, &Forget, 0, (byte**)first, (nuint)types.Length))
                Log.Warning($"The picture can't be copied: {SDL_GetError()}");
        }
        foreach (var type in types)
            Marshal.FreeCoTaskMem(type);
    }

    public static void Keep(string text)
    {
        if (!SDL_SetClipboardText(text))
            Log.Warning($"The text can't be copied: {SDL_GetError()}");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Give(nint data, byte* type, nuint* size)
    {
        if (!kept.TryGetValue(Marshal.PtrToStringUTF8((nint)type) ?? "", out var file))
            return 0;
        *size = *(nuint*)file;
        return file + sizeof(nuint);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Forget(nint data)
    {
        foreach (var file in kept.Values)
            Marshal.FreeHGlobal(file);
        kept.Clear();
    }
}
