using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>The question put to a rule: may this tile be taken from this board at this removal step?</summary>
public readonly record struct DepInfoParam(Tile Src, OrderedDictionary<Int3, Tile> Tiles, int Step);

/// <summary>The rule of one position. "Dep" means held: the tile there may not be taken now.</summary>
public abstract class DepInfo(IReadOnlyList<DIR> dirs)
{
    /// <summary>The directions that <see cref="FindAllDepDirs"/> reports.</summary>
    public IReadOnlyList<DIR> DIRs { get; } = dirs;

    public abstract bool IsDep(in DepInfoParam param);

    /// <summary>Whether there is a neighbour that counts in a direction.</summary>
    public abstract bool IsDirDep(in DepInfoParam param, DIR dir);

    /// <summary>The directions in which the tile is held.</summary>
    public virtual List<DIR> FindAllDepDirs(in DepInfoParam param) => FindDirs(param, DIRs);

    /// <summary>Whether it is that rule, or one that stands on it.</summary>
    internal virtual bool Includes(DepInfo rule) => rule == this;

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

/// <summary>Something on a tile that holds it beside the tile's own rule.</summary>
public abstract class CoverDepInfo(DepInfo baseInfo) : DepInfo(baseInfo.DIRs)
{
    private DepInfo baseInfo = baseInfo;

    /// <summary>Whether the tile is held apart from what stands on it.</summary>
    public bool IsTileDep(in DepInfoParam param) => baseInfo.IsDep(param);

    public override bool IsDirDep(in DepInfoParam param, DIR dir) => baseInfo.IsDirDep(param, dir);

    internal override bool Includes(DepInfo rule) => rule == this || baseInfo.Includes(rule);

    internal override DepInfo CopyTo(RuleCopier copier)
    {
        var copy = (CoverDepInfo)base.CopyTo(copier);
        copy.baseInfo = copier.Copy(baseInfo);
        return copy;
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

    /// <summary>Whether a neighbour in that direction counts.</summary>
    protected virtual bool IsTarget(in DepInfoParam param, Tile neighbour, DIR dir) => true;

    internal override DepInfo CopyTo(RuleCopier copier)
    {
        var copy = (DepSetDepInfo)base.CopyTo(copier);
        copy.Layout = copier.Layout;
        return copy;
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
    private readonly Dictionary<DepInfo, DepInfo> copies = [];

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
