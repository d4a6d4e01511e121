using System.Numerics;

namespace LanternTiles;

// Makes the units of the board and keeps them in order.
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
        layoutInfo.Add(mj);
        dealMJInclusionDep(mj, false, 0, -1);
        if (needUpdateSibling)
            updateSiblingIndex(mj);
        return mj;
    }

    public MahjongUnit2D InstantiateMJ2D(int id, bool generateFix, bool flopBackForver) =>
        unitGenerator.InstantiateMJ2D(id, generateFix, flopBackForver);

    public MahjongUnit2D InstantiateMJ2D(int id) => unitGenerator.InstantiateMJ2D(id);

    /// <summary>Makes units that stand beside the tiles.</summary>
    private void addUnits(List<EditorMJUnit> units)
    {
        foreach (var unit in units)
        {
            if (unitGenerator.InstantiateUnit2D<BaseUnit2D>(Unit2Tile(unit, false)) is not { } view)
                continue;
            view.Node.SetParent(mjLayer, keepPlace: false);
            view.Node.Position = MahjongUnit2D.getPos(unit.pos);
            layoutInfo.Add(view);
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

    /// <summary>Tells all tiles anew which ones touch them.</summary>
    /// <param name="ignoreTorch">Darkens no blocked tiles.</param>
    public void dealMJInclusionDeps(bool ignoreTorch)
    {
        layoutInfo.LinkTiles();
        var hasTorch = !ignoreTorch && (isUseTorch() || isForceUseTorch());
        mjList.ForEach(mj => mj.updateFix(hasTorch));
    }

    /// <summary>To be called after the tiles were given other places or faces: all that goes by these finds its tile again.</summary>
    /// <param name="isFlat">Each tile has taken its goblin along; otherwise goblins keep their places.</param>
    public void Settle(bool isFlat = false)
    {
        if (isFlat)
            moveGoblins();
        else
            updateGoblinsPos();
        updateRealBody(false);
        updateLayerInfo();
        updateAttachs();
        sortSiblingIndex();
        dealMJInclusionDeps(false);
        cancelSkill(isManual: true); // the player aims the pet at what he saw
        tryHelp();
    }

    /// <summary>Where effects of the board hang.</summary>
    public Node getCurrentCanvas() => mjScaleRoot;
}
