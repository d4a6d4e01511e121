using System.Numerics;

namespace LanternTiles;

// Makes tiles and keeps the lists of what stands on the board.
public partial class GameScene2D
{
    public static Tile Unit2Tile(EditorMJUnit unit, bool checkGen) => MahjongLayout.Unit2Tile(unit, checkGen);

    /// <param name="effects">Receives the places whose neighbours changed.</param>
    public MahjongUnit2D addMJSceneObject(Tile tile, MahjongUnit2D? mj, List<Int3>? effects, bool needUpdateSibling)
    {
        layout.AddMJTile(effects, tile);
        mj ??= InstantiateMJ2D(tile.value, tile.generateFix, tile.flopBackForver);
        mj.Node.SetParent(mjLayer, keepPlace: false);
        mj.Node.Scale = new Vector2(MahjongUnit2D.DEFAULT_SCALE);
        mj.init(tile.pos, tile.value, true);
        mj.layout = layout;
        mjList.Add(mj);
        addMJ(mj);
        dealMJInclusionDep(mj, false, 0, -1);
        if (needUpdateSibling)
            updateSiblingIndex(mj);
        return mj;
    }

    public MahjongUnit2D InstantiateMJ2D(int id, bool generateFix, bool flopBackForver) =>
        unitGenerator.InstantiateMJ2D(id, generateFix, flopBackForver);

    public MahjongUnit2D InstantiateMJ2D(int id) => unitGenerator.InstantiateMJ2D(id);

    /// <summary>Files a tile by its class.</summary>
    public void addMJ(MahjongUnit2D mj)
    {
        switch (GameConfig.getColor(mj.id))
        {
            case GameConfig.COLOR.ITEM:
                mjItemList.Add(mj);
                break;
            case GameConfig.COLOR.BUBBLE:
                mjBubbles[mj.Pos] = mj;
                break;
            case GameConfig.COLOR.RUNE:
                mjRuneList.Add(mj);
                mjCommonList.Add(mj);
                break;
            case GameConfig.COLOR.ROCK:
                mjRockList.Add(mj);
                mjCommonList.Add(mj);
                break;
            default:
                mjCommonList.Add(mj);
                break;
        }
    }

    /// <summary>Gives a tile another face, which its picture may show later.</summary>
    /// <param name="ignoreSprite">Keeps the picture of the old face for now.</param>
    public void SetMJID(MahjongUnit2D mj, int id, bool ignoreSprite)
    {
        var isFiledAnew = GameConfig.getColor(mj.id) != GameConfig.getColor(id) && (hasOwnList(mj.id) || hasOwnList(id));
        if (isFiledAnew)
            takeOffClass(mj);
        mj.setId(id, ignoreSprite);
        layout.UpdateMJTile(mj.Pos, id);
        if (isFiledAnew)
            addMJ(mj);

        static bool hasOwnList(int id) =>
            GameConfig.getColor(id) is GameConfig.COLOR.ITEM or GameConfig.COLOR.BUBBLE or GameConfig.COLOR.RUNE or GameConfig.COLOR.ROCK;
    }

    private void takeOffClass(MahjongUnit2D mj)
    {
        mjCommonList.Remove(mj);
        mjItemList.Remove(mj);
        mjRuneList.Remove(mj);
        mjRockList.Remove(mj);
        if (mjBubbles.GetValueOrDefault(mj.Pos) == mj)
            mjBubbles.Remove(mj.Pos);
    }

    /// <summary>Makes units that stand beside the tiles.</summary>
    private void addUnits<T>(OrderedDictionary<Int3, T> kind, List<EditorMJUnit> units) where T : BaseUnit2D
    {
        foreach (var unit in units)
        {
            if (unitGenerator.InstantiateUnit2D<T>(Unit2Tile(unit, false)) is not { } view)
                continue;
            view.Node.SetParent(mjLayer, keepPlace: false);
            view.Node.Position = MahjongUnit2D.getPos(unit.pos);
            kind[unit.pos] = view;
        }
    }

    public void clearMJ()
    {
        mjCommonList.Clear();
        mjRuneList.Clear();
        mjItemList.Clear();
        mjRockList.Clear();
        mjBubbles.Clear();
    }

    /// <summary>Tells a tile and those of the list that touch it of each other.</summary>
    /// <param name="skipReverse">The others learn of it, not it of them.</param>
    /// <param name="count">How many of the list, from index on; all when negative.</param>
    public void dealMJInclusionDep(MahjongUnit2D target, bool skipReverse, int index, int count)
    {
        var end = count < 0 ? mjList.Count : Math.Min(index + count, mjList.Count);
        for (var i = index; i < end; i++)
        {
            var dir = isOriginMJInclusionByTarget(mjList[i], target);
            if (dir == 0)
                continue;
            mjList[i].addInclusionDep(target, dir);
            if (!skipReverse)
                target.addInclusionDep(mjList[i], MahjongLayoutTools.GetReverseDir(dir));
        }
    }

    /// <summary>Puts one unit into its place in the draw order.</summary>
    public void updateSiblingIndex(BaseUnit2D unit)
    {
        unit.Node.ToFront();
        unit.Node.Index = GameHelper.SearchTransformOrder(unit.Node, getUnitOrder, 0, mjLayer.Children.Length - 1);
    }

    /// <summary>Puts a marked tile over its neighbours, which would cover the frame, but not over what lies higher.</summary>
    private void lift(MahjongUnit2D mj)
    {
        var nextLayer = MahjongUnit2D.getZOrder(0, mj.Pos.y + 1, MahjongUnit2D.MAP_LENGTH);
        mj.Node.Index = mjLayer.Children.Count(unit => unit != mj.Node && getUnitOrder(unit) < nextLayer);
    }

    public void updateRealBody(bool skipClear)
    {
        if (!skipClear)
            dictRealBody.Clear();
        addRealBody(mjList);
        addRealBody(layoutInfo.BigUnits);
    }

    public void addRealBody(IEnumerable<BaseUnit2D> units)
    {
        foreach (var unit in units)
            dictRealBody[unit.Pos] = unit;
    }

    public void updateLayerInfo()
    {
        mjLayerInfo.Clear();
        foreach (var mj in mjList)
        {
            if (!mjLayerInfo.TryGetValue(mj.Pos.y, out var layer))
                mjLayerInfo[mj.Pos.y] = layer = [];
            layer.Add(mj);
        }
    }

    public List<MahjongUnit2D>? getLayerMj(int layer) => mjLayerInfo.GetValueOrDefault(layer);
}
