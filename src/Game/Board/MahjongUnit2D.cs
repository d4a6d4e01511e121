using System.Numerics;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>
/// One tile on the board. Its node is placed by the middle of its face; what rides the tile hangs below it, so a press on
/// a tile finds it with <see cref="Engine.Node.GetAbove{T}"/>.
/// </summary>
public partial class MahjongUnit2D : BaseUnit2D
{
    // Design pixels of the tile layer for half a tile along x and z, and the shift of each layer
    public const float GRID_WIDTH = 32.5f;
    public const float GRID_LENGTH = 42;
    public static readonly Vector2 GRID_HEIGHT_OFFSET = new(-8.5f, 10);

    /// <summary>Cells of a layer in the editor.</summary>
    public const int MAP_WIDTH = 20, MAP_LENGTH = 20;

    /// <summary>A plain tile in half tiles.</summary>
    public const int DEFAULT_WIDTH = 2, DEFAULT_LENGTH = 2;

    public const float DEFAULT_SCALE = 2 / 3f;

    /// <summary>Before it is scaled.</summary>
    public static readonly Vector2 FaceSize = 2 / DEFAULT_SCALE * new Vector2(GRID_WIDTH, GRID_LENGTH);

    // Parts of the view, set by its template
    public MahjongImage mjImage = null!;
    public Image mask = null!;
    public Node goFlowLight = null!;
    public Puppet goAnim = null!;

    /// <summary>The level fixes this tile's face.</summary>
    public bool generateFix;

    /// <summary>Lies face down until it is chosen.</summary>
    public bool flopBackForver;

    /// <summary>Decides whether the tile is free. The tiles of the editor and of the tutorial have none.</summary>
    public MahjongLayout? layout;

    /// <summary>The tiles that touch this one.</summary>
    public readonly Dictionary<DIR, List<MahjongUnit2D>> inclusions =
        Enum.GetValues<DIR>().ToDictionary(dir => dir, _ => new List<MahjongUnit2D>());

    /// <summary>Its back is to be seen.</summary>
    public bool isBack { get; private set; }

    public Tile tile => new(Pos, id);

    /// <summary>The first set-up of a new view.</summary>
    public void init(Int3 pos, int value, bool isUpdateSpace, Vector2 offsetExt = default)
    {
        setId(value);
        updateView(pos, isUpdateSpace, offsetExt);
    }

    /// <summary>Takes the tile to another cell.</summary>
    /// <param name="isUpdateSpace">Also on screen, at once.</param>
    public void updateView(Int3 pos, bool isUpdateSpace, Vector2 offsetExt = default)
    {
        Pos = pos;
        mjImage.setShadow(pos.y > 0);
        goFlowLight.IsActive = GameConfig.isRune(id);
        if (isUpdateSpace)
            Node.Position = getPos(pos, offsetExt);
    }

    /// <param name="ignoreSprite">Keeps the picture of the old id.</param>
    public void setId(int value, bool ignoreSprite = false)
    {
        id = value;
        mjImage.setId(value, ignoreSprite);
    }

    /// <summary>The place of a cell in the tile layer.</summary>
    public static Vector2 getPos(Int3 pos, Vector2 offsetExt = default) =>
        new Vector2(GRID_WIDTH * pos.x, GRID_LENGTH * pos.z) + getLayerOff(pos.y) + offsetExt;

    public static Vector2 getLayerOff(int y) => GRID_HEIGHT_OFFSET * y;

    /// <summary>What has more lies over what has less: higher layers, then what lies further right and further down.</summary>
    public static int getZOrder(int x, int y, int z) => 400 * y + x - z + 20;

    public void setColliderEnable(bool isEnable) => Node.TakesHits = isEnable;

    // --- What touches the tile, and what holds it

    public void addInclusionDep(MahjongUnit2D mj, DIR dir) => inclusions[dir].Add(mj);

    public void resetInclusionDeps()
    {
        foreach (var touching in inclusions.Values)
            touching.Clear();
    }

    public void removeInclusionDep(MahjongUnit2D mj, bool isUseTorch, bool needSkipFix)
    {
        foreach (var touching in inclusions.Values)
            touching.Remove(mj);
        if (!needSkipFix)
            updateFix(isUseTorch);
    }

    /// <summary>The neighbours forget this tile, which leaves the board. Gives them.</summary>
    public List<MahjongUnit2D> disposeInclusionDep()
    {
        var neighbours = new List<MahjongUnit2D>();
        foreach (var mj in inclusions.Values.SelectMany(touching => touching))
        {
            if (!mj.Exists())
            {
                Util.LogF(LogLevel.Warning, "disposeInclusionDep {0} fail", Node.Name);
                continue;
            }
            mj.removeInclusionDep(this, isUseTorch: false, needSkipFix: true);
            neighbours.Add(mj);
        }
        return neighbours;
    }

    /// <summary>The tile can't be taken.</summary>
    public bool isFixed() => layout is not null
        ? !layout.IsTileFree(tile)
        : inclusions[DIR.TOP].Count > 0 || inclusions[DIR.LEFT].Count > 0 && inclusions[DIR.RIGHT].Count > 0;

    public static bool isCouple(MahjongUnit2D a, MahjongUnit2D b) => MahjongLayout.IsPair(a.id, b.id);

    /// <summary>The light of the torch leaves blocked tiles in the dark.</summary>
    public void updateFix(bool isUseTorch) => showMask(isUseTorch && !GameConfig.isRock(id) && isFixed());

    public void fix() => showMask(true);
    public void unfix() => showMask(false);

    private void showMask(bool isShown)
    {
        mask.Node.IsActive = isShown;
        if (!isShown)
            return;
        mask.Picture = MahjongImage.getMaskSprite();
        mask.Node.ToFront(); // over what rides the tile
    }

    /// <summary>Tiles lie on all four quarters of the face.</summary>
    public bool isTopAllCover()
    {
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, 1), (-1, -1), (1, 1), (1, -1)])
        {
            if (!inclusions[DIR.TOP].Exists(mj => Covers(mj.Pos - Pos, x, z)))
                return false;
        }
        return true;

        // A tile that lies half a tile further covers only that side.
        static bool Covers(Int3 offset, int x, int z) => (offset.x == 0 || offset.x == x) && (offset.z == 0 || offset.z == z);
    }

    /// <summary>How many tiles are stacked on this one at most.</summary>
    public int getMaxDepth() => getMaxDepth([]);

    private int getMaxDepth(Dictionary<MahjongUnit2D, int> known)
    {
        if (!known.TryGetValue(this, out var depth))
        {
            foreach (var mj in inclusions[DIR.TOP])
                depth = Math.Max(depth, 1 + mj.getMaxDepth(known));
            known[this] = depth;
        }
        return depth;
    }

    // --- Face and back

    public void setGenerateFix(bool isFix) => generateFix = isFix;

    public void showBack() => showSide(true);
    public void showFront() => showSide(false);

    private void showSide(bool back)
    {
        isBack = back;
        if (back)
            mjImage.FlopBack();
        else
            mjImage.FlopFront();
    }

    public void setFlopBackForver(bool isFlopBack, bool skipFlop)
    {
        flopBackForver = isFlopBack;
        if (skipFlop)
            return;
        stopFlopAnim(); // which would show its side after this one
        showSide(isFlopBack);
    }

    /// <summary>Turns a face-down tile over, whichever side it shows.</summary>
    public void Flop()
    {
        if (flopBackForver)
            showSide(!isBack);
        else
            Util.Log("want to flop a no flop mj", LogLevel.Warning);
    }

    public static bool SelectTile(TileSetId tileID) => MahjongImage.SelectTile(tileID);
}
