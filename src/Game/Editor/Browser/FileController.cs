using System.Runtime.InteropServices;

namespace LanternTiles;

/// <summary>Asks for a level file with the dialogs of Windows. Other systems have none.</summary>
public sealed class FileController : Behaviour
{
    private const int PathRoom = 256, TitleRoom = 64;

    // Explorer style, only files and folders that exist, several may be marked, the working folder stays
    private const int Flags = 0x80000 | 0x1000 | 0x800 | 0x200 | 0x8;

    /// <summary>The chosen path; empty when there is none.</summary>
    public string OpenProject()
    {
        var dialog = Prepare(new OpenFileDlg(), "打开项目", "All files (*.*)", "*.*");
        return OpenFileDialog.GetOpenFileName(dialog) ? PathOf(dialog) : "";
    }

    public string SaveProject()
    {
        var dialog = Prepare(new SaveFileDlg(), "保存项目", "All files (*.json)", "*.json");
        if (!SaveFileDialog.GetSaveFileName(dialog))
            return "";
        Util.Log(PathOf(dialog));
        return PathOf(dialog);
    }

    private static T Prepare<T>(T dialog, string title, string kind, string pattern) where T : FileDlog
    {
        if (!OperatingSystem.IsWindows())
            throw new PlatformNotSupportedException("Only Windows has these dialogs");
        dialog.structSize = Marshal.SizeOf<T>();
        dialog.filter = $"{kind}\0{pattern}\0\0";
        (dialog.file, dialog.maxFile) = (new string('\0', PathRoom), PathRoom);
        (dialog.fileTitle, dialog.maxFileTitle) = (new string('\0', TitleRoom), TitleRoom);
        dialog.initialDir = MapEditorScene2D.findDefaultMapDirectory().Replace('/', '\\');
        (dialog.title, dialog.flags, dialog.defExt) = (title, Flags, "json");
        return dialog;
    }

    /// <summary>Of several files the system names the folder first, which is no level.</summary>
    private static string PathOf(FileDlog dialog) => Directory.Exists(dialog.file) ? "" : dialog.file ?? "";
}
