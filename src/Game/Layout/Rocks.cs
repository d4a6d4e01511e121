using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>
/// The rule of rocks that touch on one layer. They are freed together, once no other tile touches any of them
/// on its layer or lies on them, and every rock that lies on them is free itself.
/// </summary>
public class RockGroup(MahjongLayout layout) : DepSetDepInfo(layout, MahjongLayoutTools.DirsTLRUD)
{
    // The answer for all rocks, kept until the board changes.
    private OrderedDictionary<Int3, Tile>? answeredFor;
    private bool isGroupDep;

    public HashSet<Int3> Rocks { get; } = [];

    public void MarkDirty() => answeredFor = null;

    public override bool IsDep(in DepInfoParam param)
    {
        if (answeredFor != param.Tiles)
        {
            isGroupDep = IsGroupDep(param);
            answeredFor = param.Tiles;
        }
        return isGroupDep;
    }

    private bool IsGroupDep(DepInfoParam param)
    {
        foreach (var pos in Rocks)
        {
            // Another tile may stand where a rock was.
            if (param.Tiles.TryGetValue(pos, out var rock) && GameConfig.isRock(rock.value)
                && IsSelfDep(param with { Src = rock }))
                return true;
        }
        return false;
    }

    private bool IsSelfDep(in DepInfoParam param)
    {
        foreach (var dir in DIRs)
        {
            if (IsDirDep(param, dir))
                return true;
        }
        return false;
    }

    protected override bool IsTarget(in DepInfoParam param, Tile neighbour, DIR dir) =>
        !GameConfig.isRock(neighbour.value) || (dir == DIR.TOP && !Layout.IsTileFreeGen(neighbour, param.Tiles));

    internal override DepInfo CopyTo(RuleCopier copier)
    {
        var copy = (RockGroup)base.CopyTo(copier);
        copy.MarkDirty();
        return copy;
    }
}

public partial class MahjongLayout
{
    private static readonly DIR[] rockGroupDirs = [DIR.UP, DIR.DOWN, DIR.LEFT, DIR.RIGHT];

    private OrderedDictionary<Int3, RockGroup> rockGroups = [];

    public bool IsSingleRock(Int3 pos) => !rockGroups.TryGetValue(pos, out var group) || group.Rocks.Count < 2;

    /// <summary>Has every rock group look at the board again.</summary>
    public void updateRockGroup()
    {
        foreach (var group in rockGroups.Values)
            group.MarkDirty();
    }

    private void UpdateRockDep(IReadOnlyList<Tile> units)
    {
        var rocks = new OrderedDictionary<Int3, Tile>();
        foreach (var unit in units)
        {
            if (GameConfig.isRock(unit.value))
                rocks[unit.pos] = unit;
        }

        var neighbours = new DepSetInfo(rocks);
        foreach (var start in rocks.Keys)
        {
            if (!rockGroups.ContainsKey(start))
                JoinRocks(start, neighbours);
        }
    }

    /// <summary>Makes a group of a rock and all that hang together with it.</summary>
    private void JoinRocks(Int3 start, DepSetInfo neighbours)
    {
        var group = new RockGroup(this);
        var open = new Stack<Int3>([start]);
        while (open.TryPop(out var pos))
        {
            if (!group.Rocks.Add(pos))
                continue;

            tileDeps[pos] = rockGroups[pos] = group;
            foreach (var dir in rockGroupDirs)
            {
                foreach (var neighbour in neighbours[pos].GetDeps(dir))
                    open.Push(neighbour);
            }
        }
    }
}
