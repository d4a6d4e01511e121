namespace LanternTiles;

// The file of the open map can change under the designer's hands: a pull writes it, or somebody in a text editor.
public partial class EditorMap
{
    private const float FileCheckInterval = 1;

    /// <summary>When the file was written that is on the board.</summary>
    private DateTime fileTime;

    /// <summary>Somebody else has written the map. In the pool he may also have given it another name.</summary>
    private bool isFileNewer()
    {
        if (EditorTarget.FindRenamed(mapID, cache.guid) is { } renamed)
            follow(mapID.Path, renamed.Path);
        return File.Exists(mapID.Path) && File.GetLastWriteTimeUtc(mapID.Path) != fileTime;
    }

    private void noteFileTime() => fileTime = File.GetLastWriteTimeUtc(mapID.Path);

    /// <summary>Shows the map as its file has it by now. With unsaved work on the board the designer chooses between the two.</summary>
    private void followFile()
    {
        if (!Node.IsActiveInTree || !isFileNewer())
            return;
        noteFileTime();
        if (MapEditorScene2D.getMapData(mapID) is null)
            return; // it is damaged, which the log tells
        if (HasUnsavedWork())
            showDialog("Changed by somebody else", $"{mapID.Name} has a newer file,\nand your work isn't saved yet.",
                "Keep my work", "Read the file", keepWork, readAgain);
        else
            readAgain();
    }

    /// <summary>The newer file may be that of another map. It stays, and this one gets a file of its own with the next save.</summary>
    private void keepWork()
    {
        if (!EditorTarget.HasLostName(mapID, cache.guid))
            return;
        mapID = EditorTarget.FindFreeName(mapID);
        updateEditorBaseTextInfo();
        EditorLogger.Tell($"its name belongs to another map by now, so it goes on as {mapID.Path}");
    }

    private void readAgain()
    {
        editor.showMap(mapID);
        EditorLogger.Tell($"changed by somebody else, so read again: {mapID.Path}");
    }
}
