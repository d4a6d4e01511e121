namespace LanternTiles;

/// <summary>
/// Shows one map and lets the designer change it. The units on the board are those of the opened record, so that a record
/// made of the board holds them again.
/// </summary>
public partial class EditorMap : Behaviour, IUpdate
{
    public const int widthNum = 20, lengthNum = 20, layerNum = 9;

    // Set by the scene
    public UnitGenerator unitGenerator = null!;
    public Node mjScaleRoot = null!;

    /// <summary>Holds the units and the grid of each layer.</summary>
    public Node mjLayer = null!;

    /// <summary>Lies exactly over it, with what belongs to no map: the cursor, and what waits to be pasted.</summary>
    public Node tileLayer = null!;

    private readonly Text txtMapID = null!, txtUnitNum = null!, txtMaxLayer = null!, txtWidth = null!, txtHeight = null!;

    private MapInfo mapID = null!;
    private bool isInited;
    private int left, right, bottom, top;

    /// <summary>The highest layer that holds a unit.</summary>
    private int maxLayerID;

    private static MapEditorScene2D editor => MapEditorScene2D.getInstance()!;

    /// <summary>The map differs from its file as far as the count of edits tells.</summary>
    public bool isModified
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            updateEditorBaseTextInfo();
        }
    }

    /// <summary>Makes everything ready, once.</summary>
    public void init()
    {
        if (isInited)
            return;
        isInited = true;
        setMJToCenter();
        initShortcuts();
        initClipboard();
        initComponent();
        initEvents();
    }

    /// <summary>Replaces what is on the board by another map.</summary>
    public void show(MapInfo mapID, EditorData data)
    {
        stopTest();
        this.mapID = mapID;
        clearModifyMark(clearHistory: true);
        unselectAllUnits();
        clearAll();
        foreach (var unit in data.units)
        {
            if (FindConflictTile(unit) is { } other)
                Util.LogF(LogLevel.Error, "try add tile:{0} at:{1}, conflict with: {2}", unit.v, unit.pos, other.pos);
            place(unit);
        }
        loadInfos(data);
        reCalBaseInfo();
        switchLayer(layerWithGrid = maxLayerID, updateToggle: true);
        updateEditorBaseTextInfo();
        updateEditorSpeaicalTextInfo();
        sortSiblingIndex();
        updateFix();
        selectUnits(clipboard.content);
        noteSaved();
    }

    /// <summary>A map's file got another name. Whoever works on that map goes on with it there.</summary>
    public void follow(string oldPath, string newPath)
    {
        if (mapID is null || mapID.Path != oldPath)
            return;
        mapID.Path = newPath;
        updateEditorBaseTextInfo();
    }

    public void updateEditorBaseTextInfo(bool forceReCal = false)
    {
        if (forceReCal)
            reCalBaseInfo();
        txtMapID.Value = $"{(isModified ? "*" : "")}Map: {mapID}";
        txtUnitNum.Value = $"tile count: {lstMj.Count(mj => !GameConfig.isRock(mj.id))}";
        txtMaxLayer.Value = $"layer count: {maxLayerID}";
        txtWidth.Value = $"width: {right - left}";
        txtHeight.Value = $"height: {top - bottom}";
    }

    /// <summary>Notes how far the units reach.</summary>
    public void reCalBaseInfo() =>
        (left, right, bottom, top, maxLayerID) = MapEditorScene2D.calBoundary(dictUnits.Keys);

    /// <summary>Brings the middle of the grid to the middle of the view.</summary>
    private void setMJToCenter() =>
        mjLayer.Position = tileLayer.Position = -MahjongUnit2D.getPos(new Int3(widthNum / 2, 0, lengthNum / 2));
}
