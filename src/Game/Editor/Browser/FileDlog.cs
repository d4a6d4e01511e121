using System.Runtime.InteropServices;

namespace LanternTiles;

/// <summary>What the file dialogs of Windows are asked, and what they answer: field by field as the system reads it.</summary>
[StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
public class FileDlog
{
    public int structSize;
    public nint dlgOwner, instance;
    public string? filter, customFilter;
    public int maxCustFilter, filterIndex;

    /// <summary>Room for the path that is chosen.</summary>
    public string? file;
    public int maxFile;
    public string? fileTitle;
    public int maxFileTitle;
    public string? initialDir, title;
    public int flags;
    public short fileOffset, fileExtension;
    public string? defExt;
    public nint custData, hook;
    public string? templateName;
    public nint reservedPtr;
    public int reservedInt, flagsEx;
}

[StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
public sealed class OpenFileDlg : FileDlog;

[StructLayout(LayoutKind.Sequential, CharSet = CharSet.Unicode)]
public sealed class SaveFileDlg : FileDlog;

public static class OpenFileDialog
{
    [DllImport("Comdlg32.dll", CharSet = CharSet.Unicode, EntryPoint = "GetOpenFileNameW")]
    public static extern bool GetOpenFileName([In, Out] OpenFileDlg dialog);
}

public static class SaveFileDialog
{
    [DllImport("Comdlg32.dll", CharSet = CharSet.Unicode, EntryPoint = "GetSaveFileNameW")]
    public static extern bool GetSaveFileName([In, Out] SaveFileDlg dialog);
}
