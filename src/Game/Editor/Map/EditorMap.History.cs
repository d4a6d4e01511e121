namespace LanternTiles;

// The edits, and how they are taken back.
public partial class EditorMap
{
    public const int MAX_HISTORY_NUM = 200;

    public enum OPType
    {
        Attach, Erase, AttachOrErase, Mod, EraseLayer, PasteLayer, CopyLayer, ClearClipboard, StartSelect, FinishSelect, Paste, EraseSelect,
    }

    private static readonly Dictionary<OPType, Func<EditorMap, IOperator>> dictOpCreators = new()
    {
        [OPType.Attach] = map => new OpAttach(map),
        [OPType.Erase] = map => new OpErase(map),
        [OPType.AttachOrErase] = map => new OpAttachOrErase(map),
        [OPType.Mod] = map => new OpMod(map),
        [OPType.EraseLayer] = map => new OpEraseLayer(map),
        [OPType.PasteLayer] = map => new OpPasteLayer(map),
        [OPType.CopyLayer] = map => new OpCopyLayer(map),
        [OPType.ClearClipboard] = map => new OpClearClipboard(map),
        [OPType.StartSelect] = map => new OpStartSelect(map),
        [OPType.FinishSelect] = map => new OpFinishSelect(map),
        [OPType.Paste] = map => new OpPaste(map),
        [OPType.EraseSelect] = map => new OpEraseSelect(map),
    };

    /// <summary>The oldest first. The last ones may have been undone.</summary>
    private readonly List<IOperator> opHistory = [];

    /// <summary>How many edits at the end of the history are undone.</summary>
    private int stepReverseIndex;

    /// <summary>Edits since the last save; it shows the map as changed while it isn't 0.</summary>
    private int modStepNum;

    /// <summary>Does something at the cursor, and notes it when the map has changed.</summary>
    public void doOp(OPType op, EditorMJUnit unit)
    {
        var command = dictOpCreators[op](this).Prerare(unit);
        if ((!command.NeedUnitActive || isCursorShown) && command.Do())
            addOpHistory(command);
    }

    private void addOpHistory(IOperator op)
    {
        clearRedoOpHistory();
        if (opHistory.Count > MAX_HISTORY_NUM)
            opHistory.RemoveAt(0);
        opHistory.Add(op);
        countEdits(modStepNum + 1);
    }

    private void clearRedoOpHistory()
    {
        opHistory.RemoveRange(opHistory.Count - stepReverseIndex, stepReverseIndex);
        stepReverseIndex = 0;
    }

    public void undo()
    {
        if (stepReverseIndex >= opHistory.Count)
            return;
        stepReverseIndex++;
        var op = opHistory[^stepReverseIndex];
        if (!op.UnDo())
            Util.LogF(LogLevel.Error, "undo failed: {0}", op.GetType().Name);
        countEdits(modStepNum == 0 ? 1 : modStepNum - 1); // an undo of what was saved is a change too
    }

    public void redo()
    {
        if (stepReverseIndex == 0)
            return;
        var op = opHistory[^stepReverseIndex];
        stepReverseIndex--;
        if (!op.Do())
            Util.LogF(LogLevel.Error, "redo failed: {0}", op.GetType().Name);
        countEdits(modStepNum + 1);
    }

    private void countEdits(int count)
    {
        modStepNum = count;
        isModified = count != 0;
    }

    /// <summary>To be called when the map is the same as its file.</summary>
    /// <param name="clearHistory">The edits so far can't be undone any more.</param>
    public void clearModifyMark(bool clearHistory)
    {
        countEdits(0);
        clearRedoOpHistory();
        if (clearHistory)
            opHistory.Clear();
    }

    public void dumpHistory() => Util.LogF("history: {{count: {0}, modStepNum: {1}, stepReverseIndex: {2}, ops: [{3}]}}",
        opHistory.Count, modStepNum, stepReverseIndex, string.Concat(opHistory.Select(op => $"{op.GetType().Name}, ")));
}
