namespace LanternTiles;

// Which layer is edited, and what is seen of the others.
public partial class EditorMap
{
    private readonly Template tilePb = null!;

    /// <summary>One for each layer, from below.</summary>
    private readonly List<Toggle> lstLayerToggle = [];

    private int layerID;

    /// <summary>The one that was edited before the grids were hidden.</summary>
    private int layerWithGrid;

    /// <summary>Units above it are hidden.</summary>
    private int shownLayer = layerNum;
    private bool isLayerGridOn = true;
    private bool isTorchOn;

    /// <summary>Goes on with another layer.</summary>
    /// <param name="updateToggle">Switches on the layer's toggle, too.</param>
    public void switchLayer(int layer, bool updateToggle)
    {
        if (layer < 0 || layer >= layerTiles.Count)
            return;
        Util.LogF("switch layer: {0} -> {1}", layerID, layer);
        layerID = layer;
        setMaxLayerVisiable(layer, isOneGrid: true);
        if (updateToggle)
            lstLayerToggle[layer].IsOn = true;
    }

    /// <summary>
    /// Shows the board as it plays, with all its layers, and afterwards the edited one again, unless the designer has chosen
    /// another meanwhile.
    /// </summary>
    private void showWithoutGrid(bool isOn)
    {
        isLayerGridOn = !isOn;
        sortSiblingIndex();
        if (isOn)
            layerWithGrid = layerID;
        switchLayer(isOn ? maxLayerID : layerID == maxLayerID ? layerWithGrid : layerID, updateToggle: true);
    }

    /// <param name="isOneGrid">The grids of lower layers are hidden.</param>
    private void setMaxLayerVisiable(int layer, bool isOneGrid)
    {
        shownLayer = layer;
        for (var i = 0; i < layerTiles.Count; i++)
            layerTiles[i].IsActive = isLayerGridOn && (isOneGrid ? i == layer : i <= layer);
        foreach (var (unit, view) in dictUnits)
            view.Node.IsActive = unit.y <= layer;
    }

    /// <summary>The torch leaves in the dark what can't be taken when the level begins.</summary>
    public void updateFix()
    {
        if (!isTorchOn)
        {
            lstMj.ForEach(mj => mj.unfix());
            return;
        }
        if (dump() is not { } data)
            return;
        updateStarScore(data);
        var layout = new MahjongLayout([.. data.units.Select(unit => MahjongLayout.Unit2Tile(unit, false))], data.difficulty, data, editor.layoutConfig);
        var tiles = new OrderedDictionary<Int3, Tile>();
        foreach (var mj in lstMj)
            tiles[mj.Pos] = new Tile(mj.Pos, -1);
        foreach (var mj in lstMj)
        {
            if (layout.IsTileFree(new Tile(mj.Pos, mj.id), tiles))
                mj.unfix();
            else
                mj.fix();
        }
    }
}
