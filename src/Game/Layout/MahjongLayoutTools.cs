using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>
/// Where units touch. Positions are the centres of units; a unit of width w reaches w half tiles to each side.
/// </summary>
public static partial class MahjongLayoutTools
{
    public static readonly DIR[] DirsTLR = [DIR.TOP, DIR.LEFT, DIR.RIGHT];
    public static readonly DIR[] DirsTLRUD = [DIR.TOP, DIR.LEFT, DIR.RIGHT, DIR.UP, DIR.DOWN];

    /// <summary>Where the neighbours of a plain tile stand, when they are plain themselves.</summary>
    public static readonly IReadOnlyDictionary<DIR, Int3[]> dirDepPoints = new Dictionary<DIR, Int3[]>
    {
        [DIR.TOP] =
        [
            new(0, 1, 0), new(0, 1, 1), new(-1, 1, 1), new(-1, 1, 0), new(-1, 1, -1),
            new(0, 1, -1), new(1, 1, 1), new(1, 1, 0), new(1, 1, -1),
        ],
        [DIR.LEFT] = [new(-2, 0, 1), new(-2, 0, 0), new(-2, 0, -1)],
        [DIR.RIGHT] = [new(2, 0, 1), new(2, 0, 0), new(2, 0, -1)],
    };

    /// <summary>Whether a plain tile lies on this one.</summary>
    public static bool IsDepTop(Tile src, OrderedDictionary<Int3, Tile> from)
    {
        foreach (var offset in dirDepPoints[DIR.TOP])
        {
            if (from.ContainsKey(src.pos + offset))
                return true;
        }
        return false;
    }

    public static DIR GetReverseDir(DIR dir) => dir switch
    {
        DIR.LEFT => DIR.RIGHT,
        DIR.RIGHT => DIR.LEFT,
        DIR.TOP => DIR.BOTTOM,
        DIR.BOTTOM => DIR.TOP,
        DIR.UP => DIR.DOWN,
        _ => DIR.UP,
    };

    /// <summary>
    /// The direction in which the target touches the source. Units that meet only at a corner don't touch.
    /// </summary>
    public static DIR? CalcuDir(Int3 src, int srcW, int srcL, Int3 target, int targetW, int targetL)
    {
        var d = target - src;
        var gap = CalcTileDistance(src, srcW, srcL, target, targetW, targetL);
        return d.y switch
        {
            1 when gap is { x: < 0, z: < 0 } => DIR.TOP,
            -1 when gap is { x: < 0, z: < 0 } => DIR.BOTTOM,
            0 when gap is { x: 0, z: < 0 } => d.x > 0 ? DIR.RIGHT : DIR.LEFT,
            0 when gap is { x: < 0, z: 0 } => d.z > 0 ? DIR.UP : DIR.DOWN,
            _ => null,
        };
    }

    /// <summary>The gaps between two units; below 0 they overlap along that axis. y is the difference of layers.</summary>
    public static Int3 CalcTileDistance(Int3 src, int srcW, int srcL, Int3 target, int targetW, int targetL)
    {
        var d = target - src;
        return new Int3(Math.Abs(d.x) - srcW - targetW, d.y, Math.Abs(d.z) - srcL - targetL);
    }

    /// <summary>Whether two units overlap on one layer.</summary>
    public static bool IsTileConflict(Int3 src, int srcW, int srcL, Int3 target, int targetW, int targetL) =>
        CalcTileDistance(src, srcW, srcL, target, targetW, targetL) is { x: < 0, y: 0, z: < 0 };

    /// <summary>The state of a lock, a key or a jar, as the deal search saves and restores it.</summary>
    public abstract record Memoment;

    public interface ISaveLoadable
    {
        Memoment Save();

        /// <summary>Takes a saved state back; none, or that of another kind, changes nothing.</summary>
        void Load(Memoment? m);
        void Reset();
    }
}
