namespace LanternTiles;

/// <summary>A lock holds its tile until a key of its number arrives.</summary>
public class LockDepInfo(Tile selfTile, DepInfo baseInfo) : CoverDepInfo(baseInfo), MahjongLayoutTools.ISaveLoadable
{
    private record State(bool IsOpened) : MahjongLayoutTools.Memoment;

    public Tile SelfTile => selfTile;
    public bool IsOpened { get; private set; }

    /// <summary>A key is on its way. The tile is still held.</summary>
    public bool IsOpening { get; internal set; }

    public bool IsLockDep() => !IsOpened;
    public override bool IsDep(in DepInfoParam param) => IsLockDep() || IsTileDep(param);

    /// <summary>Opens the lock; false when it was open.</summary>
    public bool Recieve()
    {
        if (IsOpened)
            return false;

        (IsOpened, IsOpening) = (true, false);
        return true;
    }

    public void Reset() => (IsOpened, IsOpening) = (false, false);
    public MahjongLayoutTools.Memoment Save() => new State(IsOpened);

    public void Load(MahjongLayoutTools.Memoment? m)
    {
        if (m is State state)
            (IsOpened, IsOpening) = (state.IsOpened, false);
    }
}

/// <summary>A key on a tile. It holds nothing; it flies to its lock when the tile is taken.</summary>
public class KeyInfo(Tile selfTile) : MahjongLayoutTools.ISaveLoadable
{
    private record State(bool IsUsed) : MahjongLayoutTools.Memoment;

    public Tile SelfTile => selfTile;
    public bool IsUsed { get; internal set; }

    /// <summary>The lock that the key went to; empty when none was left.</summary>
    public Tile TargetTile { get; internal set; }

    public void Reset() => IsUsed = false;
    public MahjongLayoutTools.Memoment Save() => new State(IsUsed);

    public void Load(MahjongLayoutTools.Memoment? m)
    {
        if (m is State state)
            IsUsed = state.IsUsed;
    }

    internal KeyInfo Copy() => (KeyInfo)MemberwiseClone();
}

public partial class MahjongLayout
{
    public OrderedDictionary<Int3, LockDepInfo> lockDeps { get; private set; } = [];
    public OrderedDictionary<Int3, KeyInfo> keyInfos { get; private set; } = [];

    public bool HasLock(Int3 pos) => lockDeps.ContainsKey(pos);

    public void AddLock(Tile unit)
    {
        if (!HasLock(unit.pos))
            tileDeps[unit.pos] = lockDeps[unit.pos] = new LockDepInfo(unit, GetDepInfo(unit.pos));
    }

    public void AddKey(Tile unit) => keyInfos.TryAdd(unit.pos, new KeyInfo(unit));

    public bool IsTileLockDep(Int3 pos) => lockDeps.TryGetValue(pos, out var itsLock) && itsLock.IsLockDep();

    /// <summary>Whether the tile is held apart from its lock; none without a lock.</summary>
    public bool? IsTileDepLock(Tile tile) =>
        lockDeps.TryGetValue(tile.pos, out var itsLock) ? itsLock.IsTileDep(lastQuestion with { Src = tile }) : null;

    /// <summary>
    /// Opens the locks whose tiles leave and uses the keys that leave. By force a lock opens at once,
    /// otherwise the board may wait until the flight of the key was shown.
    /// </summary>
    public void updateDisposeLock(bool isForce, params ReadOnlySpan<Int3> poss)
    {
        foreach (var pos in poss)
        {
            if (lockDeps.TryGetValue(pos, out var itsLock) && !itsLock.IsOpening)
                itsLock.Recieve();
        }
        foreach (var pos in poss)
        {
            if (keyInfos.TryGetValue(pos, out var key) && !key.IsUsed)
                UseKey(key, isForce || !SkipUpdateLockTiles);
        }
    }

    /// <summary>Opens the locks that these keys have reached.</summary>
    public void ForceUpdateLockDeps(params ReadOnlySpan<Int3> keyPoss)
    {
        foreach (var pos in keyPoss)
        {
            if (keyInfos.TryGetValue(pos, out var key) && key.IsUsed && GameConfig.isLock(key.TargetTile.value)
                && lockDeps.TryGetValue(key.TargetTile.pos, out var target))
                target.Recieve();
        }
        updateRockGroup();
    }

    private void UseKey(KeyInfo key, bool openAtOnce)
    {
        var number = GameConfig.getColorAndValue(key.SelfTile.value).value;
        var target = lockDeps.Values.FirstOrDefault(itsLock => !itsLock.IsOpened && !itsLock.IsOpening
            && GameConfig.getColorAndValue(itsLock.SelfTile.value).value == number);

        key.IsUsed = true;
        key.TargetTile = target?.SelfTile ?? Tile.Empty;
        if (openAtOnce)
            target?.Recieve();
        else
            target?.IsOpening = true;
    }
}
