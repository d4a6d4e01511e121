using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>The neighbours of one position, by direction.</summary>
public class DirectDepSet
{
    readonly List<Int3>[] deps = [.. Enum.GetValues<DIR>().Select(_ => new List<Int3>())];

    public IReadOnlyList<Int3> GetDeps(DIR dir) => deps[dir - DIR.LEFT];
}

/// <summary>
/// The neighbour index of a set of units: for every position the positions that touch it in each direction.
/// </summary>
public class DepSetInfo
{
    public DepSetInfo(OrderedDictionary<Int3, Tile> tiles) => Reset(tiles);

    public int Count => throw new NotImplementedException();

    public DirectDepSet this[Int3 pos] => throw new NotImplementedException();

    public void Reset(OrderedDictionary<Int3, Tile> tiles) => throw new NotImplementedException();

    /// <summary>A copy that changes on its own.</summary>
    public DepSetInfo Copy() => throw new NotImplementedException();

    public bool ContainsKey(Int3 pos) => throw new NotImplementedException();

    public bool TryGetValue(Int3 pos, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out DirectDepSet deps) =>
        throw new NotImplementedException();

    /// <summary>Indexes one unit. Positions whose neighbours change are added to the effects.</summary>
    public void Add(List<Int3>? effects, Tile tile) => throw new NotImplementedException();

    public void AddRange(List<Int3>? effects, params ReadOnlySpan<Tile> tiles) => throw new NotImplementedException();

    public bool Remove(Int3 pos, List<Int3>? effects = null) => throw new NotImplementedException();

    public void RemoveAll(List<Int3>? effects, params ReadOnlySpan<Int3> positions) => throw new NotImplementedException();

    /// <summary>Whether the unit would overlap another one on its layer.</summary>
    public bool IsTileConflict(Tile src, params ReadOnlySpan<Int3> ignores) => throw new NotImplementedException();

    /// <summary>The smallest gap to another unit on the layer.</summary>
    public int CalcTileMinDis(Tile src, params ReadOnlySpan<Int3> ignores) => throw new NotImplementedException();
}
