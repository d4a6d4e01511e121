using System.Diagnostics.CodeAnalysis;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>The neighbours of one unit, by direction.</summary>
public class DirectDepSet(int width, int length)
{
    private readonly List<Int3>[] deps = [[], [], [], [], [], []];

    /// <summary>The unit's size in tiles.</summary>
    public int Width => width;
    public int Length => length;

    public List<Int3> GetDeps(DIR dir) => deps[dir - DIR.LEFT];

    internal DirectDepSet Copy()
    {
        var copy = new DirectDepSet(width, length);
        for (var i = 0; i < deps.Length; i++)
            copy.deps[i].AddRange(deps[i]);
        return copy;
    }
}

/// <summary>
/// The neighbour index of a set of units: for every position the positions that touch it in each direction.
/// Where changes are followed, the effects collect the positions that got other neighbours.
/// </summary>
public class DepSetInfo
{
    private readonly Dictionary<Int3, DirectDepSet> baseInfo;

    public DepSetInfo(OrderedDictionary<Int3, Tile> tiles)
    {
        baseInfo = new Dictionary<Int3, DirectDepSet>(tiles.Count);
        foreach (var tile in tiles.Values)
            baseInfo.Add(tile.pos, CreateEntry(tile));
        LinkAll();
    }

    private DepSetInfo(DepSetInfo other) =>
        baseInfo = other.baseInfo.ToDictionary(entry => entry.Key, entry => entry.Value.Copy());

    /// <summary>A copy that changes on its own.</summary>
    public DepSetInfo Copy() => new(this);

    public int Count => baseInfo.Count;
    public DirectDepSet this[Int3 pos] => baseInfo[pos];
    public bool ContainsKey(Int3 pos) => baseInfo.ContainsKey(pos);

    public bool TryGetValue(Int3 pos, [MaybeNullWhen(false)] out DirectDepSet deps) =>
        baseInfo.TryGetValue(pos, out deps);

    public void Add(List<Int3>? effects, Tile tile)
    {
        if (baseInfo.ContainsKey(tile.pos))
            return;

        CollectHelper.AddDistinct(effects, tile.pos);
        var entry = CreateEntry(tile);
        foreach (var (pos, other) in baseInfo)
        {
            if (Link(tile.pos, entry, pos, other))
                CollectHelper.AddDistinct(effects, pos);
        }
        baseInfo.Add(tile.pos, entry);
    }

    public void AddRange(List<Int3>? effects, params ReadOnlySpan<Tile> tiles)
    {
        foreach (var tile in tiles)
            Add(effects, tile);
    }

    /// <summary>Takes a unit out; false when none was there. A neighbour of several such units is noted once for each.</summary>
    public bool Remove(Int3 pos, List<Int3>? effects = null)
    {
        if (!baseInfo.Remove(pos, out var entry))
            return false;

        for (var dir = DIR.LEFT; dir <= DIR.DOWN; dir++)
        {
            foreach (var neighbour in entry.GetDeps(dir))
            {
                baseInfo[neighbour].GetDeps(MahjongLayoutTools.GetReverseDir(dir)).Remove(pos);
                effects?.Add(neighbour);
            }
        }
        return true;
    }

    public void RemoveAll(List<Int3>? effects, params ReadOnlySpan<Int3> positions)
    {
        foreach (var pos in positions)
            Remove(pos, effects);
    }

    /// <summary>Whether the unit would overlap another one on its layer.</summary>
    public bool IsTileConflict(Tile src, params ReadOnlySpan<Int3> ignores)
    {
        GameConfig.getMJWL(src.value, out var width, out var length);
        foreach (var (pos, other) in baseInfo)
        {
            if (MahjongLayoutTools.IsTileConflict(src.pos, width, length, pos, other.Width, other.Length)
                && !ignores.Contains(pos))
                return true;
        }
        return false;
    }

    /// <summary>The smallest gap to another unit on the layer.</summary>
    public int CalcTileMinDis(Tile src, params ReadOnlySpan<Int3> ignores)
    {
        GameConfig.getMJWL(src.value, out var width, out var length);
        var smallest = int.MaxValue;
        foreach (var (pos, other) in baseInfo)
        {
            if (pos.y != src.pos.y || ignores.Contains(pos))
                continue;

            var gap = MahjongLayoutTools.CalcTileDistance(src.pos, width, length, pos, other.Width, other.Length);
            smallest = Math.Min(smallest, Math.Max(gap.x, 0) + Math.Max(gap.z, 0));
        }
        return smallest;
    }

    private static DirectDepSet CreateEntry(Tile tile)
    {
        GameConfig.getMJWL(tile.value, out var width, out var length);
        return new DirectDepSet(width, length);
    }

    /// <summary>Sweeps over the units by their left edges, so that only units near one another are compared.</summary>
    private void LinkAll()
    {
        var units = baseInfo.Select(entry => (pos: entry.Key, deps: entry.Value)).ToArray();
        Array.Sort(units, (a, b) => (a.pos.x - a.deps.Width).CompareTo(b.pos.x - b.deps.Width));

        for (var i = 0; i < units.Length; i++)
        {
            var (pos, deps) = units[i];
            var right = pos.x + deps.Width;
            for (var j = i + 1; j < units.Length && units[j].pos.x - units[j].deps.Width <= right; j++)
                Link(pos, deps, units[j].pos, units[j].deps);
        }
    }

    private static bool Link(Int3 pos, DirectDepSet deps, Int3 otherPos, DirectDepSet otherDeps)
    {
        if (MahjongLayoutTools.CalcuDir(pos, deps.Width, deps.Length, otherPos, otherDeps.Width, otherDeps.Length)
            is not { } dir)
            return false;

        deps.GetDeps(dir).Add(otherPos);
        otherDeps.GetDeps(MahjongLayoutTools.GetReverseDir(dir)).Add(pos);
        return true;
    }
}
