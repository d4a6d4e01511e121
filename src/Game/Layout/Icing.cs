/*
 * Lets icing hold a tile by wrapping the rule the tile had before: AddIcing enters one wrapper in
 * both tileDeps and icingDeps, and IsDep asks the icing first, then the wrapped rule.
 */
using DIR = LanternTiles.MahjongLayout.DIR;
using ICING = LanternTiles.GameConfig.ICING;

namespace LanternTiles;

/// <summary>Icing holds its tile while there is any neighbour in its directions, beside the tile's own rule.</summary>
public class IcingDepInfo : DepSetDepInfo
{
    private readonly IReadOnlyList<DIR> icingDirs;
    private DepInfo baseInfo;

    public IcingDepInfo(MahjongLayout layout, DepInfo baseInfo, int id)
        : base(layout, id == (int)ICING.IcingHalf ? MahjongLayoutTools.DirsTLR : MahjongLayoutTools.DirsTLRUD)
    {
        this.baseInfo = baseInfo;
        // Vertical icing ignores the sides, but DIRs keeps them for when the wrapped rule holds
        // the tile.
        icingDirs = id == (int)ICING.IcingHalfVertical ? [DIR.TOP, DIR.UP, DIR.DOWN] : DIRs;
    }

    public override bool IsDep(in DepInfoParam param) => IsIcingDep(param) || baseInfo.IsDep(param);

    public override List<DIR> FindAllDepDirs(in DepInfoParam param) =>
        FindDirs(param, baseInfo.IsDep(param) ? DIRs : icingDirs);

    /// <summary>
    /// One neighbour is enough: with only a left one, DepSetDepInfo frees the tile but IcingHalf
    /// holds it.
    /// </summary>
    private bool IsIcingDep(in DepInfoParam param)
    {
        foreach (var dir in icingDirs)
        {
            if (IsDirDep(param, dir))
                return true;
        }
        return false;
    }

    internal override bool Includes(DepInfo rule) => rule == this || baseInfo.Includes(rule);

    internal override DepInfo CopyTo(RuleCopier copier)
    {
        var copy = (IcingDepInfo)base.CopyTo(copier);
        // The clone still points at the source's rule; the copier makes one copy per rule, so
        // shared rules stay shared.
        copy.baseInfo = copier.Copy(baseInfo);
        return copy;
    }
}

public partial class MahjongLayout
{
    /// <summary>The icing that the level placed, by its first position.</summary>
    private OrderedDictionary<Int3, IcingDepInfo> icingDeps = [];

    public bool HasIcing(Int3 pos) => StandingRule(icingDeps, pos) is not null;

    public void AddIcing(Tile unit)
    {
        // Keeps a tile that has icing from being wrapped twice.
        if (!HasIcing(unit.pos))
            tileDeps[unit.pos] = icingDeps[unit.pos] = new IcingDepInfo(this, GetDepInfo(unit.pos), unit.value);
    }
}
