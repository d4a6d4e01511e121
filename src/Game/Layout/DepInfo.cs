using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>The question put to a rule: may this tile be taken from this board at this removal step?</summary>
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

    /// <summary>The same rule for the copy of a layout.</summary>
    internal virtual DepInfo CopyTo(RuleCopier copier) => (DepInfo)MemberwiseClone();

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

/// <summary>
/// The rule of every tile that has no other: held when something lies on it or when both its sides are taken.
/// It finds the neighbours in the index of its layout.
/// </summary>
public class DepSetDepInfo(MahjongLayout layout, IReadOnlyList<DIR> dirs) : DepInfo(dirs)
{
    protected MahjongLayout Layout { get; private set; } = layout;

    public override bool IsDep(in DepInfoParam param) =>
        IsDirDep(param, DIR.TOP) || (IsDirDep(param, DIR.LEFT) && IsDirDep(param, DIR.RIGHT));

    public override bool IsDirDep(in DepInfoParam param, DIR dir)
    {
        if (!Layout.depSetInfo.TryGetValue(param.Src.pos, out var neighbours))
            return false;

        foreach (var pos in neighbours.GetDeps(dir))
        {
            if (param.Tiles.TryGetValue(pos, out var tile) && IsTarget(param, tile, dir))
                return true;
        }
        return false;
    }

    public override List<Tile>? FindDirDep(in DepInfoParam param, DIR dir, int maxCount)
    {
        if (maxCount == 0 || !Layout.depSetInfo.TryGetValue(param.Src.pos, out var neighbours))
            return null;

        var found = new List<Tile>();
        foreach (var pos in neighbours.GetDeps(dir))
        {
            if (found.Count == maxCount)
                break;
            if (param.Tiles.TryGetValue(pos, out var tile) && IsTarget(param, tile, dir))
                found.Add(tile);
        }
        return found;
    }

    /// <summary>Whether a neighbour in that direction counts.</summary>
    protected virtual bool IsTarget(in DepInfoParam param, Tile neighbour, DIR dir) => true;

    internal override DepInfo CopyTo(RuleCopier copier)
    {
        var copy = (DepSetDepInfo)base.CopyTo(copier);
        copy.Layout = copier.Layout;
        return copy;
    }
}

/// <summary>The rule of a plain tile by fixed offsets, for boards without a neighbour index.</summary>
public class PredDepInfo(Func<Tile, OrderedDictionary<Int3, Tile>, bool> dep, IReadOnlyList<DIR> dirs) : DepInfo(dirs)
{
    public override bool IsDep(in DepInfoParam param) => dep(param.Src, param.Tiles);

    public override List<Tile>? FindDirDep(in DepInfoParam param, DIR dir, int maxCount)
    {
        if (maxCount == 0 || !MahjongLayoutTools.dirDepPoints.TryGetValue(dir, out var offsets))
            return null;

        var found = new List<Tile>();
        foreach (var offset in offsets)
        {
            if (found.Count == maxCount)
                break;
            if (param.Tiles.TryGetValue(param.Src.pos + offset, out var tile))
                found.Add(tile);
        }
        return found;
    }
}

/// <summary>Overrides the rule of some tiles for a while.</summary>
public interface ICustomDepInfo
{
    bool NeedOveride(in DepInfoParam param, DepInfo depInfo);
    bool IsDep(in DepInfoParam param, DepInfo depInfo);
}

public class CustomDepInfo(Func<DepInfoParam, DepInfo, bool> checker, Func<DepInfoParam, DepInfo, bool> isDep)
    : ICustomDepInfo
{
    public bool NeedOveride(in DepInfoParam param, DepInfo depInfo) => checker(param, depInfo);
    public bool IsDep(in DepInfoParam param, DepInfo depInfo) => isDep(param, depInfo);
}

/// <summary>Makes the rules of a layout anew for its copy. Rules wrap one another and stand in several tables.</summary>
internal sealed class RuleCopier(MahjongLayout copyOfLayout)
{
    readonly Dictionary<DepInfo, DepInfo> copies = [];

    public MahjongLayout Layout => copyOfLayout;

    public T Copy<T>(T rule) where T : DepInfo
    {
        if (!copies.TryGetValue(rule, out var copy))
            copies[rule] = copy = rule.CopyTo(this);
        return (T)copy;
    }

    public OrderedDictionary<Int3, T> Copy<T>(OrderedDictionary<Int3, T> rules) where T : DepInfo
    {
        var copy = new OrderedDictionary<Int3, T>(rules.Count);
        foreach (var (pos, rule) in rules)
            copy.Add(pos, Copy(rule));
        return copy;
    }
}
