using DIR = LanternTiles.MahjongLayout.DIR;
using static LanternTiles.MahjongLayoutTools;

namespace LanternTiles;

/// <summary>A jar. It is taken alone, once it is full.</summary>
public class SpriteHomeDepInfo(Tile selfTile) : DepInfo([DIR.TOP]), ISaveLoadable
{
    record State(int UsedCapcity, int OpenStep) : Memoment;

    public Tile SelfTile => selfTile;
    public int Capcity { get; } = 4;
    public int UsedCapcity { get; private set; }
    public int RestCapcity => Capcity - UsedCapcity;
    public bool isFull => RestCapcity <= 0;

    /// <summary>The step at which the jar could first receive; -1 before.</summary>
    public int OpenStep { get; set; }

    /// <summary>Whether the jar has room and nothing lies on it.</summary>
    public bool IsCanRecieve(Tile src, OrderedDictionary<Int3, Tile> from, int step) => throw new NotImplementedException();

    /// <summary>Takes one element; false when full.</summary>
    public bool Recieve(Tile src) => throw new NotImplementedException();

    public Memoment Save() => new State(UsedCapcity, OpenStep);
    public void Load(Memoment? m) => throw new NotImplementedException();
    public void Reset() => throw new NotImplementedException();
}

/// <summary>An element. It is taken alone, when a jar can receive it.</summary>
public class HomeSpriteDepInfo(Tile selfTile) : DepInfo([DIR.TOP, DIR.LEFT, DIR.RIGHT])
{
    public Tile SelfTile => selfTile;

    /// <summary>The jar that received the element.</summary>
    public Tile TargetTile { get; set; }

    /// <summary>While set, the answer leaves out whether a jar can receive the element.</summary>
    public bool IgnoreRelease { get; set; }
}
