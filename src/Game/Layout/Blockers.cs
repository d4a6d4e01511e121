using static LanternTiles.MahjongLayoutTools;

namespace LanternTiles;

/// <summary>A lock holds its tile until a key of its number arrives.</summary>
public class LockDepInfo(Tile selfTile, DepInfo baseInfo) : DepInfo(baseInfo.DIRs), ISaveLoadable
{
    record State(bool IsOpened) : Memoment;

    public Tile SelfTile => selfTile;
    public bool IsOpened { get; private set; }
    public bool IsOpening { get; set; }

    public Memoment Save() => new State(IsOpened);
    public void Load(Memoment? m) => throw new NotImplementedException();
    public void Reset() => throw new NotImplementedException();
}

/// <summary>A key on a tile. It holds nothing.</summary>
public class KeyInfo(Tile selfTile) : ISaveLoadable
{
    record State(bool IsUsed) : Memoment;

    public Tile SelfTile => selfTile;
    public bool IsUsed { get; set; }

    /// <summary>The lock that the key went to.</summary>
    public Tile TargetTile { get; set; }

    public Memoment Save() => new State(IsUsed);
    public void Load(Memoment? m) => throw new NotImplementedException();
    public void Reset() => throw new NotImplementedException();
}
