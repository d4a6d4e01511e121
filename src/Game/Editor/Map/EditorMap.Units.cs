namespace LanternTiles;

// What stands on the board.
public partial class EditorMap
{
    /// <summary>Every placed unit with its view, in the order in which they came.</summary>
    private readonly OrderedDictionary<EditorMJUnit, BaseUnit2D> dictUnits = [];

    /// <summary>The views that are tiles, whatever is on their face.</summary>
    private readonly List<MahjongUnit2D> lstMj = [];

    // --- Placing

    /// <summary>Places a unit without asking whether there is room. A cover only turns the tiles at its place over.</summary>
    public void AddUnit(EditorMJUnit unit)
    {
        if (GameConfig.isFLOP(unit.v))
            changeUnitToFlop(unit);
        else
            AddUnits([unit]);
    }

    public void AddUnits(IReadOnlyCollection<EditorMJUnit> units)
    {
        foreach (var unit in units)
            place(unit);
        sortSiblingIndex();
        updateAfterEdit();
    }

    private void place(EditorMJUnit unit)
    {
        var view = createUnit(unit);
        view.Node.IsActive = unit.y <= shownLayer;
        dictUnits.Add(unit, view);
        if (view is MahjongUnit2D mj)
            lstMj.Add(mj);
    }

    /// <summary>The deals that were stored for the board as it was don't fit any more.</summary>
    private void updateAfterEdit()
    {
        updateEditorBaseTextInfo(forceReCal: true);
        updateEditorSpeaicalTextInfo();
        dropPrebuildInfo();
    }

    // --- Removing

    /// <summary>Takes units away; those that are not on the board are passed over.</summary>
    public void clearUnits(IEnumerable<EditorMJUnit> units)
    {
        foreach (var unit in units)
        {
            if (!dictUnits.Remove(unit, out var view))
                continue;
            if (view is MahjongUnit2D mj)
                lstMj.Remove(mj);
            view.Node.Destroy();
        }
        updateAfterEdit();
    }

    /// <summary>Gives the units that it took away.</summary>
    public List<EditorMJUnit> clearUnitsIf(Predicate<EditorMJUnit> pred)
    {
        var found = FindUnitsIf(pred);
        if (found.Count > 0)
            clearUnits(found);
        return found;
    }

    public List<EditorMJUnit> ClearLayer(int layer) => clearUnitsIf(unit => unit.y == layer);

    private void clearAll()
    {
        foreach (var view in dictUnits.Values)
            view.Node.Destroy();
        dictUnits.Clear();
        lstMj.Clear();
        layerID = maxLayerID = 0;
    }

    // --- Asking

    public bool ExistUnitsIf(Predicate<EditorMJUnit> pred) => FindUnitIf(pred) is not null;

    public EditorMJUnit? FindUnitIf(Predicate<EditorMJUnit> pred)
    {
        foreach (var (unit, _) in dictUnits)
        {
            if (pred(unit))
                return unit;
        }
        return null;
    }

    public List<EditorMJUnit> FindUnitsIf(Predicate<EditorMJUnit> pred) => [.. dictUnits.Keys.Where(unit => pred(unit))];

    public static Predicate<EditorMJUnit> createPredIsAt(Int3 position) => unit => unit.pos == position;

    /// <summary>What leaves no room for a unit.</summary>
    public EditorMJUnit? FindConflictTile(EditorMJUnit unit) => FindUnitIf(LevelLegality.CreateConflictTilePred(unit));

    public bool isConflictTile(EditorMJUnit unit) => FindConflictTile(unit) is not null;

    /// <summary>The unit reaches beyond the grid.</summary>
    public static bool isOverRangeTile(EditorMJUnit unit)
    {
        GameConfig.getMJWL(unit.v, out unit.w, out unit.l);
        return unit.x < unit.w || unit.x + unit.w > widthNum || unit.z < unit.l || unit.z + unit.l > lengthNum;
    }

    // --- Tiles that lie face down

    /// <summary>Turns the tiles at the place of a cover over. False when there was nothing to turn.</summary>
    public bool changeUnitToFlop(EditorMJUnit unit) => turn(unit.pos, isBack: true);

    public bool changeUnitToNoFlop(EditorMJUnit unit) => turn(unit.pos, isBack: false);

    private bool turn(Int3 position, bool isBack)
    {
        var isTurned = false;
        foreach (var (unit, view) in dictUnits)
        {
            if (unit.pos != position || unit.flopBackForver == isBack || view is not MahjongUnit2D mj)
                continue; // other units have no back
            unit.flopBackForver = isBack;
            mj.setFlopBackForver(isBack, skipFlop: false);
            isTurned = true;
        }
        if (!isTurned)
            return false;
        updateEditorSpeaicalTextInfo();
        dropPrebuildInfo();
        return true;
    }
}
