using System.Numerics;
using static LanternTiles.GameConfig;

namespace LanternTiles;

// How units are drawn.
public partial class EditorMap
{
    private readonly Template pbUnitMagicHolder = null!;

    /// <summary>The face of a tile that is still to be dealt.</summary>
    private readonly Picture spriteEmptyMJ = null!;

    /// <summary>The grid of each layer.</summary>
    private readonly List<Node> layerTiles = [];

    /// <summary>Makes the view of a unit, at its place. It stands for itself: nothing moves.</summary>
    /// <param name="parent">The board when left out.</param>
    public BaseUnit2D createUnit(EditorMJUnit unit, Node? parent = null)
    {
        var view = getColor(unit.v) switch
        {
            COLOR.SPRITE => createUnitSprite(unit),
            COLOR.MAGIC_HOLDER => pbUnitMagicHolder.Make<BaseUnit2D>(),
            _ => unitGenerator.InstantiateUnit2D<BaseUnit2D>(Unit2Tile(unit)) ?? createUnitMJ(unit),
        };
        (view.id, view.Pos) = (unit.v, unit.pos);
        view.Node.SetParent(parent ?? mjLayer, keepPlace: false);
        view.Node.Position = MahjongUnit2D.getPos(unit.pos);
        foreach (var puppet in view.Node.AllBelow<Puppet>())
            puppet.IsFrozen = true;
        return view;
    }

    private static SpriteUnit2D createUnitSprite(EditorMJUnit unit)
    {
        var sprite = Game.getInstance().InstantiateSprite2D(unit.v);
        sprite.Node.Scale = UnitGenerator.DefaultScale;
        return sprite;
    }

    private MahjongUnit2D createUnitMJ(EditorMJUnit unit)
    {
        var face = isFLOP(unit.v) ? -1 : unit.v; // a cover shows as the back of any tile
        var mj = unitGenerator.InstantiateMJ2D(face);
        mj.init(unit.pos, face, isUpdateSpace: false);
        if (isEmptyMj(face))
            mj.mjImage.setContent(spriteEmptyMJ);
        mj.setFlopBackForver(unit.flopBackForver || isFLOP(unit.v), skipFlop: false);
        return mj;
    }

    public static Tile Unit2Tile(EditorMJUnit unit) => new(unit.pos, unit.v, false, unit.param, false);

    // --- What lies over what

    /// <summary>The grid of a layer lies below all its units, and what sits on a tile over that tile.</summary>
    private int getUnitOrder(Node view) => view.Get<BaseUnit2D>() is { } unit
        ? MahjongUnit2D.getZOrder(unit.Pos.x, unit.Pos.y, unit.Pos.z) + LevelLegality.getAttachType(unit.id)
        : MahjongUnit2D.getZOrder(0, layerTiles.IndexOf(view), lengthNum);

    public void sortSiblingIndex()
    {
        var orders = mjLayer.Children.ToDictionary(view => view, getUnitOrder);
        mjLayer.SortChildren((a, b) => orders[a].CompareTo(orders[b]));
    }

    private void createLayer(int layer)
    {
        var grid = tilePb.Make(mjLayer);
        grid.Position = MahjongUnit2D.getPos(new Int3(widthNum / 2, layer, lengthNum / 2));
        layerTiles.Add(grid);
    }
}
