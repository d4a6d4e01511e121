using System.ComponentModel;
using System.Diagnostics;

namespace LanternTiles.Engine;

/// <summary>A note that the desktop shows for some seconds. Linux has a common command for it, which may be missing.</summary>
internal static class DesktopNote
{
    public static void Show(string program, string heading, string text)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            using var note = Process.Start("notify-send", ["--app-name", program, "--", heading, text]);
        }
        catch (Win32Exception)
        {
            Log.Info("No notify-send: the desktop shows no notes");
        }
    }
}
