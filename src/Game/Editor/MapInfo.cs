namespace LanternTiles;

/// <summary>Which map a level file holds: its path, and what its name says ("PREFIX_12.json.txt").</summary>
public sealed class MapInfo(string path)
{
    public const string MapFileSubfix = ".json.txt";
    public const string LevelSplit = "_";

    /// <summary>Changes when the file is renamed.</summary>
    public string Path { get; set; } = path;

    public FileInfo FileInfo => new(Path);

    /// <summary>The file's name without its folder.</summary>
    public string RelativePath => System.IO.Path.GetFileName(Path);

    /// <summary>The same without the ending.</summary>
    public string Name => RelativePath.Split(MapFileSubfix)[0];

    public string NamePrefix => Name[..Math.Max(Name.LastIndexOf(LevelSplit), 0)];

    /// <summary>The number at the end of the name, 0 when there is none.</summary>
    public int Index => int.TryParse(Name[(Name.LastIndexOf(LevelSplit) + 1)..], out var index) ? index : 0;

    /// <summary>
    /// The file is called by nothing but a number from 1, as the game asks for a level. What else lies beside the levels is none:
    /// copies, or what a merge has left.
    /// </summary>
    public bool IsLevel => Index > 0 && RelativePath == $"{Index}{MapFileSubfix}";

    /// <summary>The map in the same folder whose number is so much higher.</summary>
    public MapInfo GetNewMapInfo(int idxOff)
    {
        var prefix = NamePrefix == "" ? "" : NamePrefix + LevelSplit;
        return new(System.IO.Path.Combine(System.IO.Path.GetDirectoryName(Path)!, $"{prefix}{Index + idxOff}{MapFileSubfix}"));
    }

    public override string ToString() => NamePrefix + LevelSplit + Index;
}
