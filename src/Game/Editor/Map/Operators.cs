namespace LanternTiles;

/// <summary>What a click or a key does to the map. Each is made for one attempt.</summary>
public interface IOperator
{
    /// <summary>Works only while the cursor stands on the grid.</summary>
    bool NeedUnitActive { get; }

    /// <summary>Binds it to the unit at the cursor.</summary>
    IOperator Prerare(EditorMJUnit unit);

    /// <summary>True when the map has changed, which can be undone. Called again it does the same once more.</summary>
    bool Do();
    bool UnDo();
}

public abstract class OpBase(EditorMap map) : IOperator
{
    protected readonly EditorMap map = map;
    protected EditorMJUnit unit = null!;

    /// <summary>The units that it placed or took away.</summary>
    protected List<EditorMJUnit> result = [];

    public virtual bool NeedUnitActive => true;

    public IOperator Prerare(EditorMJUnit unit)
    {
        this.unit = unit;
        return this;
    }

    public abstract bool Do();
    public abstract bool UnDo();

    protected bool PutBack()
    {
        map.AddUnits(result);
        return result.Count > 0;
    }

    protected bool TakeAway()
    {
        map.clearUnits(result);
        return result.Count > 0;
    }
}

/// <summary>Places a unit, or turns the tile at the cursor face down.</summary>
public sealed class OpAttach(EditorMap map) : OpBase(map)
{
    public override bool Do()
    {
        if (GameConfig.isFLOP(unit.v))
            return map.changeUnitToFlop(unit);
        if (map.isConflictTile(unit))
            return false;
        map.AddUnit(unit);
        return true;
    }

    public override bool UnDo()
    {
        if (GameConfig.isFLOP(unit.v))
            return map.changeUnitToNoFlop(unit);
        map.clearUnits([unit]);
        return true;
    }
}

/// <summary>Takes the uppermost thing away: what sits on a tile, then that it lies face down, then the tile.</summary>
public sealed class OpErase(EditorMap map) : OpBase(map)
{
    private bool isTurned;

    public override bool Do()
    {
        var units = map.FindUnitsIf(EditorMap.createPredIsAt(unit.pos));
        result = [];
        if (units.Count == 0)
            return false;
        var uppermost = units.MaxBy(LevelLegality.getAttachType)!;
        var sitsOnTile = LevelLegality.getAttachType(uppermost) > 0;
        isTurned = !sitsOnTile && map.changeUnitToNoFlop(unit);
        if (isTurned)
            return true;
        result = sitsOnTile ? [uppermost] : units;
        return TakeAway();
    }

    public override bool UnDo() => isTurned ? map.changeUnitToFlop(unit) : PutBack();
}

/// <summary>Places a unit on a free cell and clears a full one.</summary>
public sealed class OpAttachOrErase(EditorMap map) : OpBase(map)
{
    private IOperator? baseOp;

    public override bool Do()
    {
        baseOp = map.ExistUnitsIf(EditorMap.createPredIsAt(unit.pos)) ? new OpErase(map) : new OpAttach(map);
        return baseOp.Prerare(unit).Do();
    }

    public override bool UnDo() => baseOp!.UnDo();
}

public sealed class OpEraseLayer(EditorMap map) : OpBase(map)
{
    public override bool NeedUnitActive => false;

    public override bool Do()
    {
        result = map.ClearLayer(unit.y);
        return result.Count > 0;
    }

    public override bool UnDo() => PutBack();
}

/// <summary>Places copies of what the clipboard held at the first time, as far as there is room.</summary>
public abstract class OpPasteBase(EditorMap map) : OpBase(map)
{
    public override bool Do()
    {
        if (result.Count == 0)
            result = [.. map.clipboard.content.Select(Copy).Where(copy => !map.isConflictTile(copy) && !EditorMap.isOverRangeTile(copy))];
        return result.Count > 0 && PutBack();
    }

    public override bool UnDo() => TakeAway();

    private EditorMJUnit Copy(EditorMJUnit original)
    {
        var copy = original.Clone();
        copy.pos = Place(original);
        return copy;
    }

    protected abstract Int3 Place(EditorMJUnit original);
}

/// <summary>Pastes onto the layer, each unit at its own cell.</summary>
public sealed class OpPasteLayer(EditorMap map) : OpPasteBase(map)
{
    public override bool NeedUnitActive => false;

    protected override Int3 Place(EditorMJUnit original) => new(original.x, unit.y, original.z);
}

/// <summary>Pastes with the upper left corner at the cursor.</summary>
public sealed class OpPaste(EditorMap map) : OpPasteBase(map)
{
    protected override Int3 Place(EditorMJUnit original) =>
        new(original.x + unit.x - map.clipboard.Left, unit.y, original.z + unit.z - map.clipboard.Top);
}

/// <summary>Takes the selected units off the board. The clipboard keeps them, to be pasted elsewhere.</summary>
public sealed class OpEraseSelect(EditorMap map) : OpBase(map)
{
    public override bool Do()
    {
        if (result.Count == 0)
            result = map.FindUnitsIf(map.clipboard.content.Contains); // others may come from another map
        return result.Count > 0 && TakeAway();
    }

    public override bool UnDo() => PutBack();
}

/// <summary>Changes only the clipboard, which can't be undone.</summary>
public abstract class OpClipboard(EditorMap map) : OpBase(map)
{
    public sealed override bool Do()
    {
        Change(map.clipboard);
        return false;
    }

    public sealed override bool UnDo() => false;

    protected abstract void Change(Clipboard clipboard);
}

public sealed class OpCopyLayer(EditorMap map) : OpClipboard(map)
{
    public override bool NeedUnitActive => false;

    protected override void Change(Clipboard clipboard) => clipboard.save(map.FindUnitsIf(other => other.y == unit.y));
}

public sealed class OpClearClipboard(EditorMap map) : OpClipboard(map)
{
    public override bool NeedUnitActive => false;

    protected override void Change(Clipboard clipboard) => clipboard.Clear();
}

public sealed class OpStartSelect(EditorMap map) : OpClipboard(map)
{
    protected override void Change(Clipboard clipboard) => clipboard.StartSelectedPos = (unit.x, unit.z);
}

/// <summary>Adds the units of the layer whose middle lies between the two ends of the selection.</summary>
public sealed class OpFinishSelect(EditorMap map) : OpClipboard(map)
{
    protected override void Change(Clipboard clipboard)
    {
        if (clipboard.StartSelectedPos is not var (x, z))
            return; // it was begun beside the grid
        clipboard.add(map.FindUnitsIf(other => other.y == unit.y && IsBetween(other.x, x, unit.x) && IsBetween(other.z, z, unit.z)));

        static bool IsBetween(int place, int a, int b) => place >= Math.Min(a, b) && place <= Math.Max(a, b);
    }
}

/// <summary>Has no effect yet; it keeps its place in the list of choices.</summary>
public sealed class OpMod(EditorMap map) : OpBase(map)
{
    public override bool Do() => false;
    public override bool UnDo() => false;
}
