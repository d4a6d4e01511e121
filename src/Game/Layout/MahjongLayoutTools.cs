namespace LanternTiles;

public static partial class MahjongLayoutTools
{
    /// <summary>The state of a lock, a key or a jar, as the deal search saves and restores it.</summary>
    public abstract record Memoment;

    public interface ISaveLoadable
    {
        Memoment Save();
        void Load(Memoment? m);
        void Reset();
    }
}
