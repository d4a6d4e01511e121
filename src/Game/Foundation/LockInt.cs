namespace LanternTiles;

/// <summary>A lock that several owners can hold at once. It is free when each has released it.</summary>
public struct LockInt
{
    public int LockNum { get; private set; }

    public readonly bool IsLocked => LockNum > 0;

    public void Lock() => LockNum++;

    public void Unlock() => LockNum = Math.Max(LockNum - 1, 0);

    public void Reset() => LockNum = 0;
}
