using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>The question put to a rule object: may this tile be taken from this board at this removal step?</summary>
public readonly record struct DepInfoParam(Tile Src, OrderedDictionary<Int3, Tile> Tiles, int Step);

/// <summary>The rule of one position. "Dep" means held: the tile there may not be taken now.</summary>
public abstract class DepInfo(IReadOnlyList<DIR> dirs)
{
    /// <summary>The directions that <see cref="FindAllDepDirs"/> reports.</summary>
    public IReadOnlyList<DIR> DIRs { get; } = dirs;

    public virtual bool IsDep(in DepInfoParam param) => false;

    /// <summary>The neighbours in one direction that count, at most <paramref name="maxCount"/>; below 0: all.</summary>
    public virtual List<Tile>? FindDirDep(in DepInfoParam param, DIR dir, int maxCount) => null;

    public virtual bool IsDirDep(in DepInfoParam param, DIR dir) => FindDirDep(param, dir, 1) is { Count: > 0 };

    /// <summary>The directions in which the tile is held.</summary>
    public virtual List<DIR> FindAllDepDirs(in DepInfoParam param) => FindDirs(param, DIRs);

    /// <summary>Every neighbour that counts, by direction.</summary>
    public Dictionary<DIR, List<Tile>> FindAllDirDepTiles(in DepInfoParam param)
    {
        var found = new Dictionary<DIR, List<Tile>>();
        foreach (var dir in DIRs)
        {
            if (dir != DIR.BOTTOM && FindDirDep(param, dir, -1) is { Count: > 0 } tiles)
                found[dir] = tiles;
        }
        return found;
    }

    protected List<DIR> FindDirs(in DepInfoParam param, IReadOnlyList<DIR> dirs)
    {
        var found = new List<DIR>(dirs.Count);
        foreach (var dir in dirs)
        {
            if (IsDirDep(param, dir))
                found.Add(dir);
        }
        return found;
    }
}
