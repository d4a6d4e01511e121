/*
 * Forwards the scene's reads, questions and changes to the layout in play, so that goals, guide
 * and idle hint need not name it. The scene keeps just the current LayoutInfo and a dictionary of
 * them; what follows looks layoutInfo up anew at each call. Assigning layoutInfo therefore
 * switches lists, questions and mission data together, while a list fetched earlier still comes
 * from the former layout. The lists go out under read-only types, so changes go through the
 * methods at the end.
 */
using System.Numerics;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

// Short ways into the layout in play, which knows and changes what stands where.
public partial class GameScene2D
{
    /// <summary>The layout in play; a boss level changes between two.</summary>
    public LayoutInfo layoutInfo;
    /// <summary>
    /// Readonly fixes the dictionary, not its entries. Replacing an entry does not change the
    /// layout in play; that takes an assignment to layoutInfo.
    /// </summary>
    public readonly Dictionary<int, LayoutInfo> layoutInfos = [];

    /// <summary>
    /// The exclamation mark checks nothing at run time: while no layout is set, null passes through
    /// and the failure appears where the caller first uses it.
    /// </summary>
    public MahjongLayout layout => layoutInfo.layout!;
    /// <summary>
    /// Filled by readLevel early in Started, so background, music, items and points, which read it,
    /// have to come after that step.
    /// </summary>
    public EditorData missionData => layoutInfo.missionData!;

    // --- Its lists

    public IReadOnlyList<MahjongUnit2D> mjList => layoutInfo.mjList;
    /// <summary>
    /// Goal for modes without a case of their own, less the rocks: 40 here with 4 rocks shows 36.
    /// The bar of several maps measures this count against the one at the map's start, so 80
    /// falling to 60 fills a quarter.
    /// </summary>
    public IReadOnlyList<MahjongUnit2D> mjCommonList => layoutInfo.mjCommonList;
    public IReadOnlyList<MahjongUnit2D> mjItemList => layoutInfo.mjItemList;
    /// <summary>
    /// initRunes groups these by id and makes one slot for each two, rounding down: five of one id
    /// give two slots.
    /// </summary>
    public IReadOnlyList<MahjongUnit2D> mjRuneList => layoutInfo.mjRuneList;
    /// <summary>
    /// Its count is subtracted from both mjList and mjCommonList, so a rock has to stand in both
    /// for those numbers to hold.
    /// </summary>
    public IReadOnlyList<MahjongUnit2D> mjRockList => layoutInfo.mjRockList;
    public IReadOnlyDictionary<Int3, MahjongUnit2D> mjBubbles => layoutInfo.mjBubbles;
    /// <summary>
    /// Counted as the goal in Sprite mode; Element mode counts mjSpriteHomes instead.
    /// </summary>
    public IReadOnlyList<SpriteUnit2D> mjSpriteList => layoutInfo.mjSpriteList;
    public IReadOnlyList<GoblinUnit2D> mjGoblinList => layoutInfo.mjGoblinList;
    public IReadOnlyDictionary<Int3, BaseUnit2D> dictRealBody => layoutInfo.dictRealBody;
    public IReadOnlyDictionary<Int3, IcingUnit2D> mjIcings => layoutInfo.mjIcings;
    public IReadOnlyDictionary<Int3, ArmourUnit2D> mjArmours => layoutInfo.mjArmours;
    public IReadOnlyDictionary<Int3, LockUnit2D> mjLocks => layoutInfo.mjLocks;
    public IReadOnlyDictionary<Int3, KeyUnit2D> mjKeys => layoutInfo.mjKeys;
    public IReadOnlyDictionary<Int3, AimingUnit2D> aimedTiles => layoutInfo.aimedTiles;

    /// <summary>The tiles left, rocks not counted.</summary>
    public int LeftTileNum => mjList.Count - mjRockList.Count;

    // --- Questions

    public List<MahjongUnit2D> getMJIf(Predicate<MahjongUnit2D> pred, IReadOnlyList<MahjongUnit2D>? src = null) => layoutInfo.getMJIf(pred, src);
    public List<MahjongUnit2D> getMJExcept(IReadOnlyList<MahjongUnit2D>? lst) => layoutInfo.getMJExcept(lst);
    public List<MahjongUnit2D> getFreeMjFromExcept(IReadOnlyList<MahjongUnit2D> from, IReadOnlyList<MahjongUnit2D>? lst = null) => layoutInfo.getFreeMjFromExcept(from, lst);
    public List<MahjongUnit2D> getFreeMjExcept(IReadOnlyList<MahjongUnit2D>? lst = null) => layoutInfo.getFreeMjExcept(lst);
    /// <summary>
    /// Here lst is declared non-null and has no default, unlike in the neighbouring questions, so
    /// pass an empty list instead of null.
    /// </summary>
    public List<MahjongUnit2D> getUnFreeMjExcept(IReadOnlyList<MahjongUnit2D> lst) => layoutInfo.getUnFreeMjExcept(lst);
    public List<MahjongUnit2D> getSurfaceMjExcept(IReadOnlyList<MahjongUnit2D>? lst, IReadOnlyList<MahjongUnit2D>? src = null) => layoutInfo.getSurfaceMjExcept(lst, src);
    public List<MahjongUnit2D> getOutsideMjExcept(IReadOnlyList<MahjongUnit2D>? lst) => layoutInfo.getOutsideMjExcept(lst);
    public bool hasNotFreeOutsideMJ() => layoutInfo.hasNotFreeOutsideMJ();

    public MahjongUnit2D? getPairMJExcept(MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst = null, IReadOnlyList<MahjongUnit2D>? src = null) =>
        layoutInfo.getPairMJExcept(targetMJ, lst, src);

    public List<MahjongUnit2D> getPairMJsExcept(
        MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst = null, IReadOnlyList<MahjongUnit2D>? src = null, int count = -1) =>
        layoutInfo.getPairMJsExcept(targetMJ, lst, src, count);

    public List<MahjongUnit2D> getAllPairMJ(IReadOnlyList<MahjongUnit2D>? expect = null) => layoutInfo.getAllPairMJ(expect);
    public List<MahjongUnit2D> getFreePairMJ(IReadOnlyList<MahjongUnit2D>? expect = null) => layoutInfo.getFreePairMJ(expect);

    /// <summary>
    /// The idle hint asks with maxCount 1 and maxCoupleNum 2 and looks just at whether a couple
    /// came back. An empty result turns it from a pulsing booster to the free hint, even from the
    /// unlock level on.
    /// </summary>
    public List<List<MahjongUnit2D>> getFreeCoupleMJ(int maxCount, int maxCoupleNum, IReadOnlyList<MahjongUnit2D>? expect = null) =>
        layoutInfo.getFreeCoupleMJ(maxCount, maxCoupleNum, expect);

    public MahjongUnit2D? getDT2PairMJExcept(MahjongUnit2D targetMJ, IReadOnlyList<MahjongUnit2D>? lst) => layoutInfo.getDT2PairMJExcept(targetMJ, lst);
    /// <summary>
    /// The result can be null; highlightRealbodies then logs the place and goes on with the next.
    /// </summary>
    public BaseUnit2D? GetRealbody(Int3 pos, Predicate<BaseUnit2D>? pred = null) => layoutInfo.GetRealbody(pos, pred);
    public List<BaseUnit2D> GetRealbodys(IEnumerable<Int3> poss, Predicate<BaseUnit2D>? pred = null) => layoutInfo.GetRealbodys(poss, pred);
    public bool HasIcing(Int3 pos) => layoutInfo.HasIcing(pos);
    public bool isRealbodyAlive(Int3 pos) => layoutInfo.isRealbodyAlive(pos);
    public bool isRealbodyTopCover(Int3 pos) => layoutInfo.isRealbodyTopCover(pos);
    public bool isRealbodyTopCover(Tile t) => layoutInfo.isRealbodyTopCover(t);
    /// <summary>
    /// Since poss goes on by reference and may be null, the caller's own variable can hold another
    /// set afterwards.
    /// </summary>
    public void getTopPoss(ref HashSet<Int3>? poss, List<Int3> lst, bool isRecursion) => layoutInfo.getTopPoss(ref poss, lst, isRecursion);
    public void RangeDirRealbodys(Int3 pos, DIR dir, Action<BaseUnit2D?> visitor) => layoutInfo.RangeDirRealbodys(pos, dir, visitor);
    /// <summary>
    /// Without ignores the span is empty, not null.
    /// </summary>
    public int calcRealbodyMinDis(Tile t, params ReadOnlySpan<Int3> ignores) => layoutInfo.calcRealbodyMinDis(t, ignores);
    public List<Tile> getCurrentMJTile() => layoutInfo.getCurrentMJTile();
    /// <summary>
    /// The result can be null, so check it before counting or looping.
    /// </summary>
    public IReadOnlyList<MahjongUnit2D>? getLayerMj(int layer) => layoutInfo.getLayerMj(layer);
    public bool isAimed(Int3 pos) => aimedTiles.ContainsKey(pos);

    // --- Changes. After new places follows Settle.

    public void addMJ(MahjongUnit2D mj) => layoutInfo.addMJ(mj);
    public void SetMJID(MahjongUnit2D mj, int id, bool ignoreSprite) => layoutInfo.SetMJID(mj, id, ignoreSprite);
    /// <summary>
    /// Left out, offset is the zero vector.
    /// </summary>
    public void updateMJTile(IEnumerable<Tile> tiles, bool updatePos, Vector2 offset = default) => layoutInfo.updateMJTile(tiles, updatePos, offset);
    public void updateFixedMJTile(IEnumerable<Tile> tiles, bool updatePos) => layoutInfo.updateFixedMJTile(tiles, updatePos);
    public void clearMJ() => layoutInfo.clearMJ();
    public void updateRealBody(bool skipClear) => layoutInfo.updateRealBody(skipClear);
    public void addRealBody(IEnumerable<BaseUnit2D> units) => layoutInfo.addRealBody(units);
    public void updateLayerInfo() => layoutInfo.updateLayerInfo();

    public void dealMJInclusionDep(MahjongUnit2D target, bool skipReverse, int index, int count) =>
        layoutInfo.dealMJInclusionDep(target, skipReverse, index, count);
}
