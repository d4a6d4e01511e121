namespace LanternTiles.Engine;

public enum StoreOpening
{
    Fine,

    /// <summary>The file was damaged and put aside. All is as at the last good start, or new when there was none.</summary>
    Recovered,

    /// <summary>The disk is full or can't be written to. What can be read is there.</summary>
    CantSave,
}

/// <summary>Finds the entries in a folder: in their file or, when that is damaged, in its copy from the last good start.</summary>
internal sealed class StoreFolder(string folder)
{
    private readonly string path = Path.Combine(folder, "store.db");
    private readonly string copy = Path.Combine(folder, "store.good.db");
    private bool isRecovered;

    /// <summary>Null when nothing can be written.</summary>
    public StoreFile? File { get; private set; }

    /// <summary>There is a file, sound as far as one can see, that can't be read now.</summary>
    public bool IsUnread => File is null && System.IO.File.Exists(path);

    /// <summary>Also without <see cref="File"/>, from the copy.</summary>
    public IReadOnlyDictionary<string, string> Entries { get; private set; } = new Dictionary<string, string>();

    public StoreOpening Open()
    {
        try
        {
            Directory.CreateDirectory(folder);
            File = OpenFile();
            Entries = File.Entries;
            File.Write([]);
            return isRecovered ? StoreOpening.Recovered : StoreOpening.Fine;
        }
        catch (Exception error) when (StoreFile.IsRefusal(error))
        {
            Log.Exception(error, $"Nothing can be saved in {folder}");
            if (File is null)
                Entries = ReadCopy();
            return StoreOpening.CantSave;
        }
    }

    /// <summary>Keeps what was opened, should the file be damaged later.</summary>
    public void KeepCopy()
    {
        try
        {
            File!.CopyTo(copy);
        }
        catch (Exception error)
        {
            Log.Exception(error, copy); // the last one stays
        }
    }

    private StoreFile OpenFile()
    {
        var hasCopy = System.IO.File.Exists(copy);
        if ((System.IO.File.Exists(path) || !hasCopy) && TryOpen() is { } file)
            return file;
        isRecovered = true;
        if (hasCopy)
            System.IO.File.Copy(copy, path); // cut short by a kill it counts as damaged, and the copy is taken again
        return hasCopy && TryOpen() is { } good ? good : new StoreFile(path);
    }

    /// <summary>Null when the file is damaged; then it is put aside.</summary>
    private StoreFile? TryOpen()
    {
        try
        {
            return new StoreFile(path);
        }
        catch (Exception error) when (!StoreFile.IsRefusal(error))
        {
            Log.Exception(error, isRecovered ? "The copy is damaged too" : $"{path} is damaged and kept as {path}.damaged");
            PutAside();
            return null;
        }
    }

    private void PutAside()
    {
        foreach (var part in (string[])["", "-journal", "-wal", "-shm"])
        {
            if (isRecovered)
                System.IO.File.Delete(path + part);
            else if (System.IO.File.Exists(path + part))
                System.IO.File.Move(path + part, path + ".damaged" + part, overwrite: true);
        }
    }

    private IReadOnlyDictionary<string, string> ReadCopy()
    {
        try
        {
            if (!System.IO.File.Exists(copy))
                return Entries;
            using var file = new StoreFile(copy);
            return file.Entries;
        }
        catch (Exception error)
        {
            Log.Exception(error, copy);
            return Entries;
        }
    }
}
